using System.Globalization;
using Newtonsoft.Json;

namespace Wheelhouse.Bridge;

/// <summary>What the user does in the application, and on which device.</summary>
public sealed class ZylAppStatusParamValue() : ZylParamValue
{
    [JsonProperty] public ZylAppPage currentPage;
    [JsonProperty] public ZylAppSupportedDevice deviceName;
    [JsonProperty] public ZylAppScene currentScene;

    public ZylAppStatusParamValue(ZylAppSupportedDevice device) : this() => deviceName = device;
}

/// <summary>The pages that the robot knows of.</summary>
public enum ZylAppPage
{
    Main,
    SinglePlayer,
    Lab,
    ScratchProgramming,
    MultiPlayerLobby,
    MultiPlayerRoomRace,
    MultiPlayerRoomArena,
    MultiPlayerRoomTeam,
    MultiPlayerPlayingRace,
    MultiPlayerPlayingArena,
    MultiPlayerPlayingTeam,
}

/// <summary>The devices that the robot knows of.</summary>
public enum ZylAppSupportedDevice { iPhone, Android, MacOS, Windows, iPad }

/// <summary>What the user is about.</summary>
public enum ZylAppScene { Normal, Gaming, Coding }

/// <summary>The date and time of the robot's camera.</summary>
public sealed class ZylCameraDateParamValue : ZylParamValue
{
    [JsonProperty] public int year, month, day, hour, minute, second;
}

/// <summary>Size and pictures a second of a video.</summary>
public sealed class ZylVideoFormatParamValue : ZylParamValue
{
    [JsonProperty] public int resolution, frameRate;
}

/// <summary>The robot's power saving.</summary>
public sealed class ZylLowPowerConsumptionParamValue : ZylParamValue
{
    [JsonProperty] public bool enable;
    [JsonProperty] public int time;
}

/// <summary>How this device is moved, in g.</summary>
public sealed class ZylMobileAcceleratorInfoParamValue : ZylParamValue
{
    [JsonProperty] public float X, Y, Z;
}

/// <summary>How this device is held, in degrees.</summary>
public sealed class ZylMobileGyroAttitudeAngleParamValue : ZylParamValue
{
    [JsonProperty] public float X, Y, Z;
}

/// <summary>How this device is turned, in radians a second.</summary>
public sealed class ZylMobileGyroRotationRateParamValue : ZylParamValue
{
    [JsonProperty] public float X, Y, Z;
}

/// <summary>Keyboard and mouse, packed into the one number that its text holds.</summary>
public sealed class ZylPCControlParamValue(string value) : ZylParamValue(value)
{
    public bool KeyW => Bit(0);
    public bool KeyA => Bit(1);
    public bool KeyS => Bit(2);
    public bool KeyD => Bit(3);
    public bool MouseLeft => Bit(4);
    public bool MouseRight => Bit(5);
    public int MouseX => (ushort)(LongValue >> 8);
    public int MouseY => (ushort)(LongValue >> 24);

    /// <exception cref="FormatException">The text is no whole number.</exception>
    public override bool Decode(string? text)
    {
        Value = long.Parse(text ?? "", CultureInfo.InvariantCulture).ToString(CultureInfo.InvariantCulture);
        return true;
    }

    bool Bit(int place) => (LongValue >> place & 1) != 0;
}
