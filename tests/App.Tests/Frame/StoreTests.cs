/*
 * Checks what the application keeps on disk: settings, rules, counters and the configuration with
 * its keys. Start begins the application anew on the same folder, so values read and loaded
 * afterwards come from the files. UseKnownKey gives the store a fixed key, with which Write and
 * Read can make and open enciphered files past the managers. Other tests lock files, put
 * directories in their place or run two applications on one folder, to see that neither side loses
 * what it has saved.
 */
using System.Globalization;
using System.Text;
using Wheelhouse;
using Wheelhouse.Frame;

namespace App.Tests.Frame;

public class StoreTests : FrameTest
{
    /// <summary>
    /// 32 characters, the same length as a key the application draws for itself.
    /// </summary>
    const string Key = "0123456789abcdef0123456789abcdef";

    static readonly byte[] key = Encoding.ASCII.GetBytes(Key);

    /// <summary>
    /// Has to come before the test's first use of a store, so that the application and the helpers
    /// below work with the same key.
    /// </summary>
    void UseKnownKey() => File.WriteAllText(PathOf("configuration.json"), $$"""{ "StoreKey": "{{Key}}" }""");

    void Write(string file, string xml) => File.WriteAllText(PathOf(file), EncryptTool.EncryptString(xml, key));

    string Read(string file) => EncryptTool.DecryptString(File.ReadAllText(PathOf(file)), key);

    [Fact]
    public void Settings_are_there_again_after_a_restart()
    {
        UseKnownKey();
        // Pins the cipher's output for a known key. If it changed, files saved earlier could no
        // longer be read.
        Assert.Equal("pZwJZBLuy3mDACEQT4YTBw==", EncryptTool.EncryptString("hello"));
        SettingManager.SetValue(2, "Display", "APPQuatily");
        // A third has no exact decimal form, so it comes back equal only if enough digits are
        // written. The next value holds characters that XML must escape and one outside ASCII.
        SettingManager.SetValue(1 / 3f, "Display", "ColorR");
        SettingManager.SetValue("<\"ü\">", "Display", "RobotColor");
        SettingManager.SetValue(true, "Control", "Gyro");
        SettingManager.SaveSettingToXML();
        string xml = Read("Setting.xml");
        Assert.Contains("""<APPQuatily format="System.Int32" value="2" />""", xml);
        Assert.Contains("""<Gyro format="System.Boolean" value="True" />""", xml);
        Assert.Contains("""<Audio format="System.Boolean" value="True" />""", xml);   // one that was never set

        Start();
        // A start alone loads nothing: the default 0 holds until LoadSettingFormXML has run.
        Assert.Equal(0, SettingManager.GetValue<int>("Display", "APPQuatily"));
        SettingManager.LoadSettingFormXML();
        Assert.Equal(2, SettingManager.GetValue<int>("Display", "APPQuatily"));
        Assert.Equal(1 / 3f, SettingManager.GetValue<float>("Display", "ColorR"));
        Assert.Equal("<\"ü\">", SettingManager.GetValue<string>("Display", "RobotColor"));
        Assert.True(SettingManager.GetValue<bool>("Control", "Gyro"));
        Assert.Null(SettingManager.GetSettingData("Display", "Missing"));
    }

    [Fact]
    public void Each_declared_setting_is_stored_where_and_as_what_it_says()
    {
        // There is no assertion in this loop: each Value is read and written back by reflection,
        // and an exception from either accessor fails the test. The fields are static, hence the
        // null target. Device settings have one value per controller and are read below.
        foreach (var field in typeof(UserSettings).GetFields().Where(field => field.FieldType != typeof(DeviceSetting)))
        {
            var value = field.FieldType.GetProperty("Value")!;
            var setting = field.GetValue(null);
            value.SetValue(setting, value.GetValue(setting));
        }
        foreach (var device in Enum.GetValues<ControllerType>())
        {
            foreach (var field in typeof(UserSettings).GetFields().Where(field => field.FieldType == typeof(DeviceSetting)))
                Assert.InRange(((DeviceSetting)field.GetValue(null)!)[device].Value, 0, 100);
        }
    }

