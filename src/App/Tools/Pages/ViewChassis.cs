/*
 * Streams the three sliders of the running mode as one packet to that mode's key, and shows motor
 * reports as they come. The field running decides everything: SetRunning changes it,
 * sendSpeedAndFollow reads it to choose between the sliders' values and a release. A mode is
 * always released before another starts, and OnDestroy releases whichever still runs, so that
 * leaving the page doesn't leave a drive command standing.
 */
using System.Globalization;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Tools;

/// <summary>Drives the chassis by its two streamed keys, one at a time, and shows what its four motors report.</summary>
public sealed class ViewChassis : UITool
{
    /// <summary>The names are those that the panels' rows begin with.</summary>
    enum ChassisSettingMode { speed, follow }

    [At("modeScrollView")] readonly Node modeNode = null!;
    [At("paramScrollView")] readonly Node paramNode = null!;
    [At("electronicScrollView")] readonly Node electronicNode = null!;

    /// <summary>
    /// Null while neither mode runs. One field for both keeps them from running together.
    /// </summary>
    ChassisSettingMode? running;

    bool isSpeedRunning => running == ChassisSettingMode.speed;
    bool isFollowRunning => running == ChassisSettingMode.follow;

    public override string GetName() => "底盘";

    protected override void OnStart()
    {
        ZylKeys[] motors = [ZylESCMotorInfomation1, ZylESCMotorInfomation2, ZylESCMotorInfomation3, ZylESCMotorInfomation4];
        // Index 0 fills the rows that end in 1, and so on up to 4.
        foreach (var (i, key) in motors.Index())
        {
            this.Listen(key, (ZylChassisEscParamValue motor) =>
            {
                Show($"motorAngular{i + 1}", motor.speed);
                Show($"motorAngle{i + 1}", motor.degree.ToString("F1", CultureInfo.InvariantCulture));
            });
        }
    }

    protected override void OnDestroy()
    {
        if (running is { } mode) Stream(KeyOf(mode), ChassisPacket.Released);
    }

    void chooseViewActice(int index)
    {
        // Exactly one panel shows for 0, 1 or 2; any other index hides all three.
        modeNode.Active = index == 0;
        paramNode.Active = index == 1;
        electronicNode.Active = index == 2;
    }

    void SetCarControlMode(int mode) => Set(ZylMainControllerChassisCarControlMode, mode);

    void setCarSpeedRunning(bool shouldRun) => SetRunning(ChassisSettingMode.speed, shouldRun);
    void setCarFollowRunning(bool shouldRun) => SetRunning(ChassisSettingMode.follow, shouldRun);

    void SetRunning(ChassisSettingMode mode, bool shouldRun)
    {
        // Nothing to do if the mode is already as wanted. With speed running, switching follow off
        // compares false with false and returns, so speed goes on.
        if (shouldRun == (running == mode)) return;
        if (running is { } stopping)
        {
            // Must be cleared before the calls below: resetSliderValue then sends nothing itself,
            // and sendSpeedAndFollow sends the release instead of a packet of zeros.
            running = null;
            resetSliderValue(stopping);
            // Needed when the other mode's switch caused the stop, since this one would still show
            // on.
            In<Toggle>($"{stopping}RunNode").SetSilently(false);
            sendSpeedAndFollow(stopping);
        }
        if (shouldRun) running = mode;
        // Sends the new mode's first packet at once, from where its sliders stand; after a plain
        // stop it sends nothing.
        updateModeSliderValue();
    }

    void updateModeSliderValue()
    {
        if (isSpeedRunning) sendSpeedAndFollow(ChassisSettingMode.speed);
        else if (isFollowRunning) sendSpeedAndFollow(ChassisSettingMode.follow);
    }

    /// <summary>A mode that doesn't run is told to let go.</summary>
    void sendSpeedAndFollow(ChassisSettingMode mode) => Stream(KeyOf(mode), running == mode && SlidersOf(mode) is [var x, var y, var z]
        ? new ChassisPacket(Tenths(x), Tenths(y), Tenths(z)).Pack() : ChassisPacket.Released);

    // The parameter panel neither reads from the robot nor writes to it
    public void GetParamCurrentValue() { }
    public void SendAllParam() { }

    void resetSliderValue(ChassisSettingMode mode)
    {
        foreach (var slider in SlidersOf(mode)) slider.SetSilently(0);
        // A running mode must hear of the zeros, or the robot would keep the last values sent.
        if (running == mode) updateModeSliderValue();
    }

    /// <summary>
    /// The order found in the panel becomes the packet's x, y and z. Unless there are exactly three
    /// sliders, a release is sent instead.
    /// </summary>
    Slider[] SlidersOf(ChassisSettingMode mode) => [.. Row($"{mode}Panel").GetAll<Slider>()];

    /// <summary>What the row shows is what is sent.</summary>
    static float Tenths(Slider slider) => MathF.Round(slider.Value, 1);

    static ZylKeys KeyOf(ChassisSettingMode mode) =>
        mode == ChassisSettingMode.speed ? ZylMainControllerChassisSpeedMode : ZylMainControllerChassisFollowMode;
}
