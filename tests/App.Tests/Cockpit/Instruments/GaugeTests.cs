/*
 * Drives the heat gauge and the health bar of a headless cockpit and reads the result back from
 * their nodes. A test either pushes a report as the robot would, or presses keys and sends events
 * as the user would, then lets frames run, since the widgets change only as time passes. What the
 * app tells the robot is read through Told, and Forget comes before a step whose own messages are
 * to be judged. The rows of each table run in order on the same cockpit, so a row can depend on
 * the state that the one before left.
 */
using Engine;
using Wheelhouse.Cockpit;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;
using static Wheelhouse.Cockpit.FireOverHeat.State;
using static Wheelhouse.Frame.CommonEventID;

namespace App.Tests.Cockpit;

/// <summary>Heat and health.</summary>
public sealed class GaugeTests : CockpitTest
{
    const string Reset = nameof(ZylVyrmekSystemResetBarrelOverheat), CoolDown = nameof(ZylVyrmekSystemBarrelCoolDown);

    FireOverHeat Heat => Headless.Find("HeatGauge").Get<FireOverHeat>()!;
    HealthBar Bar => Headless.Find("Health/HPLine").Get<HealthBar>()!;
    Color Danger => Scene.Templates.Theme.Color("danger");

    /// <summary>
    /// Only the first word of each matching line is kept, in the order told, so a comparison checks
    /// which commands went out and in what order, but not their arguments.
    /// </summary>
    string[] Asked() => [.. Told(Reset, CoolDown).Select(line => line.Split(' ')[0])];

    [Fact]
    public void The_gauge_shows_each_reported_heat_and_only_the_very_limit_is_too_hot()
    {
        var ring = Heat.Node.Get<Arc>("temperature/Image");
        // The ring shows heat / 2000, capped at 1: 500 gives 0.25 and 2100 gives 1. Only exactly
        // 2000 locks, as 2100 stays Shooting. The lock then outlasts the fall to 400, which is red
        // although 0.2 is a low share, and ends at 0.
        foreach (var (heat, state, part, red) in ((int, FireOverHeat.State, float, bool)[])
        [
            (500, Shooting, 0.25f, false), (1600, Shooting, 0.8f, true), (2100, Shooting, 1, true), (2000, OverHeat, 1, true),
            (400, OverHeat, 0.2f, true), (0, Standy, 0, false),
        ])
        {
            Push(ZylVyrmekSystemGunCoolDown, $"{heat}");
            Headless.Seconds(0.3f);
            // Pressing the button during the lock must ask the robot for nothing, which the empty
            // list expected below proves.
            if (state == OverHeat) Headless.Click("ButtonOverheatCoolDown");
            Assert.Equal((state, part, red), (Heat.Current, ring.Value, ring.Color == Danger));
            Assert.Equal((heat > 0, heat > 0), (Heat.Node.Get<CanvasGroup>()!.Alpha > 0, Heat.Node["ButtonOverheatCoolDown"].Shown));
            Assert.Equal(heat == 0 ? [Reset] : [], Asked());
        }
    }

    [Fact]
    public void Firing_heats_the_robot_until_it_locks_and_key_or_gamepad_cool_it_once_before_that()
    {
        List<string> heard = [];
        Scene.PlaySound = heard.Add;
        int shots = 0;
        Robot.Body.Shot += _ => shots++;
        // With 200 for each shot, ten shots make 2000, the heat that locks.
        GameRules.Alone.OverheatIncrease.Value = 200;
        Fire(2.5f);
        Assert.Equal((OverHeat, 10), (Heat.Current, shots));
        Headless.Seconds(2);
        Assert.Equal(Standy, Heat.Current);
        // Intersect keeps the order of the first sequence, so this checks that the lock sounded
        // before the cooling, whatever order the second list has.
        Assert.Equal(["heat_lock", "cooled"], heard.Intersect(["cooled", "heat_lock"]));

        foreach (var press in (Action[])[() => Headless.Tap(Key.R), () => EventMachine.SendEvent(Event_GamePadC1, true)])
        {
            Fire(0.8f);
            Forget();
            // False goes first, so that the true which the gamepad's press sends is a change.
            EventMachine.SendEvent(Event_GamePadC1, false);
            // The cooling asked for next is only meant for a gauge that isn't locked yet.
            Assert.Equal(Shooting, Heat.Current);
            press();
            // The second press comes while the first is still cooling and must add no second
            // CoolDown; Reset follows once the heat is gone.
            press();
            Headless.Seconds(0.7f);
            Assert.Equal([CoolDown, Reset], Asked());
            Assert.Single(Said(nameof(Event_RobotOverheatCoolDown)));
        }

        void Fire(float seconds)
        {
            Scene.Input.Press(Key.MouseLeft);
            Headless.Seconds(seconds);
            Scene.Input.Release(Key.MouseLeft);
        }
    }

    [Fact]
    public void Health_warns_from_a_third_down_but_not_when_it_is_gone()
    {
        var line = Scene.Open("InfoLine", Headless.Find(Page));
        // The limit is a third of the most: 400 of 1200 warns and 401 doesn't; of 800 it lies
        // between 266 and 267. Fractions are cut off first, so 400.9 counts as 400 and warns. Zero
        // never warns.
        foreach (var (most, health, whole, low) in ((int, string, int, bool)[])
        [
            (1200, "401", 401, false), (1200, "400.9", 400, true), (800, "267", 267, false), (800, "266", 266, true), (800, "0", 0, false),
        ])
        {
            Push(ZylVyrmekSystemCurrentHP, health);
            Push(ZylVyrmekSystemTotalHP, $"{most}");
            Assert.Equal(($"HP {whole}", $"{whole} / {most}"), (Headless.Text("Health/Num"), line.Get<Text>("HPLine/Num").Value));
            // The share comes from the whole number shown, 400 / 1200 and not 400.9 / 1200; the
            // cast keeps the division from being one of integers.
            Assert.Equal(((float)whole / most, low, low), (Bar.Value, Bar.Color == Danger, Headless.Find("Health/Mask").Active));
        }
    }

    [Fact]
    public void The_robot_counts_hits_only_while_health_shows_and_hears_that_again_when_it_returns()
    {
        // The two locks count separately: the bar stays away until both are let go. The steps
        // build on each other, and the last hides the panel with no lock held.
        RobotLock control = new(), health = new(Event_RobotLockHP);
        foreach (var (step, shown) in ((Action, bool)[])
        [
            (() => control.Held = health.Held = true, false), (() => control.Held = false, false), (() => health.Held = false, true),
            (() => Headless.Find($"{Page}/HPPanel").Active = false, false),
        ])
        {
            step();
            Assert.Equal(shown, Bar.Running);
            Forget();
            // A connection makes the app tell the robot its functions again, so the message must
            // carry the present state of the bar.
            EventMachine.SendEvent(Event_RobotIsConnect, true);
            string wanted = $"\"id\":2,\"enable\":{(shown ? "true" : "false")}";
            Assert.Contains(Told(nameof(ZylVyrmekSystemFunctionEnable)), word => word.Contains(wanted));

            string before = Headless.Text("Health/Num");
            Robot.Body.Feel(new() { Plate = 2 });
            Headless.Run(2);
            // A hit may change the number only while the bar runs.
            Assert.Equal(shown, Headless.Text("Health/Num") != before);
        }
    }
}