    [Fact]
    public void A_file_of_another_version_gives_what_still_fits()
    {
        ExpectErrors("GyroSensitivity", "ReticleType");
        UseKnownKey();
        // Holds one example of each misfit: a number of another type than the int setting, short
        // and long names for types, an entry nobody knows and a value whose listener throws.
        Write("Setting.xml", """
            <SettingData format="System.String" value="0.1">
              <Control format="int" value="0">
                <GyroSensitivity format="System.Single" value="7" />
                <Gyro format="bool" value="true" />
              </Control>
              <Display format="System.Int32" value="0">
                <Old format="System.Int32" value="1" />
                <ReticleType format="System.Int32" value="0" />
                <Audio format="System.Boolean" value="False" />
              </Display>
            </SettingData>
            """);
        // Registered before the load, so it throws in the middle of it. ReticleType must take its
        // value all the same, and Audio, which comes after it, must still be read.
        SettingManager.GetSettingData("Display", "ReticleType")!.StartListener(_ => throw new InvalidOperationException("listener"));
        SettingManager.LoadSettingFormXML();
        Assert.Equal(50, SettingManager.GetValue<int>("Control", "GyroSensitivity"));
        Assert.True(SettingManager.GetValue<bool>("Control", "Gyro"));
        Assert.Equal(0, SettingManager.GetValue<int>("Display", "ReticleType"));
        Assert.False(SettingManager.GetValue<bool>("Display", "Audio"));
        // One error for the number that doesn't fit, whose setting stays at 50, and one for the
        // listener. The unknown entry is no error; it is merely missing from the next save.
        Assert.Equal(2, Log.Count(line => line.StartsWith("Error")));
        SettingManager.SaveSettingToXML();
        Assert.DoesNotContain("<Old", Read("Setting.xml"));
    }

    /// <summary>
    /// The first two cases are not enciphered at all. The others are, but hold an element left
    /// open, no value, an unknown format, a number beyond the int range (99999999999 against
    /// 2147483647) and two siblings of the same name.
    /// </summary>
    [Theory]
    [InlineData("<SettingData format=\"int\" value=\"0\" />", false)]
    [InlineData("", false)]
    [InlineData("<SettingData format=\"int\" value=\"0\">", true)]
    [InlineData("<SettingData format=\"int\" />", true)]
    [InlineData("<SettingData format=\"date\" value=\"0\" />", true)]
    [InlineData("<SettingData format=\"int\" value=\"99999999999\" />", true)]
    [InlineData("<A format=\"int\" value=\"0\"><B format=\"int\" value=\"0\" /><B format=\"int\" value=\"0\" /></A>", true)]
    public void A_damaged_file_is_set_aside_and_the_defaults_hold(string content, bool enciphered)
    {
        ExpectErrors("Setting.xml文件未加密");
        UseKnownKey();
        if (enciphered) Write("Setting.xml", content);
        else File.WriteAllText(PathOf("Setting.xml"), content);
        // Taken before loading, to show that the file is moved aside byte for byte under the name
        // .damaged. What could not be read is still there to look at.
        byte[] before = File.ReadAllBytes(PathOf("Setting.xml"));
        SettingManager.LoadSettingFormXML();
        Assert.False(File.Exists(PathOf("Setting.xml")));
        Assert.Equal(before, File.ReadAllBytes(PathOf("Setting.xml.damaged")));
        Assert.Contains("Error: Setting.xml文件未加密，已将该文件删除", Log);
        Assert.Equal(1, SettingManager.GetValue<int>("Display", "ReticleType"));
    }

