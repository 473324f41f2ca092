/*
 * Checks how the robot follows a person: choosing, confirming and letting go, the boxes drawn in
 * the picture, and the locks that following takes and gives back. Some tests let the robot see the
 * figures of the scene and act through keys, buttons or touches. Others call Report, which hands
 * made-up vision results to the listener of RealController, so that status, exception and position
 * are exact. The state is read from the ViewVisionFollow inside the panel and the drawn boxes
 * through Looks.
 */
using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Cockpit;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Play;
using Wheelhouse.World;
using static Wheelhouse.Bridge.ZylKeys;
using static Wheelhouse.Play.ViewVisionFollow;

namespace App.Tests.Play;

public sealed class FollowTests : PlayTest
{
    const string Panel = "FollowPanel/FollowPanel";

    /// <summary>
    /// Only usable while the panel is open, since the component is looked up anew at each call;
    /// IsOpen asks the node around it and works in both cases.
    /// </summary>
    State Current => Headless.Find(Panel).Get<ViewVisionFollow>()!.Current;

    bool IsOpen => Headless.Find("FollowPanel").Children.Count > 0;

    /// <summary>The looks of the boxes that can be seen.</summary>
    string[] Looks => [.. Headless.Find("Vision").GetAll<AimMark>(hidden: false).Select(mark => mark.Node.Name).Order()];

    static void Report(ZylKeys key, int status, int exception, params ZylVisionRect[] people) =>
        RealController.Instance!.Listener.Send(key, people.ToList(), (ZylVisionRunningStatus)status, exception);

    /// <summary>
    /// All people have the same size and height in the picture, so how much two of them overlap
    /// depends on x alone.
    /// </summary>
    static ZylVisionRect Person(float x, int look = 1) => new() { X = x, Y = 0.25f, Width = 0.25f, Height = 0.5f, Info = look };

    [Theory]
    [InlineData("mouse")]
    [InlineData("enter")]
    [InlineData("gamepad")]
    [InlineData("gamepad", PadButton.Start)]
    [InlineData("finger")]
    public void Somebody_is_chosen_followed_and_let_go_with_every_device(string device, PadButton back = PadButton.B)
    {
        Scene.Input.GamepadFound(0, "Gamepad");
        if (device == "finger") Use(default, default, "LeftJoystick");   // the first touch moves the buttons to the thumb
        Use(Key.F, PadButton.Up, "ButtonAutoFollow");
        Assert.Equal(["HeadAndShoulderStandy", "HeadAndShoulderStandy"], Looks);
        Assert.False(Shown("PauseButton") || Shown("HPPanel/HPPanel/Health") || Shown("FirePanel"));

        Choose("HeadAndShoulderStandy");
        // The first choice only proposes a person: the state is LockTarget and the confirmation
        // shows. Choosing the same one again starts the following.
        Assert.Equal((State.LockTarget, false, true), (Current, Shown("AutoFollowPanel"), Shown("Confirming")));
        Assert.Equal(["Follow_1", "HeadAndShoulderStandy"], Looks);
        Choose("Follow_1");
        Assert.Equal((State.FollowTarget, "Follow_2"), (Current, Assert.Single(Looks)));
        // Choosing the person who is being followed lets go and returns to the search, with the
        // panel still open.
        Choose("Follow_2");
        Assert.Equal(State.Search, Current);

        // Escape and Start can also open the pause, so the next line makes sure that closing the
        // panel used them up.
        Use(Key.Escape, back, $"{Panel}/Close");
        Assert.False(IsOpen || Shown("PausePanel"));
        Assert.Equal((Vector4.One, true), (K7_Joystick.Instance!.JoystickSize, Shown("HPPanel/HPPanel/Health")));
        Assert.Equal((true, true), Try());

        void Choose(string look)
        {
            var box = Headless.Find("Vision").GetAll<VisionRect>(hidden: false).First(box => box.Node[look].Active).Node;
            // The boxes share the name Rect, so the wanted one is renamed for a moment to give the
            // finger a path that fits it alone. The old name is put back afterwards.
            box.Name = "Person";
            Use(device == "mouse" ? Key.MouseLeft : Key.Return, PadButton.A, "Vision/Person");
            box.Name = "Rect";
        }

        void Use(Key key, PadButton button, string path)
        {
            if (device == "finger")
            {
                Headless.Press(path);
                Headless.Release();
            }
            else if (device == "gamepad")
            {
                Tap(button);
            }
            else
            {
                Headless.Tap(key);
            }
            Headless.Seconds(0.5f);
        }
    }

