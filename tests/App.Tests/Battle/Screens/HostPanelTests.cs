/*
 * Checks the host's two settings panels, the Arena parameters and the advanced rules, and that
 * what is confirmed there reaches the guests, the robots and the match. Tests open a room with
 * Open, move controls through Slide and Choose, and compare the parameters as one text and the
 * rules as one table. Both are read inside a given contestant's application, because each keeps
 * its own. Parameters wait for OK, while the advanced panel writes a rule as soon as its control
 * moves.
 */
using Engine;
using Wheelhouse.Battle;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace App.Tests.Battle.Screens;

public sealed class HostPanelTests : ModeTest
{
    /// <summary>
    /// Nineteen values in the order of BattleParamEntity's properties; the test of the single
    /// controls relies on that order.
    /// </summary>
    const string Defaults = "3,1.5,2.5,3,3,3,3,6,2,100,10,-50,130,3000,1000,1,1,1,1";
    const string ParameterFile = "BattleParamConfiguration.xml";

    static string Parameters(Contestant player) => player.In(() => new BattleParamEntity().GetSeriData());

    static string PathOfFile(Contestant player) => Path.Combine(player.App.Folder, ParameterFile);

    string Rules => P[0].In(() => GameRules.Match.Table);

    void OpenParameters()
    {
        // The button isn't shown by itself, so it is made active before it can be chosen.
        P[0].In(() => Use.Find("BattleParamButton").Active = true);
        Choose("BattleParamButton");
    }

    /// <summary>By the arrow keys.</summary>
    void Slide(string name, int steps)
    {
        Use.Scene.Focus.Set(Use.Find($"{name}/Slider").Get<Slider>());
        // The sign of steps picks the arrow key, and zero leaves the slider as it is.
        for (int i = 0; i < Math.Abs(steps); i++) Use.Tap(steps > 0 ? Key.Right : Key.Left);
    }

    [Fact]
    public void Confirmed_parameters_hold_for_everybody_and_are_kept_by_the_host_alone()
    {
        string changed = Defaults.Replace(",100,", ",200,");
        Open("Arena", players: 2);
        Assert.False(Shown("BattleParamButton"));
        OpenParameters();
        Slide("VertigoTime", 3);
        // Three steps of 0.25 s from 1.5 s. The panel is then cancelled, so neither this nor the
        // toggle may turn up in the confirmed list.
        Assert.Equal("2.25\u00a0s", Use.Text("VertigoTime/Value"));
        Choose("SpeedUpEnableToggle");
        Choose("Background/Cancel");
        OpenParameters();
        Slide("KillScore", 10);
        Choose("Background/OK");
        // P[2] joins after the confirmation, so the parameters must also reach a guest who wasn't
        // there to hear of the change.
        ToLobby(1);
        Join(P[2], P[0]);
        Seconds(1);
        Assert.All(P, player => Assert.Equal(changed, Parameters(player)));
        Assert.Equal([true, false, false], P.Select(player => File.Exists(PathOfFile(player))));

        ToPlay();
        P[0].Robot.Body.PlaceAt(new("", 0, 4.8f, 0));
        FaceOff(P[2], P[1]);
        Fire(P[2], times: 12);
        Seconds(0.5f);
        // Twelve hits at 10 points and the changed 200 for the kill make 320.
        Assert.Equal("1 P2 320", Rows("RankPanel")[0]);

        // After a restart the host must still have the changed values, which it had saved to its
        // file.
        P[0].App.Stop();
        P[0].App.Start();
        Seconds(3);
        P[0].App.Enter();
        Assert.Equal(changed, new BattleParamEntity().GetSeriData());
    }

    [Fact]
    public void Every_slider_holds_its_default_and_bad_parameters_change_nothing()
    {
        Open("Race", players: 2);
        OpenParameters();
        foreach (var slider in Use.Find("BattleParamSettingPanel").GetAll<RuleSlider>())
        {
            // One step up and one down ends at the default only if that lies on the slider's steps
            // and below its maximum, so this finds a range or step that doesn't suit it.
            Slide(slider.Node.Name, 1);
            Slide(slider.Node.Name, -1);
        }
        Choose("Background/OK");
        Assert.Equal([Defaults], P[0].Said(BattleParamEventID.UI2SyncBattleParamData).TakeLast(1));

        OpenParameters();
        Slide("HitScore", 5);
        Choose("Background/Reset");
        Assert.Equal("10\u00a0points", Use.Text("HitScore/Value"));
        Choose("Background/Cancel");

        P.ForEach(player => player.App.ExpectErrors("ParseSeriData"));
        // One value too few, then one too many. The 9 in front turns the first value into 93, so a
        // text that was taken over in part would show.
        foreach (string text in (string[])["9" + Defaults[..^2], $"9{Defaults},1"])
        {
            P[0].Send(BattleParamEventID.UI2SyncBattleParamData, text);
            Seconds(0.3f);
            Assert.All(P, player => Assert.Equal(Defaults, Parameters(player)));
        }

        P[0].App.ExpectErrors(ParameterFile);
        // A damaged file must leave the defaults in force and the guest in the room.
        File.WriteAllText(PathOfFile(P[0]), "damaged");
        OpenParameters();
        Assert.Equal((Defaults, 2), (Parameters(P[0]), P[1].Names.Length));
    }

