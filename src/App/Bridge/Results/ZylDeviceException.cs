namespace Wheelhouse.Bridge;

/// <summary>How grave a fault of the robot is.</summary>
public enum ZylDeviceExceptionType { Prompt = 1, Warning = 2, Error = 3 }

/// <summary>A fault that the robot reports, unpacked from its 16-bit code.</summary>
public sealed class ZylDeviceException(int code)
{
    public ZylDeviceExceptionType Type { get; } = (ZylDeviceExceptionType)(code >> 14 & 0x3);
    public int DeviceID { get; } = code >> 8 & 0x3F;
    public int MessageID { get; } = code & 0xFF;
}