    /// <summary>
    /// 30,000 elements within each other. A stack overflow can't be caught in .NET and would end
    /// the process, so such depth has to be turned down as damage like the cases above.
    /// </summary>
    [Fact]
    public void A_file_nested_deeper_than_the_stack_is_damaged() => A_damaged_file_is_set_aside_and_the_defaults_hold(
        string.Concat([.. Enumerable.Repeat("<a format=\"int\" value=\"0\">", 30_000), .. Enumerable.Repeat("</a>", 30_000)]), true);

    [Fact]
    public void A_file_changes_the_values_of_rules_but_not_their_ids()
    {
        UseKnownKey();
        // The reset leaves the rules on disk with their defaults, which gives the next step a file
        // to alter.
        ConfigurationManager.ResetAllConfiguration();
        const string file = "MultiPlayerConfiguration.xml";
        // Changes an id and a value at once. The table then shows 1003 with 5: the value is taken
        // from the file, while the id remains the one the program knows.
        Write(file, Read(file).Replace("\"1003\"", "\"1004\"").Replace("\"180000\"", "\"5\""));
        ConfigurationManager.LoadConfigurationFormXml();
        Assert.Contains(",1003,5,1004,1200,", ConfigurationManager.GetConfigurationTable(ConfigurationType.MultiPlayer));
    }

