/*
 * Keeps the sleep controls in step with the robot and leads the user through switching it off.
 * Reports arrive in OnLowPowerConsumption, while the user's changes go out through mControl after
 * CheckFirmware has been asked. Switching off runs from OnRobotShutDown over the firmware check
 * and AskToShutDown to ShutDown, whose answer ends in StopWaiting. The field mWaits is shared with
 * the formatting of the card.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Settings;

/// <summary>The robot's sleep, and switching it off.</summary>
public sealed partial class ViewSettingSystem
{
    /// <summary>Older firmware can do neither.</summary>
    const string PowerFirmware = "00.05.0028";

    /// <summary>Up to this percentage the user is asked to charge the battery.</summary>
    const int LowBattery = 20;

    /// <summary>Seconds until the robot rests, in the order of the selector.</summary>
    static readonly int[] sleepTimes = [30, 60, 180, 300];

    [At(Rows + "PowerModeNode")] readonly FoldingRow mSleepRow = null!;
    [At(Rows + "PowerModeNode/SwitchButton")] readonly Toggle mSleep = null!;
    [At(Rows + "PowerModeNode/PowerModeOnTimeNode/TapToggle")] readonly SettingBinding mSleepTime = null!;
    /// <summary>
    /// Before the first report the battery counts as 0 percent, and switching sleep on would send
    /// 300 seconds.
    /// </summary>
    int mBatteryPercent, lowPowerTime = 300;

    /// <summary>Whether the spinner that is up is this page's.</summary>
    bool mWaits;

    void FollowPower()
    {
        this.Robot(ZylKeys.ZylVyrmekSystemLowPowerConsumption, OnLowPowerConsumption);
        this.Robot(ZylKeys.ZylVyrmekBatteryPowerPercent, (int percent) => mBatteryPercent = percent);
    }

    /// <summary>An older robot is explained to the user by whoever answers.</summary>
    static void CheckFirmware(Action<bool>? answer = null) =>
        EventMachine.SendEvent(CommonEventID.Event_CheckFunctionVersionIsVaild, PowerFirmware, answer);

    void OnLowPowerConsumption(bool enable, int time)
    {
        // The exact time is kept, not the nearest choice, so switching sleep off and on leaves the
        // robot's own value unchanged.
        lowPowerTime = time;
        mSleep.SetSilently(enable);
        mSleepRow.SetOpen(enable);
        SettingUsage.Value("system_lowpower", enable ? 1 : 0);
        // Counts the shorter choices, which rounds up to the next one: 60 gives index 1, 100 gives
        // index 2 (180 seconds). The last choice is left out of the count, so anything above 300
        // still gives index 3.
        int index = sleepTimes[..^1].Count(shorter => shorter < time);
        mSleepTime.ShowUnreported(index);
        if (enable) mSleepTime.Report(index);
    }

    void OnSetPowerMode(bool on)
    {
        if (!mControl.IsConnect)
        {
            // With no robot nothing is sent; the row just unfolds or folds with the switch.
            mSleepRow.SetOpen(on);
            return;
        }
        CheckFirmware(able =>
        {
            if (able) mControl.SetLowPowerConsumption(on, lowPowerTime);
            else mSleep.SetSilently(false);
            // The row follows the switch, not the wish, and so comes last: firmware that can't
            // sleep has just put the switch back to off, which folds the row.
            mSleepRow.SetOpen(mSleep.IsOn);
        });
    }

    /// <summary>
    /// The check gets no callback here, so the command goes out without waiting for its result.
    /// Choosing a time also switches sleep on. The index must lie within sleepTimes, 0 to 3.
    /// </summary>
    void OnSetPowerModeOnTime(int index)
    {
        CheckFirmware();
        mControl.SetLowPowerConsumption(true, sleepTimes[index]);
    }

    void OnRobotShutDown()
    {
        if (!mControl.IsConnect) RobotPrompts.TellNoRobot();
        else CheckFirmware(AskToShutDown);
    }

    void AskToShutDown(bool able)
    {
        if (!able) return;
        // The limit itself belongs to the low side: 20 percent asks to recharge, 21 does not. The
        // percentage is divided by 100 because the P0 format multiplies by 100 again.
        string text = Languages.GetTextByKey(mBatteryPercent <= LowBattery
            ? "setting_system_poweroff_popup_recharge_subtitle" : "setting_system_poweroff_popup_normal_subtitle");
        InfoShow.ShowSelectPrompt(text.Replace("XXX", Languages.Number(mBatteryPercent / 100f, "P0")), ShutDown,
            title: Languages.GetTextByKey("setting_system_poweroff_popup_title"),
            actionText: Languages.GetTextByKey("setting_system_poweroff_btn"), until: RobotPrompts.IsLost);
    }

    void ShutDown()
    {
        mWaits = mControl is not UnRealController;   // a simulated robot never answers
        // The spinner is up before the command leaves, so even an immediate answer finds something
        // to close.
        if (mWaits) Waitting.Value = true;
        mControl.SendRobotShutdown(_ => StopWaiting());
    }

    /// <summary>
    /// Called when formatting ends, when a shutdown is answered, when the link is lost and when the
    /// page goes. Several of these can follow one another; the check makes the later calls harmless
    /// and leaves a spinner raised elsewhere alone.
    /// </summary>
    void StopWaiting()
    {
        if (!mWaits) return;
        mWaits = false;
        Waitting.Value = false;
    }
}
