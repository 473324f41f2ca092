/*
 * Follows the robot's card, recording and gamepad firmware reports, and opens the maintenance
 * tools. FollowCare, called while the page is created, subscribes to the reports; the button
 * handlers later decide by the flags they left. Formatting is a round trip: OnSDCardFormat checks
 * and asks, the robot gets the command, and its own report then raises and lowers the spinner
 * through OnSDCardIsFormatting. That spinner shares mWaits and StopWaiting with the shutdown.
 */
using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Settings;

/// <summary>The robot's storage card, and the ways to its firmware and tools.</summary>
public sealed partial class ViewSettingSystem
{
    [At(Rows + "SDCardNode/Text")] readonly Text mFreeSpace = null!;
    [At(Rows + "FirmwareVersionNode")] readonly Node mFirmware = null!;
    [At(Rows + "FirmwareGamePadNode")] readonly GamePadFirmwareRow mGamePadFirmware = null!;
    /// <summary>
    /// Both stay false until the robot reports, so an unreported card is treated as not inserted.
    /// </summary>
    bool isSDCardInsert, isRobotRecording;

    void FollowCare()
    {
        mFirmware.Active = IsRobotFree;
        this.Robot(ZylCameraSDCardRemaingSpaceInMB, (long megabytes) => mFreeSpace.Value = $"{megabytes} MB");
        this.Robot(ZylCameraSDCardIsFormatting, OnSDCardIsFormatting);
        this.Robot(ZylCameraSDCardIsInserted, (bool inserted) => isSDCardInsert = inserted);
        this.Robot(ZylCameraIsRecording, (bool records) => isRobotRecording = records);
        this.Bus(FUEventID.Event_GamePadAppFrimVersionInfo, mGamePadFirmware.Show);
        // Asked after the subscription above, so that an answer given at once still reaches the
        // row.
        EventMachine.SendEvent(FUEventID.Event_UIGetGamePadAppFirmVersion);
    }

    /// <summary>
    /// The link is checked first because both flags keep their last value when the robot goes.
    /// </summary>
    void OnSDCardFormat()
    {
        if (!mControl.IsConnect) RobotPrompts.TellNoRobot("setting_system_popup_cardreset_connect_tip");
        else if (!isSDCardInsert) Prompts.Tell("setting_system_sdcard_not_insert");
        else if (isRobotRecording) Prompts.Tell("setting_system_sdcardreset_recording");
        else AskToFormat();
    }

    void AskToFormat() =>
        RobotPrompts.Ask("popup_sdformatt_desc", "setting_system_sdcardreset_btn", mControl.SendSDCardFormat,
            "setting_system_sdcard_format")?.MarkDangerous();

    void OnSDCardIsFormatting(bool formats)
    {
        if (!formats)
        {
            StopWaiting();
        }
        else if (!mWaits && mControl.IsConnect)
        {
            // Remembers that this page raised the spinner. A repeated report of formatting then
            // raises no second one, and StopWaiting knows that it may close it.
            mWaits = true;
            Waitting.ShowWaitting(Languages.GetTextByKey("setting_system_sdcardreseting_toast"));
        }
    }

    public void OnFirmwareUpgrade() => CommonEvents.OpenFirmwarePage();

    void OnMotorAddress() => OpenTool(ModuleType.MT_MotorAddress, "motor_address", "motor_address_toast_connect_tip");

    void OnArmorAddress() => OpenTool(ModuleType.MT_ArmorAddress, "armor_address", "popup_armor_info2_desc");

    void OnGimbalChassisCalibrate() =>
        OpenTool(ModuleType.MT_GimbalChassisCalibrate, "gimbal_chassis_calibrate", "setting_system_popup_calibrate_connect_tip");

    /// <summary>
    /// Without a robot it explains why and returns, so the usage figures count a tool when it is
    /// really opened.
    /// </summary>
    void OpenTool(ModuleType view, string usage, string withoutRobot)
    {
        if (!mControl.IsConnect)
        {
            RobotPrompts.TellNoRobot(withoutRobot);
            return;
        }
        CommonEvents.OpenView(view);
        SettingUsage.Opened(usage);
    }
}
