/*
 * Connects the speed level selector and the seven custom sliders with the robot and the stored
 * settings. GetChassisParam asks for the level and for the range of each slider; if the level is
 * the custom one, its values are requested too, and the answers overwrite the stored ones. In the
 * other direction, a moved slider is stored and sent, and choosing the custom level sends all
 * seven stored numbers. Sliders, settings, keys and defaults are matched by their index in
 * ChassisParameter.All.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Settings;

/// <summary>The speed of the chassis. The level is kept by the robot alone, the numbers of the custom level here as well.</summary>
public sealed partial class ViewSettingControl
{
    /// <summary>A slider with a wider range moves in whole numbers.</summary>
    const float FineRange = 10;

    [At(Rows + "MoveSpeedNode")] readonly FoldingRow mSpeedRow = null!;
    [At(Rows + "MoveSpeedNode/TapToggle")] readonly SettingBinding mSpeedLevel = null!;
    [At(Rows + "MoveSpeedNode/MoveNode")] readonly Node mChassisSliders = null!;
    /// <summary>The parameters in the order in which the robot is asked: top speeds, speeding up, braking.</summary>
    static readonly int[] readOrder = [0, 1, 4, 2, 5, 3, 6];

    /// <summary>
    /// Starts with the fixed defaults; each entry is replaced once the robot has reported the range
    /// of that parameter.
    /// </summary>
    readonly float[] mChassisSpeedDefault = [.. Parameters.Select(static parameter => parameter.Default)];

    static IReadOnlyList<ChassisParameter> Parameters => ChassisParameter.All;

    static float[] StoredChassisParam() => [.. Parameters.Select(static parameter => parameter.Setting.Value)];

    UICustomSlider SliderOf(ChassisParameter parameter) => mChassisSliders.Get<UICustomSlider>($"{parameter.Row}/Slider");

    void GetChassisParam()
    {
        Pull<ZylResult>(ZylKeys.ZylVyrmekSystemChassisSpeedLevel, SystemChassisSpeedLevel);
        // Ranges are requested at every level, so the sliders are ready before the user turns to
        // the custom one.
        foreach (int index in readOrder)
            Pull<ZylResult>(Parameters[index].LimitsKey, result => OnGetZylMCConfigParamValue(index, result));
    }

    void SystemChassisSpeedLevel(ZylResult result)
    {
        int level = result.Value!.IntValue;
        Debuger.Log($"ViewSettingControl SystemChassisSpeedLevel:{level}");
        mSpeedLevel.Show(level - 1);   // the robot counts its levels from 1, the selector from 0
        // A level outside the known ones leaves the row open or closed as it was.
        if (level is >= SpeedLevels.Fast and <= SpeedLevels.Custom) mSpeedRow.SetOpen(level == SpeedLevels.Custom, animated: false);
        // The answers are written into the stored custom numbers, so they are requested only when
        // the robot is at the custom level.
        if (level != SpeedLevels.Custom) return;
        foreach (int index in readOrder) Pull<ZylResult>(Parameters[index].Key, value => OnGetZylMCParamValue(Parameters[index], value));
    }

    void OnGetZylMCParamValue(ChassisParameter parameter, ZylResult result)
    {
        Debuger.Log($"OnGetZylMCParamValue:{result.Key} V:{result.Value!.FloatValue}");
        parameter.Setting.Value = result.Value.FloatValue;
        SliderOf(parameter).SetValue(parameter.Setting.Value);
    }

    void OnGetZylMCConfigParamValue(int index, ZylResult result)
    {
        Debuger.Log($"OnGetZylMCConfigParamValue:{result.Key} V:{result.Value}");
        // Written as a negated comparison so that a limit that is not a number fails as well. A
        // missing or unusable answer leaves the slider's range and the default alone.
        if (result.Value is not ZylMCConfigParamValue limits || !(limits.minValue <= limits.maxValue)) return;
        var (parameter, slider) = (Parameters[index], SliderOf(Parameters[index]));
        slider.Max = limits.maxValue;
        slider.Min = limits.minValue;
        // A range from 0 to 3.5 keeps fractions, one from 0 to 100 moves in whole numbers; a width
        // of exactly 10 still counts as fine.
        slider.Whole = limits.maxValue - limits.minValue > FineRange;
        slider.Node.Get<SliderText>("Value").Type = slider.Whole ? SliderText.NumType.INT : SliderText.NumType.FLOAT;
        // A stored number outside the range moves to the nearer limit, here and on the slider, but
        // is not sent: 1.5 becomes 1.2 if that is the maximum.
        parameter.Setting.Value = Math.Clamp(parameter.Setting.Value, limits.minValue, limits.maxValue);
        slider.SetValue(parameter.Setting.Value);
        // Half the maximum, not the middle of the range: limits of 10 and 100 give 50.
        mChassisSpeedDefault[index] = limits.maxValue / 2;
    }

    void OnSpeedType(int position)
    {
        bool custom = position + 1 == SpeedLevels.Custom;
        mSpeedRow.SetOpen(custom);
        // The level goes out ahead of the numbers, which belong to the custom level only.
        mControl.SendSystemChassisSpeedLevel(position + 1);
        if (custom) SetChassisParae(StoredChassisParam());
        mSpeedLevel.Report(position);
    }

    /// <summary>
    /// Sends and shows the values but does not store them. They must stand in the order of
    /// ChassisParameter.All, as the index alone picks key and slider.
    /// </summary>
    void SetChassisParae(float[] values)
    {
        for (int i = 0; i < values.Length; i++) mControl.SendSystemChassisParam(Parameters[i].Key, values[i]);
        ShowChassisParam(values);
    }

    void ShowChassisParam(float[] values)
    {
        for (int i = 0; i < values.Length; i++) SliderOf(Parameters[i]).SetValue(values[i]);
    }

    void OnChassisSpeedDefault()
    {
        // Stored here because SetChassisParae does not do so; otherwise the next choice of the
        // custom level would bring the old numbers back.
        for (int i = 0; i < Parameters.Count; i++) Parameters[i].Setting.Value = mChassisSpeedDefault[i];
        SetChassisParae(mChassisSpeedDefault);
    }

    /// <summary>
    /// This index and those in the handlers below are places in ChassisParameter.All. Reordering
    /// that list without them would store and send a speed as another parameter.
    /// </summary>
    void OnChassisMoveFrontSpeed(float value) => SetParameter(0, value);

    void OnChassisMoveBackSpeed(float value) => SetParameter(1, value);

    void OnChassisMoveACCSpeed(float value) => SetParameter(2, value);

    void OnChassisMoveBrakeACCSpeed(float value) => SetParameter(3, value);

    void OnChassisLandSpaceSpeed(float value) => SetParameter(4, value);

    void OnChassisLandSpaceACCSpeed(float value) => SetParameter(5, value);

    void OnChassisLandSpaceBrakeACCSpeed(float value) => SetParameter(6, value);

    /// <summary>
    /// Leaves the slider alone, since the value has just come from it.
    /// </summary>
    void SetParameter(int index, float value)
    {
        Parameters[index].Setting.Value = value;
        mControl.SendSystemChassisParam(Parameters[index].Key, value);
    }
}