    /// <summary>Who has the file open sees the old content as a process would leave it that is killed while saving.</summary>
    [Fact]
    public void Saving_never_touches_the_old_content()
    {
        SettingManager.SaveSettingToXML();
        string before = File.ReadAllText(PathOf("Setting.xml"));
        // The share flags let the save replace the file while it is open here. The handle stays
        // with the old content, which remains whole only if saving puts a new file in its place
        // instead of writing into this one.
        using var file = File.Open(PathOf("Setting.xml"), FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
        using var old = new StreamReader(file);
        SettingManager.SetValue(2, "Display", "APPQuatily");
        SettingManager.SaveSettingToXML();
        Assert.Equal(before, old.ReadToEnd());
        Assert.NotEqual(before, File.ReadAllText(PathOf("Setting.xml")));
    }

    [Fact]
    public void A_disk_that_takes_nothing_is_told_once_and_keeps_no_file_from_being_saved()
    {
        ExpectErrors("Setting.xml can't be saved");
        // A directory under the file's name makes each save of the settings fail, whatever rights
        // the user has.
        Directory.CreateDirectory(PathOf("Setting.xml"));
        string[] health = ["SinglePlayerConfigurationData", "JudgeConfiguration", "MaxHP", "value"];
        ConfigurationManager.SetValue(900, health);
        List<string> told = [];
        EventMachine.Register(CommonEventID.Event_UIView_Toast, args => told.Add(((ToastEntity)args[0]!).content));
        // Two rounds with two failures give a single toast. The rules, saved after the failed
        // settings, must reach the disk nonetheless, which the value 900 shows after the restart.
        for (int i = 0; i < 2; i++)
        {
            SettingManager.SaveSettingToXML();
            ConfigurationManager.SaveSinglePlayerSettingToXml();
        }
        Assert.Equal([TextOf("settings_unsaved")], told);
        Start();
        ConfigurationManager.LoadConfigurationFormXml();
        Assert.Equal(900, ConfigurationManager.GetValue<int>(health));
    }

    [Fact]
    public void Two_windows_on_one_folder_keep_each_others_changes()
    {
        SettingManager.SaveSettingToXML();
        StatisticManager.Set(StatisticType.EnterLab, 1);
        var one = Application.Current;
        Start();
        var other = Application.Current;
        // Both windows load the same state first, so each later holds old values for what the
        // other changes.
        foreach (var window in new[] { one, other }) In(window, SettingManager.LoadSettingFormXML);
        // From here the counter EnterLab goes 1, 2, 3, 4 across the two windows. Each count has to
        // build on the file's number, for a window counting from its own memory would end lower.
        In(one, () =>
        {
            UserSettings.APPQuatily.Value = 2;
            SettingManager.SaveSettingToXML();
            StatisticManager.Count(StatisticType.EnterLab);
        });
        In(other, () =>
        {
            UserSettings.ReticleType.Value = 0;
            SettingManager.SaveSettingToXML();
            StatisticManager.Count(StatisticType.EnterLab);
            StatisticManager.Count(StatisticType.EnterMenu);
            StatisticManager.Count(StatisticType.SingleTracking);
            Assert.Equal(0, UserSettings.APPQuatily.Value);   // it stays as it is while the window runs
        });
        In(one, () =>
        {
            // This window still holds the old ReticleType. Its second save must not put that back
            // over the 0 the other has stored, so only its own changes may be written.
            SettingManager.SaveSettingToXML();
            StatisticManager.Count(StatisticType.EnterLab);
            // Setting is final where counting adds: SingleTracking ends at 0 although the other
            // window had counted it to 1.
            StatisticManager.Set([StatisticType.SingleTracking, StatisticType.EnterBattle], 0);
        });
        Start();
        SettingManager.LoadSettingFormXML();
        Assert.Equal((2, 0), (UserSettings.APPQuatily.Value, UserSettings.ReticleType.Value));
        StatisticType[] types = [StatisticType.EnterLab, StatisticType.EnterMenu, StatisticType.SingleTracking];
        Assert.Equal([4, 1, 0], types.Select(StatisticManager.GetStatisticValue));

        // Makes the given window the current one first, since the static managers work on
        // whichever application was entered last.
        static void In(Application window, Action act)
        {
            window.Enter();
            act();
        }
    }

    /// <summary>
    /// Opened without sharing, the file can be neither read nor replaced by others until the stream
    /// is disposed.
    /// </summary>
    FileStream Locked(string file) => File.Open(PathOf(file), FileMode.Open, FileAccess.Read, FileShare.None);

    [Theory]
    [InlineData("use"), InlineData("save")]
    public void Settings_that_were_locked_at_the_start_are_read_before_the_next_use_or_save(string next)
    {
        ExpectErrors("Setting.xml keeps what it holds");
        static (int, int) Display() =>
            (SettingManager.GetValue<int>("Display", "APPQuatily"), SettingManager.GetValue<int>("Display", "VideoResolution"));
        SettingManager.SetValue(2, "Display", "APPQuatily");
        SettingManager.SaveSettingToXML();
        Start();
        // Under the lock the load gives nothing and the save must not write, or the stored 2 would
        // be lost. In memory there is the default 0 beside the new 3.
        using (Locked("Setting.xml"))
        {
            SettingManager.LoadSettingFormXML();
            SettingManager.SetValue(3, "Display", "VideoResolution");
            SettingManager.SaveSettingToXML();
            Assert.Equal((0, 3), Display());
        }
        // With "use", time passes and the values are read without another call to load. With
        // "save", the save has to fetch the file's values first, and the restart proves that both
        // reached the disk.
        if (next == "use")
        {
            Headless.Seconds(1);
        }
        else
        {
            SettingManager.SaveSettingToXML();
            Start();
            SettingManager.LoadSettingFormXML();
        }
        Assert.Equal((2, 3), Display());
    }

    [Fact]
    public void Counters_that_were_locked_at_the_start_are_not_lost()
    {
        ExpectErrors("Statistic.xml keeps what it holds");
        StatisticManager.Set(StatisticType.GuidanceStep, 5);
        StatisticManager.Set(StatisticType.EnterLab, 7);
        Start();
        // The count can't be saved here and waits in memory. The next one, after the lock, reads
        // the file first: EnterLab goes from 7 to 8, EnterMenu brings its 1 along and GuidanceStep
        // keeps its 5.
        using (Locked("Statistic.xml")) StatisticManager.Count(StatisticType.EnterMenu);
        StatisticManager.Count(StatisticType.EnterLab);
        Start();
        StatisticType[] types = [StatisticType.GuidanceStep, StatisticType.EnterMenu, StatisticType.EnterLab];
        Assert.Equal([5, 1, 8], types.Select(StatisticManager.GetStatisticValue));
    }

    [Fact]
    public void An_unknown_counter_is_logged_and_stays_zero()
    {
        // No counter is known under 25. Each of the three operations logs its own name with that
        // number and returns without throwing.
        const StatisticType Unknown = (StatisticType)25;
        string[] operations = ["Count", "Set", "GetStatisticValue"];
        ExpectErrors([.. operations.Select(name => $"StatisticManager----->{name}:StaticsticTypeDict不包含这个key:25")]);
        StatisticManager.Count(Unknown);
        StatisticManager.Set(Unknown, 3);
        Assert.Equal(0, StatisticManager.GetStatisticValue(Unknown));
    }

    /// <summary>
    /// The language alone decides for de-AT, whereas Chinese is told apart by region: zh-TW gives
    /// zhHant. Italian is not among the languages offered and falls back to English.
    /// </summary>
    [Theory]
    [InlineData("zh-CN", "zh")]
    [InlineData("zh-TW", "zhHant")]
    [InlineData("de-AT", "de")]
    [InlineData("it-IT", "en")]
    [InlineData("", "en")]
    public void The_language_is_the_systems_where_we_speak_it(string culture, string expected)
    {
        CultureInfo.CurrentUICulture = new(culture);
        Assert.Equal(expected, SettingManager.GetValue<string>("System", "Language"));
    }

    [Fact]
    public void Rules_reach_the_robot_as_numbers()
    {
        // Each list begins with its length: 14 pairs of id and value, then 5 more pairs, then 5
        // groups of four numbers. Order and separators count, including the comma at the end.
        Assert.Equal("14,1001,0,1002,1,1003,180000,1004,1200,1005,100,1006,2,1007,8,1008,200,"
            + "1009,3000,1010,1500,1030,1,1031,0,1032,0,1033,1,"
            + "5,1501,1500,1502,1500,1503,1500,1504,1500,1600,60000000,"
            + "5,1101,30000,1,1502,1102,10000,1,1501,1103,30000,1,1503,1104,10000,1,1504,1200,10000,1,1600,",
            ConfigurationManager.GetConfigurationTable(ConfigurationType.MultiPlayer));
        // Five pairs, and then two lists without entries, each still present as a 0.
        Assert.Equal("5,1002,0,1007,10,1008,0,1009,3000,1010,1500,0,0,", ConfigurationManager.GetConfigurationTable(ConfigurationType.LAB));
        // Only the rules asked for are sent, in the order of the names given: 1006 comes before
        // 1004.
        Assert.Equal("2,1006,2,1004,1200,",
            ConfigurationManager.GetConfigurationJudgeTable(ConfigurationType.MultiPlayer, "MaxSpeed", "MaxHP"));
        ConfigurationManager.SetValue(0, "SinglePlayerConfigurationData", "JudgeConfiguration", "Gun", "value");
        Assert.StartsWith("13,1001,0,1002,0,1003,", ConfigurationManager.GetConfigurationTable(ConfigurationType.SinglePlayer));
    }

    [Fact]
    public void Rules_are_kept_and_reset_file_by_file()
    {
        ExpectErrors("MultiPlayerConfiguration.xml文件未加密");
        string[] time = ["MultiPlayerConfigurationData", "JudgeConfiguration", "Time", "value"];
        string[] hit = ["BattleParamConfigurationData", "battleParam", "HitScore"];
        string[] health = ["SinglePlayerConfigurationData", "JudgeConfiguration", "MaxHP", "value"];
        List<string> calls = [];
        // Listeners hear of a reset as well as of a change, so the list shows 300000 and then the
        // default 180000.
        ConfigurationManager.GetSettingData(time)!.StartListener(new Callee(calls, "time").OnValue);
        ConfigurationManager.SetValue(300000, time);
        ConfigurationManager.ResetAllConfiguration();
        Assert.Equal(["time=300000", "time=180000"], calls);
        ConfigurationManager.SetValue(20, hit);
        ConfigurationManager.SaveBattleParamSettingToXml();
        ConfigurationManager.SetValue(900, health);
        ConfigurationManager.SaveSinglePlayerSettingToXml();
        // Spoiled after the other two files were saved. Loading must set this one aside and use
        // its defaults, while the battle and single player rules keep their stored 20 and 900.
        File.WriteAllText(PathOf("MultiPlayerConfiguration.xml"), "damaged");

        Start();
        ConfigurationManager.LoadConfigurationFormXml();
        Assert.False(File.Exists(PathOf("MultiPlayerConfiguration.xml")));
        Assert.Equal(180000, ConfigurationManager.GetValue<int>(time));
        Assert.Equal(20, ConfigurationManager.GetValue<int>(hit));
        Assert.Equal(900, ConfigurationManager.GetValue<int>(health));

        ConfigurationManager.SetValue(5, hit);   // another host's
        // Loads this one group again, which drops the unsaved 5 in favour of the stored 20. The
        // reset below goes further, to the default 10.
        ConfigurationManager.LoadBattleParamConfigurationFromXml();
        Assert.Equal(20, ConfigurationManager.GetValue<int>(hit));
        ConfigurationManager.ResetBattleParamConfiguration();
        Assert.Equal(10, ConfigurationManager.GetValue<int>(hit));
    }

    [Fact]
    public void Counters_are_on_disk_at_once()
    {
        ExpectErrors("Statistic.xml can't be saved");
        Assert.Equal(0, StatisticManager.GetStatisticValue(StatisticType.GuidanceStep));
        // Reading a counter must not create the file; the first count does.
        Assert.False(File.Exists(PathOf("Statistic.xml")));
        StatisticManager.Count(StatisticType.EnterLab);
        File.Delete(PathOf("Statistic.xml"));
        Directory.CreateDirectory(PathOf("Statistic.xml"));   // a disk that takes nothing
        // This count fails to reach the disk but stays in memory. It must also leave no
        // half-written file behind: GetFiles ignores the directory and would find any remainder
        // named Statistic*.
        StatisticManager.Count(StatisticType.EnterLab);
        Assert.Single(Log, line => line.StartsWith("Error: Statistic.xml can't be saved"));
        Assert.Empty(Directory.GetFiles(Folder, "Statistic*"));
        Directory.Delete(PathOf("Statistic.xml"));
        // The next save that succeeds also carries the count that failed before, hence 2 for
        // EnterLab after the restart.
        StatisticManager.Set(StatisticType.GuidanceStep, 5);
        Start();
        Assert.Equal(2, StatisticManager.GetStatisticValue(StatisticType.EnterLab));
        Assert.Equal(5, StatisticManager.GetStatisticValue(StatisticType.GuidanceStep));
    }

    [Fact]
    public void An_installation_draws_its_key_once_and_keeps_it_to_itself()
    {
        string path = PathOf("configuration.json");
        // A configuration without a key but with an entry the program doesn't know. Adding the
        // drawn key must leave that entry in the file.
        File.WriteAllText(path, """{ "Later": 1 }""");
        string first = Configuration.Current.StoreKey;
        Assert.Equal(32, first.Length);
        Assert.Contains("\"Later\": 1", File.ReadAllText(path));
        // The file has to be readable and writable by its owner alone. GetUnixFileMode is not
        // supported on Windows, so the check is left out there.
        if (!OperatingSystem.IsWindows()) Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(path));
        Start();
        Assert.Equal(first, Configuration.Current.StoreKey);
        // Without the file a new key is drawn, which shows that it lives there alone and is not
        // derived from the machine.
        File.Delete(path);
        Start();
        Assert.NotEqual(first, Configuration.Current.StoreKey);
    }

