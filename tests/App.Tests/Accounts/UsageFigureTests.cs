/*
 * Checks which usage figures the program writes to its file when pages, settings, play and events
 * call for them, and that it writes none without permission. A test allows recording, lets
 * something happen and compares the result of Recorded, which empties the file. Figures left
 * unread therefore show up in the next comparison, so those of the start have to be fetched first.
 */
using App.Tests.Connection;
using Engine;
using Newtonsoft.Json.Linq;
using Wheelhouse.Battle;
using Wheelhouse.Frame;
using Wheelhouse.Play;
using Wheelhouse.Workbench;
using static Wheelhouse.Frame.CommonEventID;

namespace App.Tests.Accounts;

public sealed class UsageFigureTests : LinkedTest
{
    string UsageFile => PathOf("data/usage.jsonl");

    /// <summary>
    /// Saved as well as set, so that the choice outlasts the restart by StartLinked.
    /// </summary>
    static void Allow(bool allowed)
    {
        UserSettings.ProductImprove.Value = allowed;
        SettingManager.SaveSettingToXML();
    }

    /// <summary>
    /// The figures since the last look, without "qx_app_" and with the values of their attributes; durations in whole seconds.
    /// </summary>
    string[] Recorded()
    {
        Headless.Run();
        // No file means that nothing was noted since the last look.
        if (!File.Exists(UsageFile)) return [];
        Assert.Equal((byte)'{', File.ReadAllBytes(UsageFile)[0]);   // a byte-order mark would stop other readers of JSON
        // The id loses its first seven characters, the length of "qx_app_". The last attribute is
        // left out of the comparison. A stay of 10.2 seconds in "single" reads
        // "module_stay_duration single 10s".
        string[] lines = [.. File.ReadLines(UsageFile).Select(JObject.Parse).Select(line => $"{line["id"]}"[7..] + string.Concat(
            line["attributes"]!.Cast<JProperty>().SkipLast(1)
                .Select(one => one.Name == "__duration__" ? $" {(double)one.Value:0}s" : $" {one.Value}")))];
        // The next call then finds new figures only.
        File.Delete(UsageFile);
        return lines;
    }

    /// <summary>
    /// Five seconds before the shot and five after it make the stay of 10s that is expected later;
    /// the last two seconds are spent in the menu and do not count.
    /// </summary>
    void PlayForTenSeconds()
    {
        EventMachine.SendEvent(Event_Logic_EnterModule, ModuleType.MT_SinglePlayer);
        Headless.Seconds(5);
        Headless.Tap(Key.MouseLeft);
        Headless.Seconds(5);
        EventMachine.SendEvent(Event_Logic_EnterMenu);
        Headless.Seconds(2);
    }

    [Fact]
    public void Nothing_is_noted_until_it_is_allowed_nor_after_that_is_taken_back()
    {
        PlayForTenSeconds();
        Assert.False(File.Exists(UsageFile));
        Assert.DoesNotContain(Log, line => line.Contains(": Analytic"));

        Allow(true);
        Headless.Seconds(2.1f);
        // The processor is made the same, so that the test passes on x64 and arm64 alike.
        Assert.Equal(["join_product_improve Yes", "version 1.0.0", "version_startup 1.0.0", "device_type Linux Linux x64"],
            Recorded().Select(line => line.Replace("arm64", "x64")));
        StartLinked();
        // Version and device are noted once; a restart repeats only the startup figure.
        Assert.Equal(["version_startup 1.0.0"], Recorded().Where(line => line.StartsWith("version") || line.StartsWith("device")));
        PlayForTenSeconds();
        Assert.Equal(["single_shoot single_infrared", "module_stay_duration single 10s"], Recorded());

        Allow(false);
        PlayForTenSeconds();
        // An error is provoked as well, since it must not leave a file in the data folder either.
        // It is then cleared from the list of errors, as it was intended.
        Scene.Try(0, static _ => throw new InvalidOperationException());
        Errors.Clear();
        Assert.Empty(Directory.GetFiles(PathOf("data")));
    }

