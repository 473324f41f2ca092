using Wheelhouse.Frame;
using static Wheelhouse.Frame.FUEventID;

namespace Wheelhouse.Maintenance;

/// <summary>The cache has a newer release than the robot, whose installation waits for the user's click.</summary>
sealed class StateWaitInstall(SystemFirmwareUpgrade root) : FirmwareState(root)
{
    protected override void OnEnter()
    {
        On(Event_NetChange, () => CheckAgainIf(HasNetwork && !mRoot.mServerFirmwareRelease.isValid));
        On(Event_UIClickUpdate, OnClickUpdate);
        On(Event_DeviceConectChange, (bool connected) => CheckAgainIf(!connected));
        On(Event_DeviceBatteryChange, mRoot.UpdateWaitInstallInfo);
        mRoot.AnnounceState();
        mRoot.UpdateWaitInstallInfo();
    }

    void OnClickUpdate()
    {
        bool lacksMotor = !mRoot.GetMotorDeviceAllOnline(), hasConflict = mRoot.GetChassisAddressConflict();
        if (lacksMotor)
        {
            Prompts.Ask("setting_system_firmwareupgrade_motor_popup", "common_popup_normal", Install,
                yes: "setting_system_firmwareupgrade_motor_continueupgrade_btn", no: "common_confirm",
                until: IsLeft);
        }
        if (hasConflict) Prompts.Tell("setting_system_firmwareupgrade_armor_popup", until: IsLeft);
        if (!lacksMotor && !hasConflict) Install();
    }

    /// <summary>The robot is gone, for one. The answer to a prompt about it could start a transfer to nobody.</summary>
    bool IsLeft() => mRoot.State != FirmwareUpgradeState.WaitInstall;

    void Install() => mRoot.ChangeState(FirmwareUpgradeState.UpLoadtoDevice);
}
