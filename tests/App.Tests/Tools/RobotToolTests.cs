/*
 * Opens pages of the internal tools against the linked virtual robot, works their controls and
 * checks the messages the robot was told, the texts and bars on the page, or the robot's own
 * state. Opening a page forgets earlier messages and Told hands each one out once, so a list in an
 * assertion holds what was sent since then. Tests that need the chassis, the gun, the referee or a
 * camera view enter the cockpit before they open their page.
 */
using System.Globalization;
using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Tools;
using Wheelhouse.Virtual;
using Wheelhouse.World;
using static Wheelhouse.Bridge.ZylKeys;

namespace App.Tests.Tools;

/// <summary>The pages that try the robot's parts, with the virtual robot's answers.</summary>
public sealed class RobotToolTests : ToolTest
{
    const string Speed = "ZylMainControllerChassisSpeedMode", Follow = "ZylMainControllerChassisFollowMode";

    string DebugLog => Headless.Text("FlightControllerLogNode/ScrollView/Viewport/Content");

    [Fact]
    public void The_chassis_runs_in_one_mode_at_a_time_and_stops_with_the_tools()
    {
        ToCockpit();
        Open("Chassis");
        Slide("speedXNode", 1);
        Slide("speedYNode", -0.5f);
        Slide("speedZNode", 90);
        Choose("speedRunNode/Toggle");
        // Asking for both keys makes the one entry say two things: three moved sliders and one
        // choice gave a single message for the speed mode, and nothing went out for the follow
        // mode.
        Assert.Equal([$"{Speed} {0x11943CB5}"], Told(Speed, Follow));
        Assert.All("1234", motor => Assert.NotEqual("0", Shown($"motorAngular{motor}")));

        Choose("followRunNode/Toggle");
        // Compared in order: the message for the mode that is left must come before the one for
        // the mode that is entered.
        Assert.Equal([$"{Speed} {0x0E10468C}", $"{Follow} {0x0E10468D}"], Told(Speed, Follow));

        Slide("followSpeedXNode", -0.5f);
        Headless.Seconds(1);
        Assert.True(Robot.Body.Speed.Length() > 0.3f);
        Headless.Tap(Key.F12);
        Headless.Seconds(1);
        Assert.True(Robot.Body.Speed.Length() < 0.05f);
    }

    /// <summary>Some languages have a minus sign of their own, which no reader of JSON knows.</summary>
    [Fact]
    public void Motors_that_turn_backwards_are_shown_on_a_swedish_system()
    {
        CultureInfo.CurrentCulture = new("sv-SE");
        ToCockpit();
        Open("Chassis");
        Slide("speedXNode", -1);
        Choose("speedRunNode/Toggle");
        Headless.Seconds(1);
        // Swedish formatting writes U+2212 instead of the ASCII hyphen. Either sign may pass here,
        // since the point is that backward speeds get to the page at all.
        Assert.All("1234", motor => Assert.Contains('-', Shown($"motorAngular{motor}").Replace('−', '-')));
    }

    [Theory]
    [InlineData("WaterFire", true)]
    [InlineData("InfraredFire", false)]
    public void A_held_button_fires_at_the_blasters_rate_until_it_is_let_go_or_hidden(string button, bool byRelease)
    {
        ExpectErrors("SendFire : 1");
        ToCockpit();
        Open("Gun");
        Headless.Press(button, 1);
        Headless.Seconds(2);
        // The other case leaves the button held and switches the menu to the Judge page, so the
        // firing has to end because its own page is hidden.
        if (byRelease) Headless.Release(1);
        else Headless.InFrame(() => Headless.Find("MenuScrollView/Viewport/Content/Judge").Get<Toggle>()!.IsOn = true);
        Headless.Seconds(0.5f);
        int shots = int.Parse(Shown("frequencyNode"));
        Headless.Seconds(1);

        // Two seconds are 120 frames. With one shot per FramesPerShot frames and one more at the
        // moment of pressing, a rate of, say, 10 frames would allow 120 / 10 + 1 = 13.
        Assert.InRange(shots, 5, 120 / SimulatedRobot.FramesPerShot + 1);
        Assert.Equal($"{shots}", Shown("frequencyNode"));
    }

