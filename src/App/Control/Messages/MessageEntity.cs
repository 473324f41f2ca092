using Wheelhouse.Bridge;
using Wheelhouse.Frame;

namespace Wheelhouse.Control;

/// <summary>One of the codes by which a robot reports faults and notices, with its text in the current language.</summary>
public sealed class MessageEntity
{
    /// <summary>The values of <see cref="MessageType"/>.</summary>
    public const int Debug = 0, Notice = 1, Warning = 2, Error = 3;

    /// <summary>The lower half of the code, unpacked.</summary>
    ZylDeviceException fault = null!;

    /// <param name="table">The ranges of codes that share a text; those that come with the program unless given.</param>
    public MessageEntity(int code, MessageTable? table = null) => InitByIntData(code, table ?? MessageTable.Packaged);

    /// <summary>The code as the robot reported it.</summary>
    public int intData { get; private set; }

    /// <summary>The module that reports the message: a <see cref="ZylRobotDeviceType"/>.</summary>
    public int ModuleId => intData >>> 16;

    /// <summary>The module that the message is about. The chassis also speaks for what is plugged into it.</summary>
    public ZylRobotDeviceType Device => ((ZylRobotDeviceType)ModuleId, fault.DeviceID) switch
    {
        (ZylRobotDeviceType.Chassis, 2) => ZylRobotDeviceType.Battery,
        (ZylRobotDeviceType.Chassis, 5) => ZylRobotDeviceType.Gimbal,
        (ZylRobotDeviceType.Chassis, >= 11 and <= 14 and var motor) => ZylRobotDeviceType.ESC0 + (motor - 11),
        var (module, _) => module,
    };

    public int MessageType => (int)fault.Type;
    public int MessageCode => fault.MessageID;
    public string MessageId => IdOf(intData);
    public string Description { get; private set; } = "";

    /// <summary>The description as a list shows it: with a gap between the code's number and the text.</summary>
    public string Line => Description.Replace("]", "] ");

    /// <summary>What users call a module.</summary>
    public static string TitleOf(ZylRobotDeviceType device) => Languages.GetTextByKey($"robot_device_type_0x{(int)device:x8}");

    void InitByIntData(int code, MessageTable table)
    {
        intData = code;
        fault = new(code);
        Debuger.Log($"messageID:{MessageId}");
        string key = $"exception_{IdOf(table.TextCodeOf(code))}";
        string text = Languages.HasText(key) ? Languages.GetTextByKey(key)
            : Languages.GetTextByKey("exception_unknown").Replace("XXX", MessageId);
        Description = $"[#{MessageCode}]{text}";
    }

    static string IdOf(int code) => $"0x{code:X8}";
}
