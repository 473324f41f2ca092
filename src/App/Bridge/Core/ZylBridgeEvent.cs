namespace Wheelhouse.Bridge;

/// <summary>What an event between application and device library is about: its type, and a key or an operation of that type.</summary>
public record struct ZylBridgeEvent(ZylBridgeEventType Type, uint SubType = 0)
{
    public ZylBridgeEvent(ulong code) : this((ZylBridgeEventType)(code >> 32), (uint)code) { }

    /// <summary>The type above, the rest below.</summary>
    public readonly ulong GetCode() => (ulong)Type << 32 | SubType;

    public void Reset(ZylBridgeEventType type, uint subType)
    {
        Type = type;
        SubType = subType;
    }

    public void ResetSubType(uint subType) => SubType = subType;
}
