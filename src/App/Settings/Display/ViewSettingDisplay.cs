/*
 * Shows the settings of the picture, lights, sound and cockpit, and sends changes to the robot.
 * What the robot keeps arrives in callbacks, registered in OnCreate or pulled by ReadRobot, and
 * these only set the controls. The handlers of the controls go the other way, to the robot, to the
 * stored settings or to both. Showing a value through a SettingBinding doesn't run its handler, so
 * an answer from the robot is not sent back to it.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Cockpit;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Settings;

/// <summary>The page on what the cockpit shows, and on the robot's camera, lights and sounds.</summary>
public sealed class ViewSettingDisplay : SettingPage
{
    [At(Rows + "VideoResolutionNode/TapToggle")] readonly SettingBinding resolution = null!;
    [At(Rows + "AntiFlickerNode/TapToggle")] readonly SettingBinding antiFlicker = null!;
    [At(Rows + "RobotColorNode/TapToggle")] readonly SettingBinding colors = null!;
    [At(Rows + "RobotColorNode/Mixer/SliderR")] readonly UICustomSlider red = null!;
    [At(Rows + "RobotColorNode/Mixer/SliderG")] readonly UICustomSlider green = null!;
    [At(Rows + "RobotColorNode/Mixer/SliderB")] readonly UICustomSlider blue = null!;
    [At(Rows + "HeadLightNode/Slider")] readonly SettingBinding headlight = null!;
    [At(Rows + "FPVFullDisplayNode/SwitchButton")] readonly SettingBinding fullDisplay = null!;
    [At(Rows + "FPVGimbalScaleNode/SwitchButton")] readonly SettingBinding gimbalScale = null!;
    [At(Rows + "FPVBloodNode/SwitchButton")] readonly SettingBinding healthBar = null!;
    [At(Rows + "AudioNode/SwitchButton")] readonly SettingBinding audio = null!;
    [At(Rows + "APPQualityNode/TapToggle")] readonly SettingBinding quality = null!;

    protected override void OnCreate()
    {
        // The swatches follow the order of mColorArray, because UpdateRobotColor and OnColorTap
        // use indexes into that list. They are made before ReadRobot, whose answer selects one of
        // them.
        foreach (var color in LightColors.mColorArray)
        {
            var swatch = Scene.Open("LightSwatch", colors.Node);
            swatch.Get<Image>("Color").Color = color;
            swatch["Off"].Active = color == Color.Black;
        }
        // The parent is the whole colour row, so the mixer's sliders are hidden along with the
        // swatches.
        colors.Node.Parent!.Active = IsRobotFree;
        this.Robot(ZylKeys.ZylCameraVideoFormat, OnVideoResolutionCallback);
        this.Robot(ZylKeys.ZylVyrmekSystemConnection, ReadRobot);
        // Covers a robot that is linked already; the registration above serves later links.
        ReadRobot(mControl.IsConnect);
        healthBar.Show(SinglePlayerRules.HasHealthBar ? 1 : 0);
        fullDisplay.Refresh();
        gimbalScale.Refresh();
        quality.Refresh();
    }

    void ReadRobot(bool connected)
    {
        // When the link is lost, the controls keep the last values.
        if (!connected) return;
        Pull<int>(ZylKeys.ZylCameraAntiFlicker, OnAntiFlickerCallback);
        Pull<Color>(ZylKeys.ZylVyrmekSystemGameColorConfig, UpdateRobotColor);
        Pull<long>(ZylKeys.ZylVyrmekSystemLeftHeadlightBrightness, UpdateRobotHeadLightBrightness);
    }

    void OnVideoResolutionCallback(ZylCameraVideoFormat format) => resolution.Show((int)format);

    void OnVideoResolution(int position) => mControl.SendVideoResolution(position);

    /// <summary>The robot counts from 1.</summary>
    void OnAntiFlickerCallback(int value) => antiFlicker.Show(value - 1);

    /// <summary>
    /// Reverses the shift of OnAntiFlickerCallback: position 0 goes out as 1.
    /// </summary>
    void OnAntiFlicker(int position) => mControl.SendAntiFlicker(position + 1);

    void UpdateRobotColor(Color color)
    {
        Debuger.Log($"UpdateRobotColor:r:{color.Rgb.X} g:{color.Rgb.Y} b:{color.Rgb.Z}");
        // The swatch is only the nearest match, while the sliders show the exact colour. For (0,
        // 0, 250) the hue is 240, the same as that of (0, 0, 255), so swatch 3 is selected and the
        // blue slider stands at 250.
        int nearest = LightColors.Nearest(color);
        Debuger.Log($"ViewSettingDisplay Color Type:{nearest}");
        colors.Show(nearest);
        ShowChannels(color);
    }

    void ShowChannels(Color color)
    {
        red.SetValue(color.R);
        green.SetValue(color.G);
        blue.SetValue(color.B);
    }

    void OnColorTap(int index)
    {
        Debuger.Log($"OnColorTap{index}");
        var color = LightColors.mColorArray[index];
        mControl.SendRobotColor(color);
        ShowChannels(color);
        UserSettings.ColorR.Value = color.Rgb.X;
        UserSettings.ColorG.Value = color.Rgb.Y;
        UserSettings.ColorB.Value = color.Rgb.Z;
    }

    /// <summary>
    /// The moved slider's value comes from the argument and the other two from their sliders, since
    /// the robot takes a whole colour at a time.
    /// </summary>
    void OnRobotColorR(float value) => SendMix(value, green.Value, blue.Value);
    void OnRobotColorG(float value) => SendMix(red.Value, value, blue.Value);
    void OnRobotColorB(float value) => SendMix(red.Value, green.Value, value);

    /// <summary>
    /// The casts drop fractions, and the values must lie within a byte's range, 0 to 255.
    /// </summary>
    void SendMix(float r, float g, float b) => mControl.SendRobotColor(new((byte)r, (byte)g, (byte)b));

    void UpdateRobotHeadLightBrightness(long brightness) => headlight.Show((int)brightness);

    void OnHeadLightBrightness(float value) => mControl.SendRobotHeadLightBrightness(value);

    void OnAudio(bool on)
    {
        mControl.SendAudio(on);
        EventMachine.SendEvent(CommonEventID.Event_RobotVoice, false);
        audio.Store(on);
    }

    void OnBloodCalcEnable(bool on)
    {
        SinglePlayerRules.HasHealthBar = on;
        // SinglePlayerRules holds this value, so the binding only reports it and stores nothing.
        healthBar.Report(on ? 1 : 0);
    }

    void OnFPVGimbalScaleEnable(bool on)
    {
        Debuger.Log($"OnFPVGimbalScaleEnable:{on}");
        gimbalScale.Store(on);
    }

    void OnChangeAPPQuality(int position)
    {
        // Keeps the choice, and the next call applies the same position at once.
        quality.Store(position);
        DevicePaltform.SetAPPQuality(position);
    }
}