    [Fact]
    public void Two_first_starts_at_once_have_the_same_keys()
    {
        // A race need not show in a single try, so there are twenty, each beginning without a
        // file.
        Assert.All(Enumerable.Range(0, 20), round =>
        {
            File.Delete(PathOf("configuration.json"));
            var keys = new string[2];
            Parallel.For(0, 2, i =>
            {
                // Both may find no file and draw keys of their own. The slower one then has to
                // take over what the other has stored, so that all three values agree. Each thread
                // writes its own slot, so the array needs no lock.
                var made = new Configuration();
                keys[i] = made.FirmwareKey + made.StoreKey + made.DeviceId;
            });
            Assert.Equal(keys[0], keys[1]);
        });
    }

    [Fact]
    public void A_wrong_configuration_costs_no_settings()
    {
        SettingManager.SaveSettingToXML();
        // A key of the wrong length, JSON that breaks off and an entry of the wrong type. Each
        // must stop the load with an error naming the file.
        foreach (string wrong in new[] { """{ "StoreKey": "short" }""", "{ \"StoreKey\": ", """{ "LinkPort": [] }""" })
        {
            File.WriteAllText(PathOf("configuration.json"), wrong);
            Start();
            // The cause may arrive wrapped in other exceptions, so the innermost one is examined.
            var cause = Assert.ThrowsAny<Exception>(SettingManager.LoadSettingFormXML).GetBaseException();
            Assert.StartsWith(PathOf("configuration.json"), Assert.IsType<ConfigurationException>(cause).Message);
            // Settings that can't be deciphered for want of a key are not damaged: the file must
            // stay and not be set aside.
            Assert.True(File.Exists(PathOf("Setting.xml")));
        }
    }

