using Wheelhouse.Bridge;

namespace Wheelhouse;

public sealed partial class Configuration
{
    /// <summary>The 32 characters that encipher the settings, rules and statistics. With another key those files are lost.</summary>
    public string StoreKey => Generated(32);

    /// <summary>
    /// A secret that the device library keeps for the application.
    /// Program files are read on other machines, too, so theirs are the same everywhere.
    /// </summary>
    public string Secret(ZylKeyChainIndex index) => index switch
    {
        ZylKeyChainIndex.ZylDspEncryptKey => Value("vT3qXw8LrB6nYk2e", "ProgramKey"),
        ZylKeyChainIndex.ZylDspEncryptVector => Value("Hd9sMz4PuC7gJf5a", "ProgramVector"),
        ZylKeyChainIndex.ZylUCParamEncryptVector => Generated(16, "AccountVector"),
        ZylKeyChainIndex.ZylBulletinSignatureKey => Generated(32, "BulletinKey"),
        ZylKeyChainIndex.ZylBulletinSecretID => Generated(32, "BulletinId"),
        ZylKeyChainIndex.ZylUCSecretKeyForDebug or ZylKeyChainIndex.ZylUCSecretKeyForRelease =>
            Value<string?>(null, "AccountKey") ?? Generated(32, "AccountKey"),   // another service's key may have any length
        _ => "",
    };
}
