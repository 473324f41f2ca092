/*
 * Turns the robot's reported codes and its list of working modules into toasts, events and lines
 * of the message log. Each list of codes replaces the last one: wanted codes that the last one
 * lacked are announced, and Keep then sets HasErrorMsg and the log from the wanted ones. The
 * resident message has two causes, a fault and too few modules, so the handler of either list
 * clears it only when neither cause holds. Messages arrive only between start and stop.
 */
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Accounts;

/// <summary>Shows each of the robot's new messages once, and keeps the resident one up while it has a fault or lacks modules.</summary>
public sealed class SystemMessageCenter : ISystem
{
    /// <summary>The number of working modules below which the robot counts as faulty.</summary>
    const int MaxWorkingDevicesNum = 16;

    const string ResidentKey = "exception_resident_error_msg";

    static readonly int[] NotWantToShow =
        [0x03008201, 0x03008202, 0x01000010, 0x01008004, 0x0100C005, 0x0100C00E, 0x0100C00F, 0x18058001, 0x18068001];

    readonly Subscriptions subscriptions = new(ControllerFactory.Current);

    /// <summary>Codes that a page wants kept quiet, such as those that a calibration causes.</summary>
    IReadOnlyList<int> blackList = [];

    /// <summary>The last list that the robot sent; its codes count as shown.</summary>
    int[] CurrentMessageIDs = [];
    List<ZylRobotDeviceType>? WorkingDeviceList;
    bool HasErrorMsg;

    /// <summary>
    /// False until the first list of modules has come, since a null count compares as false. Until
    /// then a list of codes without faults doesn't clear the resident message.
    /// </summary>
    bool HasAllModules => WorkingDeviceList?.Count >= MaxWorkingDevicesNum;

    public void start()
    {
        subscriptions.Robot(ZylVyrmekSystemConnection, OnRobotIsConnect);
        subscriptions.Robot(ZylVyrmekSystemExceptions, OnVyrmekSystemExceptions);
        subscriptions.Robot(ZylVyrmekSystemWorkingDevices, OnVyrmekSystemWorkingDevices);
        subscriptions.Bus(CommonEventID.Event_MessageCenterBlackList, OnMessageCenterBlackList);
        subscriptions.Bus(CommonEventID.Event_Logic_StateEnter, ShowLastingFault);
    }

    public void stop() => subscriptions.Dispose();

    void OnMessageCenterBlackList(IReadOnlyList<int>? codes)
    {
        blackList = codes ?? [];
        ShowLastingFault();
    }

    /// <summary>A fault may have begun while it was kept quiet, and still hold.</summary>
    void ShowLastingFault()
    {
        // These codes already count as shown, so OnVyrmekSystemExceptions won't announce them
        // while they last. A fault that has become wanted gets the resident message here, without
        // the events of Announce.
        var messages = CurrentMessageIDs.Where(IsWanted).Select(static code => new MessageEntity(code)).ToList();
        Keep(messages);
        if (HasErrorMsg && !GlobeValue.IsInGuidanceState) Toast.MakeResidentMessage(ResidentKey);
    }

    bool IsWanted(int code) => !blackList.Contains(code) && !NotWantToShow.Contains(code);

    /// <summary>
    /// With the codes forgotten, those that still hold after reconnecting count as new and are
    /// announced again. The empty lists mark the log's open lines as over but leave them in it.
    /// </summary>
    void OnRobotIsConnect(bool connected)
    {
        if (connected) return;
        CurrentMessageIDs = [];
        Toast.ClearCurrentResidentMessage();
        MessageLog.Current.SetCodes([]);
        MessageLog.Current.SetMissing([]);
    }

    void OnVyrmekSystemExceptions(List<int> codes)
    {
        Debuger.Log($"messagecenter----->:收到的消息长度:{codes.Count}");
        List<MessageEntity> messages = [];
        foreach (int code in codes)
        {
            if (blackList.Contains(code))
            {
                Debuger.Log($"messagecenter----->黑名单:0x{code:X8}");
            }
            else if (NotWantToShow.Contains(code))
            {
                Debuger.Log($"messagecenter----->不想要的提示：0x{code:X8}");
            }
            else
            {
                messages.Add(new(code));
                if (CurrentMessageIDs.Contains(code)) Debuger.Log($"messagecenter----->提示过的0x{code:X8}");
                else Announce(messages[^1]);
            }
        }
        // Replaced only after the loop, which needs the previous list to tell new codes from old.
        // If the lists are A, then A and B, then B, then A, the announcements are A, B, none, A.
        // Codes kept quiet are stored too.
        CurrentMessageIDs = [.. codes];
        Keep(messages);
        if (!HasErrorMsg && HasAllModules) Toast.ClearCurrentResidentMessage();
    }

    void Keep(List<MessageEntity> messages)
    {
        // Only wanted codes get here, so a fault on the blacklist doesn't set the flag.
        HasErrorMsg = messages.Exists(static message => message.MessageType == MessageEntity.Error);
        MessageLog.Current.SetCodes(messages.Where(static message => message.MessageType != MessageEntity.Debug));
    }

    void OnVyrmekSystemWorkingDevices(List<ZylRobotDeviceType> working)
    {
        Debuger.Log($"messagecenter----->OnVyrmekSystemWorkingDevices:{working.Count}");
        WorkingDeviceList = [.. working];
        if (!HasAllModules) Toast.MakeResidentMessage(ResidentKey);
        else if (!HasErrorMsg) Toast.ClearCurrentResidentMessage();
        // Arm and Claw are never logged as missing, though they add to the count above if the
        // robot lists them.
        MessageLog.Current.SetMissing(
            Enum.GetValues<ZylRobotDeviceType>().Except([.. working, ZylRobotDeviceType.Arm, ZylRobotDeviceType.Claw]));
    }

    /// <summary>
    /// During guidance only the toast is left out; both events are still sent.
    /// </summary>
    static void Announce(MessageEntity message)
    {
        EventMachine.SendEvent(CommonEventID.Event_AnalyticEventWithDict, "qx_app_robot_exception_msg",
            new Dictionary<string, string> { ["msg_id"] = message.MessageId });
        if (!GlobeValue.IsInGuidanceState) ShowMessage(message);
        EventMachine.SendEvent(CommonEventID.Event_Exception, message.intData);
    }

    static void ShowMessage(MessageEntity message)
    {
        Debuger.Log($"messagecenter----->ShowMessage: content:{message.Description} msgCode:{message.MessageCode} type:{message.ModuleId}");
        switch (message.MessageType)
        {
            case MessageEntity.Debug:
                Debuger.LogWarning($"messagecenter----->调试类异常消息:{message.Description}  消息id:{message.MessageId}");
                break;
            case MessageEntity.Notice: Toast.MakeMessage(message.Description, ToastSheme.Normal); break;
            case MessageEntity.Warning: Toast.MakeMessage(message.Description, ToastSheme.Warning); break;
            // A fault shows the shared resident text, not its own description, which goes to the
            // debug log above.
            case MessageEntity.Error: Toast.MakeResidentMessage(ResidentKey); break;
            default: Debuger.LogError($"wrong messageType.message id:{message.MessageId}"); break;
        }
    }
}