    [Fact]
    public void Each_control_of_the_parameter_panel_changes_the_parameter_of_its_name()
    {
        Open("Arena", players: 1);
        foreach (var (place, parameter) in typeof(BattleParamEntity).GetProperties().Index())
        {
            // Changes pile up from pass to pass, so each is compared with the state just before
            // it: exactly the value at the property's own place may differ.
            string[] before = Parameters(P[0]).Split(',');
            OpenParameters();
            if (parameter.Name.EndsWith("Enable")) Choose($"{parameter.Name}Toggle");
            else Slide(parameter.Name, 1);
            Choose("Background/OK");
            Assert.Equal([place], Parameters(P[0]).Split(',').Index().Where(now => now.Item != before[now.Index]).Select(now => now.Index));
        }
    }

    [Fact]
    public void An_Arena_room_leaves_no_shot_rate_or_heat_behind()
    {
        var rules = GameRules.Match;
        // The rules are fetched once, but their values are read inside the player's application,
        // so the same objects give each player's own numbers.
        int[] Gun(Contestant player) => player.In(int[] () =>
            [rules.ShootingFrequency.Value, rules.OverheatIncrease.Value, rules.OverheatCool1.Value, rules.OverheatCool2.Value]);
        Open("Arena", players: 2);
        Assert.All(P, player => Assert.Equal([6, 130, 3000, 1000], Gun(player)));
        // Guests leave before the host, so that they go by their own request and not because they
        // lost the room.
        foreach (var player in P.AsEnumerable().Reverse()) player.Send(BattleEventID.EventID_UI2EnterLobby);
        Seconds(1);
        Open("Team");
        Assert.All(P, player => Assert.Equal([8, 200, 3000, 1500], Gun(player)));
    }

    [Fact]
    public void Only_a_change_on_the_advanced_panel_writes_a_rule_and_restoring_brings_the_rooms_back()
    {
        Open("Team", players: 2);
        string before = Rules;
        Choose("AdvancedButton");
        Choose("Background/Done");
        Assert.Equal(before, Rules);

        Choose("AdvancedButton");
        Assert.Equal(["1.5\u00a0m/s", "1.5\u00a0s", "2\u00a0s"],
            ((string[])["MaxSpeedNode", "VertigoBuff", "SpeedUpBuff"]).Select(rule => Use.Text($"{rule}/Value")));
        (string Slider, int Steps, string Written)[] changes =
        [
            ("TimeNode", 1, "1003,240000,"), ("MaxSpeedNode", 1, "1006,2000,"), ("OverheatNode", 6, "1008,125,"),
            ("OverheatCoolNode", 3, "1010,1000,"), ("VertigoCD", 4, "1102,4000,"), ("SpeedUpBuff", 1, "1504,2500,"),
        ];
        foreach (var (slider, steps, written) in changes)
        {
            Slide(slider, steps);
            Assert.Contains(written, Rules);
        }
        Use.Find("GunNode/SwitchButton").Get<Toggle>()!.Press();
        P[0].In(() => ViewBattleAdvanced.OnSetMode(2.7f));
        Assert.Matches("^14,1001,2,1002,0,.*1031,1,", Rules);
        // The rules need a moment to travel to the guest, whose own copy is read next.
        Seconds(0.2f);
        Assert.Equal((ZylGunType.WaterGun, 240_000), P[1].In(() => (GameRules.Match.Gun.Value, GameRules.Match.Time.Value)));
        Choose("Background/Restore");
        Assert.Equal(before, Rules);

        Slide("BulletATKNode", 10);
        Slide("MaxHPNode", -3);
        Slide("MaxSpeedNode", 2);
        Assert.Equal("2.5\u00a0m/s", Use.Text("MaxSpeedNode/Value"));
        Choose("Background/Done");
        ToPlay();
        Assert.All(P, player => Assert.Contains("1004,500,1005,200,1006,2500,", player.Told(ZylVyrmekSystemGameConfigList)[^1]));
        FaceOff(P[0], P[1]);
        P.ForEach(player => Fire(player, times: 1));
        Seconds(0.3f);
        // Both hit once: 500 HP less the raised damage of 200 leaves 300.
        Assert.All(P, player => Assert.Equal(300, player.Player!.HP));
    }

    [Fact]
    public void The_capture_choice_and_the_pitch_gauge_work_where_they_are_opened()
    {
        ToCockpit();
        P[0].In(() => Array.ForEach(["SkillAngle", "CaptureChoice"], name => Use.Scene.Open(name, Use.Find("BattlePanel")).Name = name));
        // Record comes last because its stop button stays on the screen, which would spoil the
        // check for the other two. The panel is reopened for each button, as every press closes
        // it.
        foreach (string button in (string[])["Photo", "Close", "Record"])
        {
            Use.Find("CaptureChoice/Panel").Active = true;
            Seconds(0.3f);
            Use.Find($"CaptureChoice/Panel/{button}").Get<Button>()!.Press();
            Seconds(0.4f);
            Assert.Equal((false, button == "Record"), (Shown("CaptureChoice/Panel"), Shown("CaptureChoice/StopRecordButton")));
        }
        Assert.Equal(["True"], P[0].Said(CommonEventID.Event_RobotRecordVideo));

        Assert.Equal(0.3, Use.Find("SkillAngle").Scale.Y, 0.02);
        // The two middle values lie on a line of 0.01 per degree, which reaches 0 at a pitch of 30
        // and 0.5 at -20. The outer ones, 35 and -40, lie beyond those ends and must be held at
        // them.
        Assert.Equal([0, 0.15, 0.4, 0.5], ((float[])[35, 15, -10, -40]).Select(pitch => Math.Round(skill_Angle.HeightAt(pitch), 2)));
    }
}