    [Fact]
    public void The_pages_of_the_menu_and_every_setting_on_them_are_counted()
    {
        Allow(true);
        foreach (var view in new[] { ModuleType.MT_Account, ModuleType.MT_MediaLibrary })
        {
            Headless.OpenView(view);
            CommonEvents.CloseView(view);
        }
        Headless.OpenView(ModuleType.MT_Setting);
        Headless.Choose("ViewSetting/Tabs/Display", "ViewSetting/Tabs/Control", "ViewSetting/Tabs/System");
        // Takes the recorded names away from the expected ones, so what remains is missing. Order,
        // repeats and additional figures do not matter. The name is the second word, the first
        // value after the id.
        Assert.Empty("""
            account medialibrary setting
            control_firing_mode control_safemode control_gyro control_sight_type control_control_mode control_sensitivity
            control_vibration control_move_speed
            display_FPV_hp_bar display_FPV_screen_adaptation display_FPV_gimbal_angle_readout display_3d_quality
            display_video_resolution display_anti_flickering display_led_color
            system_language system_gps_info system_lowpower system_voice_language system_robot_volume
            """.Split(' ', '\n').Except(Recorded().Select(figure => figure.Split(' ')[1])));
    }

    [Fact]
    public void Events_become_the_figures_of_the_vocabulary()
    {
        // Returns an action instead of sending at once, so the table can be built before recording
        // is allowed. Actions joined with + run from left to right.
        static Action Send<TKey>(TKey key, params object[] values) where TKey : struct, Enum => () => EventMachine.SendEvent(key, values);
        // Begins and ends a stay in the same moment, which gives "0s".
        static Action Stay(string name) =>
            Send(Event_Analytic, "qx_app_function_stay_duration", name, true)
            + Send(Event_Analytic, "qx_app_function_stay_duration", name, false);
        static Action Battle(params BaseData[] room) => () =>
        {
            // Removes the room of the case before, whose settings would otherwise mix with the new
            // ones.
            DataPool.DeleteChild(BattleData.Key);
            var node = DataPool.CreateChildData(BattleData.Key, "")!.CreatChildData(BattleData.LocalJudgeData, "");
            foreach (var setting in room) node.CreatChildData(setting.Key, setting.Value);
            // The 3 sent here is the first number in the figure. In "arena 3 middle bead 3 12",
            // SpeedLevel 1 gives "middle", WaterGunType 0 "bead", and Time and Armor the last two.
            // Checkpoints and laps make it a race; a room without settings gives no figure.
            EventMachine.SendEvent(BattleEventID.EventID_EnterBattle, 3);
        };
        (Action Happens, string Figures)[] cases =
        [
            (Send(Event_RobotTakePhoto), "main_function_usage common_take_photo"),
            (Send(SPEventID.Event_UI2RobotCameraDigitalZoom, 399), ""),
            (Send(BattleEventID.EventID_UI2RobotCameraDigitalZoom, 400), "battle_function_usage battle_zoom"),
            (Send(Event_RobotVoice, true) + Send(Event_RobotVoice, false),
                "main_function_usage single_switch_audio, function_stay_duration single_audio_open 0s"),
            (Send(ChallengerEventID.StartChallengerMode) + Send(SPEventID.Event_UI2RobotCustomSkill),
                "main_function_usage single_challenge_custom_skill"),
            (Stay("single_challenge_race"), "main_function_usage single_challenge_race, function_stay_duration single_challenge_race 0s"),
            (Stay("lab_myprograme"), "function_stay_duration lab_road_to_mastery 0s"),
            (Stay("battle_team"), ""),
            (Send(Event_Analytic, "qx_app_page", "elsewhere") + Send(Event_RobotFire, 1), ""),
            (Battle(new("SpeedLevel", 1), new("WaterGunType", 0), new("Time", 3), new("Armor", 12)),
                "battle_start arena 3 middle bead 3 12"),
            (Battle(new("SpeedLevel", 2), new("CheckPointNum", 4), new("LAPNum", 2)), "battle_start race 3 fast 4 2"),
            (Battle(), ""),
        ];
        Allow(true);
        // Lets the figures of the start be written, and the next line discards them, so that the
        // first case sees only its own.
        Headless.Seconds(3);
        Recorded();
        foreach (var (happens, figures) in cases)
        {
            happens();
            // Several figures are joined by a comma; an empty text stands for an event that must
            // not be counted.
            Assert.Equal(figures, string.Join(", ", Recorded()));
        }
    }
}
