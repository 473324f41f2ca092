namespace Wheelhouse.Bridge;

/// <summary>The secrets that the device library keeps for the application; they are read when needed and never stored or logged.</summary>
public enum ZylKeyChainIndex
{
    ZylUCSecretKeyForDebug = 0,
    ZylUCSecretKeyForRelease = 1,
    ZylUCParamEncryptVector = 2,
    ZylDspEncryptKey = 5,
    ZylDspEncryptVector = 6,
    ZylBulletinSignatureKey = 7,
    ZylBulletinSecretID = 8,
}