    [Fact]
    public void A_tree_comes_back_from_a_plain_file()
    {
        // The angle brackets need escaping, and the tree mixes text, an int, a bool and a float to
        // show that each comes back with its type.
        XmlTool.SaveData(new("Root", "<1>", new BaseData("Group", 0, new("On", false), new("Part", 0.15f))), PathOf("plain.xml"));
        var read = XmlTool.LoadDataWihtPath(new("", null), PathOf("plain.xml"));
        Assert.Equal(("Root", "<1>"), (read.Key, read.Value));
        (string, object?)[] expected = [("Root_Group_On", false), ("Root_Group_Part", 0.15f)];
        // A node's path joins the keys from the root down with underscores. The values are
        // compared as objects, so 0.15f would not equal a double.
        Assert.Equal(expected, read.Children[0].Children.Select(node => (node.Path, node.Value)));
    }

    [Fact]
    public void Resetting_brings_back_the_defaults_and_leaves_the_files()
    {
        List<string> calls = [];
        SettingManager.SetValue(80, "Control", "MoveFBSensitivity3");
        SettingManager.SaveSettingToXML();
        // Listens only after 80 was set and saved, so the list holds just the reset to 35 and the
        // return to 80 on loading.
        SettingManager.GetSettingData("Control", "MoveFBSensitivity3")!.StartListener(new Callee(calls, "forward").OnValue);
        StatisticManager.Count(StatisticType.EnterLab);
        // Both resets work in memory only; the loads below bring back 80 and the count of 1 from
        // the untouched files.
        SettingManager.ResetAllSetting();
        StatisticManager.ResetAllStatistic();
        Assert.Equal(0, StatisticManager.GetStatisticValue(StatisticType.EnterLab));
        SettingManager.LoadSettingFormXML();
        StatisticManager.LoadStatisticFromXML();
        Assert.Equal(1, StatisticManager.GetStatisticValue(StatisticType.EnterLab));
        Assert.Equal(["forward=35", "forward=80"], calls);
        StatisticManager.ResetAllStatistic();
        // The first count after a reset starts from zero, so the result is 1 and not 2, although
        // the file still holds 1.
        StatisticManager.Count(StatisticType.EnterLab);
        Assert.Equal(1, StatisticManager.GetStatisticValue(StatisticType.EnterLab));
    }
}
