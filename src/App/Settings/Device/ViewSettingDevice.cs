using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.World;

namespace Wheelhouse.Settings;

/// <summary>The page on how the robot is: its model with faulty parts in red, and a row for each fault.</summary>
public sealed class ViewSettingDevice : SettingPage
{
    [At("RobotShow")] readonly RobotStage stage = null!;
    [At("RobotShow/Normal")] readonly Node allNormal = null!;
    [At("RobotShow/Hint")] readonly Node hint = null!;
    [At("StateInfoView")] readonly Node list = null!;
    [At("StateInfoView/Viewport/Content")] readonly Node rows = null!;
    int usedRows;

    /// <summary>The colour of parts that are missing or report an error.</summary>
    public Color Fault { get; set; }

    protected override void OnStart()
    {
        this.Robot(ZylKeys.ZylVyrmekSystemExceptions, GetWorkingDevice);
        this.Robot(ZylKeys.ZylVyrmekSystemWorkingDevices, GetWorkingDevice);
        this.Bus(CommonEventID.Event_RobotIsConnect, OnVyrmekConnection);
        GetWorkingDevice();
    }

    protected override void OnEnable()
    {
        if (stage.Robot is not null) GetWorkingDevice();
    }

    /// <summary>A new link brings reports of its own; until then every part would count as missing.</summary>
    void OnVyrmekConnection(bool connected)
    {
        if (!connected) GetWorkingDevice();
    }

    void GetWorkingDevice()
    {
        if (!Node.Shown) return;
        bool linked = Control.IsConnect;
        var messages = linked ? Message.ListOf(Control.GetWorkingDeviceState()) : [];
        usedRows = 0;
        list.Active = true;
        foreach (var (entity, device) in messages) AddRow(entity.MessageType, device, entity.Description.Replace("]", "] "));
        foreach (var (device, part) in DeviceModule.Parts)
        {
            bool offline = linked && !Control.GetWorkingDeviceIDList().Contains(device);
            bool broken = messages.Exists(message => message.DeviceType == device && message.Entity.MessageType == MessageEntity.Error);
            if (offline) AddRow(MessageEntity.Error, device, Languages.GetTextByKey("setting_device_offline"));
            stage.Robot.Mark(part, offline || broken ? Fault : null);
        }
        for (int i = usedRows; i < rows.Children.Count; i++) rows.Children[i].Active = false;
        list.Active = usedRows > 0;
        allNormal.Active = linked && usedRows == 0;
        hint.Active = !allNormal.Active;
    }

    /// <summary>Rows are used again.</summary>
    void AddRow(int messageType, ZylRobotDeviceType device, string content)
    {
        var row = usedRows < rows.Children.Count ? rows.Children[usedRows] : Scene.Open("FaultRow", rows);
        usedRows++;
        row.Active = true;
        row.Get<DeviceMessageItem>()!.SetInfo(messageType, MessageEntity.TitleOf(device), content);
    }
}
