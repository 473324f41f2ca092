using Wheelhouse.Bridge;
using Wheelhouse.Control;

namespace Wheelhouse.Settings;

/// <summary>A warning or an error of the robot, with the part that it is about.</summary>
sealed record Message(MessageEntity messageEntity, ZylRobotDeviceType devicetype)
{
    static readonly int[] NotWantToShow = [0x03008202, 0x01000010, 0x01008004, 0x0100C005, 0x0100C00E, 0x0100C00F, 0x18058001, 0x18068001];

    /// <summary>What the user should know of all that the robot reports: errors first.</summary>
    public static List<Message> ProcessMessagelist(IReadOnlyDictionary<ZylRobotDeviceType, List<int>> faults) =>
    [
        .. from device in Enum.GetValues<ZylRobotDeviceType>()
           from code in faults[device]
           where !NotWantToShow.Contains(code)
           let entity = new MessageEntity(code)
           where entity.MessageType >= MessageEntity.Warning
           orderby entity.MessageType descending
           select new Message(entity, entity.Device),
    ];
}