    [Fact]
    public void The_referee_kills_revives_and_counts_hits_across_a_restart()
    {
        ToCockpit();
        Open("Judge");
        Choose("Kill");
        Assert.Equal("当前血量: 0", Shown("currentHP"));
        Choose("ToolButtons/Revive");
        Assert.Equal(["当前血量: 1200", "总血量: 1200"], [Shown("currentHP"), Shown("totalHP")]);
        Push(ZylVyrmekSystemCurrentHP, "87.5");
        // The fraction is cut off, not rounded: 87.5 would otherwise show as 88.
        Assert.Equal("当前血量: 87", Shown("currentHP"));

        Headless.InFrame(() => Robot.Get<HandsModule>().Tap(HullPlate.Front));
        Headless.Seconds(1);
        Assert.Equal(["手敲", "ID = 2", "1"], [Shown("HitTypeNode"), Shown("HitedArmorNode"), Shown("armorAttackedNode_2")]);
        StartLinked();
        Open("Judge");
        Assert.Equal("1", Shown("armorAttackedNode_2"));

        // This hit comes while the page is open, and the tools close right after it. The 1 kept
        // from before the restart and this one must give 2 when the page is opened again.
        Push(ZylArmorUnderAttack, """{"index":2}""");
        Headless.Tap(Key.F12);   // before the counters are shown anew
        Headless.Seconds(1);
        Open("Judge");
        Assert.Equal("2", Shown("armorAttackedNode_2"));
    }

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(1024, 768)]
    public void Outline_and_frame_lie_on_the_marker_and_stay_when_the_tools_close(int width, int height)
    {
        Scene.Resize(width, height);
        Open("Perception");
        // Outside the cockpit there is no camera view to draw on, so switching on only logs a line
        // and creates no ViewDrawMark. The second choice of the toggle switches it off again for
        // the run below.
        Choose("MarkerSwitchNode/Toggle", "MarkerSwitchNode/Toggle", "ViewInnerTools/Close");
        Assert.Contains(Log, line => line.Contains("FPV not exist!"));
        Assert.Empty(Scene.All<ViewDrawMark>());

        ToCockpit();
        ControllerFactory.Current.SetUpMarkers(MarkerLayout.Arena, 0);
        Robot.Body.PlaceAt(new("", ArenaPlan.Revivers[0].X + 0.3f, ArenaPlan.Revivers[0].Z - 1.2f, 0));
        Open("Perception");
        Choose("MarkerSwitchNode/Toggle");
        Open("Vrsion");
        Choose("VisionMarkerNode/Button", "VisionDebugNode/Toggle", "ViewInnerTools/Close");

        List<Sighting> seen = [];
        Robot.Get<VisionModule>().See(ThingKind.Marker, seen);
        var (outline, box) = (ViewDrawMark.Instance!.Node, seen[0].Box);
        // Node positions have their origin at the upper left and Y falling below zero, while the
        // sighting's box is in fractions with Y growing downwards. Dividing by the size with a
        // negative height brings both together: in an outline of 1280 by 720, (640, -360) becomes
        // (0.5, 0.5).
        var flip = outline.Size * new Vector2(1, -1);
        Vector2[] corners = [.. outline.Children.Select(edge => edge.Pos / flip)];
        // Holds in the 4:3 window too: the outline keeps the shape of a 16:9 picture, not that of
        // the window.
        Assert.Equal(16 / 9f, outline.Width / outline.Height, 0.01f);
        Assert.True(Vector2.Distance(box.Center - box.Size / 2, corners.Aggregate(Vector2.Min)) < 0.01f);
        Assert.True(Vector2.Distance(box.Center + box.Size / 2, corners.Aggregate(Vector2.Max)) < 0.01f);
        Assert.True(Vector2.Distance(box.Center, ViewDrawRect.Instance!.Node["Rect"].Pos / flip) < 0.01f);
    }

    /// <summary>
    /// The robot's numbers don't follow the order of the choices: the first photo size sends 2, the
    /// second 0, the third 1. In the last case four clicks leave just one message under the key.
    /// </summary>
    [Theory]
    [InlineData("ZylCameraPhotoSize", 2, "CameraPhotoSizeNode/Choice/Text1")]
    [InlineData("ZylCameraPhotoSize", 0, "CameraPhotoSizeNode/Choice/Text2")]
    [InlineData("ZylCameraPhotoSize", 1, "CameraPhotoSizeNode/Choice/Text3")]
    [InlineData("ZylCameraVideoFormat", 1, "Choice/RecordVideo", "Choice/T720_60", "Choice/T1080_30", "Choice/T1080_60")]
    public void A_choice_of_the_camera_sends_the_robots_number_for_it_if_there_is_one(string key, int number, params string[] clicks)
    {
        Open("Camera");
        Choose("Choice/TakePhoto");
        Choose(clicks);
        Assert.Equal([$$"""{{key}} {"value":{{number}}}"""], Told(key));
    }

    [Fact]
    public void The_radio_slider_writes_its_channel_once_when_it_is_let_go()
    {
        Open("SDR");
        var slider = Headless.Find("FreqPoint/Slider").Get<Slider>()!;
        // Channels are spread evenly from 1011 to 1073, so the middle is 1011 + 0.5 * 62 = 1042.
        // The slider begins at its left end, which is why 0 comes last: each place in the list is
        // a real move.
        foreach (var (place, channel) in (ReadOnlySpan<(float, int)>)[(0.5f, 1042), (1, 1073), (0, 1011)])
        {
            Headless.Press("FreqPoint/Slider");
            Headless.InFrame(() => slider.Value = place);
            Headless.Release();
            Headless.Seconds(1.5f);
            Assert.Equal([$$"""ZylSDRLinkCurrentFreqPoint {"value":{{channel}}}"""], Told("ZylSDRLinkCurrentFreqPoint"));
        }
        Assert.Contains(Log, line => line.Contains("SDR: SNR Updates 16"));
    }

    /// <summary>The slider stands at its left end before and after each of these.</summary>
    [Theory]
    [InlineData(2549, "5735.5 MHz", 2549)]
    [InlineData(2100, "5166.5 MHz", 2549)]
    [InlineData(901, "2300.5 MHz", 1011)]
    public void The_radio_page_shows_the_robots_frequency_and_its_slider_follows_into_that_band(int reported, string text, int sent)
    {
        Open("SDR");
        Push(ZylSDRLinkCurrentFreqPoint, $"{reported}");
        Assert.Equal(text, Shown("FreqPointText"));
        var slider = Headless.Find("FreqPoint/Slider").Get<Slider>()!;
        // At the left end there is no further left, yet the step still sends the first channel of
        // the band that the report selected: 1011 after 901, and 2549 after 2100.
        Headless.InFrame(() => slider.Take(Command.Left));
        Assert.Equal([$$"""ZylSDRLinkCurrentFreqPoint {"value":{{sent}}}"""], Told("ZylSDRLinkCurrentFreqPoint"));
    }

    [Fact]
    public void Channels_stand_as_high_as_their_noise_and_a_chosen_one_turns_green()
    {
        Open("WiFi");
        int[] noises = [-100, -70, -69, -60];
        Push(ZylWiFiLinkSNR, new ZylWiFiSNRParamValue
        { channels = [.. noises.Select((noise, i) => new ZylWiFiSNR { channel = i + 1, value = noise })] }.Encode());
        Headless.Run(2);

        // The height grows by 11.2 for each step above -100: 30 steps give 336, 31 give 347.2 and
        // 40 give 448. The colour changes above -70, so -70 itself is still blue and -69 is red.
        Assert.Equal(["0 #47B3FF", "336 #47B3FF", "347.2 #FF4747", "448 #FF4747"], "1234".Select(channel => Bar($"{channel}")));
        Headless.Seconds(2);
        Choose("channel40");
        Headless.Seconds(2);
        Assert.EndsWith("#00FF61", Bar("40"));

        string Bar(string channel) => Headless.Find($"channel{channel}/Button").Get<Image>() is { Color: var color } bar
            ? FormattableString.Invariant($"{bar.Node.Height:0.#} #{color.R:X2}{color.G:X2}{color.B:X2}") : "";
    }

    [Fact]
    public void The_robot_refuses_a_short_password_and_tells_of_it_without_the_password()
    {
        Open("WiFi");
        Choose("EnableLog");
        Fill("WiFiPasswordNode", "seven77");
        Choose("WiFiPasswordNode/Button");
        Open("ChipTz8");

        Assert.Contains("Refused ZylWiFiLinkPassword", DebugLog);
        Assert.Contains(Log, line => line.Contains("Robot: ") && line.Contains("Refused"));
        Assert.DoesNotContain(Log.Append(DebugLog), line => line.Contains("seven77"));
        Assert.Equal("12345678", Robot.Get<WiFiModule>().Hotspot.Password);
    }

    [Fact]
    public void The_camera_obeys_and_the_polls_go_on_whenever_their_page_is_shown()
    {
        ToCockpit();
        Open("ChipTz8");
        Choose("MCNode/Poll/Toggle");
        Open("Camera");
        Slide("voiceNode", 33);
        Choose("BitRateNode/Normal", "RecordStateNode/Start", "ReadVolumes");
        Assert.Equal("33", Shown("voiceNode"));
        Slide("voiceNode", 34);
        Assert.Equal(2, Told("ZylMainControllerSetPlayRecordSetting").Length);
        Slide("recordVoiceNode", 45);
        Slide("recordVoiceNode", 46);
        Choose("ReadVolumes");
        Assert.Equal("46", Shown("recordVoiceNode"));

        Open("ChipTz8");
        Headless.Seconds(3);
        Assert.Equal("293.0KB/S", Shown("bitRateNode"));
        Assert.Contains("Kept ZylMainControllerRecordState", DebugLog);
        // New acks stand on top, so the end of the text holds the first three, and more may have
        // come above them.
        Assert.EndsWith("ack 3\nack 2\nack 1", Headless.Text("MCNode/ScrollView/Viewport/Content"));
    }
}
