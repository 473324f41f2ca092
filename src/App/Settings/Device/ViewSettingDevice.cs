using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.World;

namespace Wheelhouse.Settings;

/// <summary>The page on how the robot is: its model with faulty parts in red, and a row for each fault.</summary>
public sealed class ViewSettingDevice : SettingPage
{
    [At("RobotShow")] readonly RobotStage mStage = null!;
    [At("RobotShow/Normal")] readonly Node mAllNormal = null!;
    [At("RobotShow/Hint")] readonly Node mHint = null!;
    [At("StateInfoView")] readonly Node mList = null!;
    [At("StateInfoView/Viewport/Content")] readonly Node mMessageParent = null!;
    /// <summary>Hidden rows, which are used again.</summary>
    readonly Queue<Node> mGoList = [];
    List<Message> mMessageList = [];

    /// <summary>The colour of parts that are missing or report an error.</summary>
    public Color mRedColor { get; set; }

    protected override void OnStart()
    {
        this.Robot(ZylKeys.ZylVyrmekSystemExceptions, OnGetSysteExceptions);
        this.Robot(ZylKeys.ZylVyrmekSystemWorkingDevices, OnGetWorkingDevices);
        this.Bus(CommonEventID.Event_RobotIsConnect, OnVyrmekConnection);
        GetWorkingDevice();
    }

    protected override void OnEnable()
    {
        if (mStage.Robot is not null) GetWorkingDevice();
    }

    /// <summary>A new link brings reports of its own; until then every part would count as missing.</summary>
    void OnVyrmekConnection(bool connected)
    {
        if (!connected) GetWorkingDevice();
    }

    void OnGetSysteExceptions() => GetWorkingDevice();

    void OnGetWorkingDevices() => GetWorkingDevice();

    void GetWorkingDevice()
    {
        if (!Node.Shown) return;
        mMessageList = mControl.IsConnect ? Message.ProcessMessagelist(mControl.GetWorkingDeviceState()) : [];
        ClearItemList();
        mList.Active = true;
        foreach (var (entity, device) in mMessageList) AddRow(entity.MessageType, device, entity.Line);
        foreach (var (device, part) in DeviceModule.Parts) UpdateModuleTransColor(device, part);
        mList.Active = mGoList.Count < mMessageParent.Children.Count;
        mAllNormal.Active = mControl.IsConnect && !mList.Active;
        mHint.Active = !mAllNormal.Active;
    }

    /// <summary>Colours the modules on the model. One that is missing also gets a row.</summary>
    void UpdateModuleTransColor(ZylRobotDeviceType device, RobotPart part)
    {
        bool offline = mControl.IsConnect && !mControl.GetWorkingDeviceIDList().Contains(device);
        bool broken = mMessageList.Exists(one => one.devicetype == device && one.messageEntity.MessageType == MessageEntity.Error);
        if (offline) AddRow(MessageEntity.Error, device, Languages.GetTextByKey("setting_device_offline"));
        ChangeRenderColor(part, offline || broken ? mRedColor : null);
    }

    /// <param name="color">Null gives the part its own again.</param>
    void ChangeRenderColor(RobotPart part, Color? color) => mStage.Robot.Mark(part, color);

    void ClearItemList()
    {
        mGoList.Clear();
        foreach (var row in mMessageParent.Children)
        {
            row.Active = false;
            mGoList.Enqueue(row);
        }
    }

    DeviceMessageItem GetItem()
    {
        var row = mGoList.TryDequeue(out var hidden) ? hidden : Scene.Open("FaultRow", mMessageParent);
        row.Active = true;
        return row.Get<DeviceMessageItem>()!;
    }

    void AddRow(int messageType, ZylRobotDeviceType device, string content) =>
        GetItem().SetInfo(messageType, MessageEntity.TitleOf(device), content);
}