    [Fact]
    public void The_robot_follows_by_itself_and_the_forward_key_brings_it_closer()
    {
        Tap(Key.F, Key.Return);
        // Choosing halves all four parts of JoystickSize; once the robot follows, only the first
        // part is left at 0.5.
        Assert.Equal(new Vector4(0.5f), K7_Joystick.Instance!.JoystickSize);
        Assert.Empty(Told("ZylVisionTrackingDistance"));
        Tap(Key.Return);
        Assert.Equal(new Vector4(0.5f, 0, 0, 0), K7_Joystick.Instance.JoystickSize);
        Headless.Seconds(30);
        Assert.Equal(State.FollowTarget, Current);
        Assert.InRange(Distance(), 2, 3);

        Scene.Input.Press(Key.W);
        Headless.Seconds(0.5f);
        Forget();
        // The key stays down, and thirty frames must bring ten commands, one for three frames.
        // Forget has dropped what was sent before.
        Headless.Run(30);
        Assert.Equal(Enumerable.Repeat("""ZylVisionTrackingDistance {"value":50}""", 10), Told("ZylVisionTrackingDistance"));
        Headless.Seconds(4);
        Assert.InRange(Distance(), 1.2f, 1.9f);

        // The figure on the left is the one nearer the middle at the start
        float Distance() => Vector3.Distance(Robot.Body.Scene.All<FigureModel>().First().Node.WorldPosition, Robot.Body.Node.WorldPosition);
    }

    [Fact]
    public void Each_new_status_is_announced_once_and_a_failure_leads_through_the_search()
    {
        Tap(Key.F);
        Forget();
        // Six reports lead to five announcements. The first status 1 is silent because the search
        // is already on, and after the failure 1 has to be announced before 2 can come again.
        foreach (var (status, exception) in ((int, int)[])[(1, 0), (2, 0), (3, 0), (3, 7), (0, 0), (2, 5)])
            Report(ZylVisionTrackingRunningStatus, status, exception);
        const string Change = "Event_RobotAutoFollowStateChange", Failure = "Event_RobotPickUpTrackingTargetFaile";
        Assert.Equal([$"{Change} 2", $"{Change} 3", Failure, $"{Change} 1", $"{Change} 2"], Said(Change, Failure));
    }

    /// <summary>
    /// The boxes are 0.25 wide. From 0.5 to 0.625 they are shifted by 0.125 and share half, so the
    /// second is left out; at 0.63 they share 0.12, which is less than half, and both are drawn.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 0.625f, false)]   // shares exactly half
    [InlineData(0.5f, 0.63f, true)]
    [InlineData(0.5f, 0.75f, true)]   // touches
    [InlineData(null, 0.125f, true)]   // at the edge of the picture, with nobody tracked
    public void Somebody_who_covers_half_of_the_tracked_box_is_not_drawn_twice(float? tracked, float other, bool drawn)
    {
        Tap(Key.F);
        List<ZylVisionRect> list = [];
        EventMachine.Register(CommonEventID.Event_UIView_Drawrect, (List<ZylVisionRect> rects) => list = rects);
        Report(ZylVisionTrackingRunningStatus, 1, 0, tracked is { } x ? [Person(x, look: 2)] : []);
        Report(ZylVisionHumanDetectionRunningStatus, 1, 0, Person(other));
        // With nobody tracked the list still begins with a box at X = 0. A person at 0.125 would
        // cover half of it if it counted, yet has to be drawn.
        Assert.Equal(drawn ? [tracked ?? 0, other] : [tracked ?? 0], list.Select(rect => rect.X));
    }

    [Fact]
    public void Following_gives_back_its_own_locks_and_no_others()
    {
        // The safety switch is set in the pause before following begins, and the health rule is
        // off while the panel opens and closes. Afterwards the switch must still hold the gun,
        // while the health display comes back with its rule.
        Tap(Key.Escape);
        Click("ManualSafetyButton");
        Tap(Key.Escape);
        GameRules.Alone.BloodCalcEnable.Value = false;
        Tap(Key.F, Key.Escape);
        GameRules.Alone.BloodCalcEnable.Value = true;
        Assert.Equal((false, true), (Shown("FirePanel"), Shown("HPPanel/HPPanel/Health")));
        Assert.Equal((true, false), Try());
    }

    [Fact]
    public void A_lost_link_stops_the_robot_and_closes_the_panel_until_it_is_opened_again()
    {
        Tap(Key.F, Key.Return, Key.Return);
        Headless.Seconds(5);
        Robot.Drop();
        Headless.Seconds(2);
        // The speed is rounded to one decimal, so a remaining drift below 0.05 counts as standing
        // still.
        Assert.Equal((false, 0), (IsOpen, MathF.Round(Robot.Body.Speed.Length(), 1)));
        Assert.Empty(Looks);
        Robot.Restore();
        Headless.Seconds(2);
        Tap(Key.F);
        Assert.Equal(State.Search, Current);

        // Going back to the menu must also remove the VisionFollow components from the scene.
        EventMachine.SendEvent(CommonEventID.Event_Logic_EnterMenu);
        Headless.Seconds(3);
        Assert.Empty(Scene.All<VisionFollow>());
    }
}
