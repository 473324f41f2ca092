/*
 * Checks the display page by what the robot then does: the colour and brightness of its lights,
 * the volume of its motors and the settings it keeps itself. The controls are worked through Open,
 * Choose and Slide, and the results are read from Robot.Body, from Sounds or by a question to the
 * robot. Several tests cut the link between two steps or restart the program, since a choice has
 * to outlast both.
 */
using Engine;
using Wheelhouse;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Settings;
using Wheelhouse.Virtual;

namespace App.Tests.Settings;

public sealed class DisplayPageTests : SettingsTest
{
    /// <summary>
    /// (255, 0, 0) and (200, 0, 0) share the hue 0, as do grey, white and black in this table; only
    /// their brightness leads them to the indexes 2, 0, 9, 10 and 11.
    /// </summary>
    [Fact]
    public void The_nearest_colour_is_found_by_hue_and_at_hue_0_by_brightness()
    {
        (Color Color, int Index)[] cases =
        [
            (new(200, 0, 0), 0), (new(255, 0, 60), 1), (new(0, 0, 255), 3), (new(0, 255, 0), 6), (new(128, 128, 128), 9),
            (new(255, 0, 0), 2), (Color.White, 10), (Color.Black, 11),
        ];
        Assert.Equal(cases, cases.Select(one => (one.Color, LightColors.Nearest(one.Color))));
    }

    [Fact]
    public void The_robot_shines_as_it_is_told_also_after_a_battle_and_a_restart()
    {
        (Color, float) Eye() =>
            Robot.Body.Model.Lights.All.Last(light => light.Group == 16) is var eye ? (eye.Color, eye.Brightness) : default;
        Open("Display");
        var swatches = Headless.Find("RobotColorNode/TapToggle").Children;
        swatches[11].Get<Toggle>()!.Press();
        Headless.Run(2);
        Assert.Equal((Color.Clear, 1), Eye());
        // Swatch 3 is pure blue, (0, 0, 255). The mixer adds 100 of green while the swatch stays
        // selected, and the blue share is stored as 1 for 255.
        swatches[3].Get<Toggle>()!.Press();
        Slide("Mixer/SliderG", 100);
        Slide("HeadLightNode/Slider", 40);
        Assert.Equal((new Color(0, 100, 255), 0.4f), Eye());
        Assert.Equal((3f, 1f), (Shows("RobotColorNode/TapToggle"), Stored<float>("Display/ColorB")));

        // A colour sent on the arena page holds only there: back on the main page the user's own
        // colour returns. The brightness of 0.4 stays throughout.
        ControllerFactory.Current.SendCurrState(ZylAppPage.MultiPlayerRoomArena, default);
        ControllerFactory.Current.SendRobotColor(Color.White);
        Assert.Equal((Color.White, 0.4f), Eye());
        ControllerFactory.Current.SendCurrState(ZylAppPage.Main, default);
        Assert.Equal((new Color(0, 100, 255), 0.4f), Eye());
        Restart();
        Assert.Equal((new Color(0, 100, 255), 0.4f), Eye());
    }

    [Fact]
    public void Without_robot_sounds_the_motors_are_silent()
    {
        var motors = Application.Current.Part<Sounds>().Motors;
        // The same switch is pressed in both rounds, so the first turns the sounds off and the
        // second on again; the numbers are the volumes expected after closing.
        foreach (int volume in (int[])[0, 1])
        {
            Open("Display", "AudioNode/SwitchButton");
            Assert.Equal(["Event_RobotVoice False"], Said("Event_RobotVoice"));
            Close();
            Assert.Equal(volume, motors.Volume);
        }
        ControllerFactory.Current.SendAudio(false);   // as the cockpit's own button does
        Headless.Seconds(0.5f);
        Assert.Equal(0, motors.Volume);
    }

    [Fact]
    public void What_the_robot_keeps_can_be_changed_only_while_it_is_linked()
    {
        const string Flicker = "AntiFlickerNode/TapToggle";
        Open("Display");
        float before = Shows(Flicker);
        Robot.Drop();
        // The page needs a few frames to notice that the link is gone. Only then is the click on
        // Hz60 without effect, and the selector keeps its earlier value.
        Headless.Run(2);
        Choose($"{Flicker}/Hz60");
        Assert.Equal(before, Shows(Flicker));
        Robot.Restore();
        Headless.Run(2);
        Choose($"{Flicker}/Hz60");
        Assert.Equal(2, Shows(Flicker));
    }

    [Fact]
    public void Sounds_that_are_switched_on_without_a_link_come_with_the_next_one()
    {
        Open("Display", "AudioNode/SwitchButton");
        Robot.Drop();
        Headless.Seconds(1);
        // Switched on while the link is down, so the robot can't be told yet; the choice has to
        // reach it when the link returns.
        Choose("AudioNode/SwitchButton");
        Close();
        Robot.Get<LinkModule>().Cut = false;
        Headless.Seconds(1);
        Assert.Equal(1, Application.Current.Part<Sounds>().Motors.Volume);
    }

    [Fact]
    public void Sounds_that_are_switched_off_without_a_robot_are_off_in_it_at_the_next_link_also_after_a_restart()
    {
        Robot.Drop();
        Headless.Seconds(1);
        Open("Display", "AudioNode/SwitchButton");
        Close();
        Restart();
        // Asks the robot itself rather than the stored setting. The value starts as null, and
        // Assert.False fails on null, so a missing answer is not taken for silence.
        bool? makesSounds = null;
        ControllerFactory.Current.PullValue(ZylKeys.ZylVyrmekSystemSoundEnabled, (bool on) => makesSounds = on);
        Headless.Run(3);
        Assert.False(makesSounds);
    }
}
