using Wheelhouse.Bridge;
using Wheelhouse.Frame;

namespace Wheelhouse.Maintenance;

/// <summary>A robot whose parts run different firmware asks to install its own again. The user is asked when the moment is right.</summary>
sealed class RobotUpgradeRequest(SystemFirmwareUpgrade system)
{
    const int RequestCode = 0x1008004, PollFrames = 60, LowBattery = 50;
    const string Clock = "DeviceRequestUpgrade";
    const float Delay = 1.1f;

    ViewInfoShow? mPrompt;
    bool mIsDue;
    int mFrame;

    /// <summary>A prompt may also go unanswered, with its page; then the robot is heard again.</summary>
    bool mIsDeviceReqestUpgrade => mIsDue || mPrompt is { Destroyed: false };

    bool IsOnMainPage => system.mController.GetCurrState() == ZylAppPage.Main;

    public void Poll()
    {
        if (!system.mController.IsConnect || mIsDeviceReqestUpgrade || ++mFrame < PollFrames) return;
        mFrame = 0;
        if (system.mController.GetWorkingDeviceMessageList().Contains(RequestCode))
            EventMachine.SendEvent(CommonEventID.Event_UIView_DeviceRequestUpgrade);
    }

    public void OnDeviceRequestUpgrade()
    {
        if (GlobeValue.IsInGuidanceState || !IsOnMainPage || system.mBatteryPowerPercent <= LowBattery
            || system.GetChassisAddressConflict() || !system.GetMotorDeviceAllOnline() || mIsDeviceReqestUpgrade)
        {
            return;
        }
        mFrame = 0;
        mIsDue = true;
        ClockMachine.It.CreateClock(Clock, Delay, Ask);
    }

    /// <summary>Withdraws the question when the robot was lost, which then gets no answer.</summary>
    public void Withdraw()
    {
        mIsDue = false;
        ClockMachine.It.DestroyClock(Clock);
        mPrompt?.Withdraw();
    }

    void Ask()
    {
        mIsDue = false;
        if (!IsOnMainPage)
        {
            Refuse();
            return;
        }
        EventMachine.SendEvent(CommonEventID.Event_Logic_WebViewHide, false);
        mPrompt = Prompts.Ask("firmware_upgrade_device_request_desc", "firmware_upgrade_device_request_title", Agree,
            yes: "setting_system_gamepad_firmware_upgrade_btn", cancel: Refuse);
    }

    void Agree() => system.mFirmwareUpgradeController.DeviceRequestUpgradeAck(1);
    void Refuse() => system.mFirmwareUpgradeController.DeviceRequestUpgradeAck(0);
}
