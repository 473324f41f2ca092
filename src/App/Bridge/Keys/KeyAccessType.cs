namespace Wheelhouse.Bridge;

/// <summary>What can be done with a key.</summary>
[Flags]
public enum KeyAccessType
{
    AccessType_None = 0,
    AccessType_Read = 1,
    AccessType_Write = 2,
    AccessType_Action = 4,
}
