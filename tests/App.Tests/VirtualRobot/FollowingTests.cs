/*
 * Checks that the robot tracks a person: choosing one in the picture, following at a distance,
 * steering with the sticks and stopping when the person or the permission is gone. The constructor
 * switches the detection on and then collects the figures that walk in the scene. Choose and Send
 * pass the user's actions to the robot as keys and wait a few frames, and Follow joins the two.
 * Tests then read State, whose status is 1 with nobody chosen, 2 with someone chosen, 3 while
 * following and 0 with the detection off. The bumps field adds up each collision of the robot
 * during a test.
 */
using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.World;
using static Wheelhouse.Bridge.ZylKeys;

namespace App.Tests.Virtual;

public sealed class FollowingTests : VisionTest
{
    /// <summary>
    /// Follow takes an index into this array for a place in the picture, so the figures have to be
    /// listed from left to right as the camera sees them when one is chosen.
    /// </summary>
    readonly FigureModel[] figures;
    int bumps;

    public FollowingTests()
    {
        LookFor(ZylDetectionType.HumanTracking);
        figures = [.. Robot.Body.Scene.Root.GetAll<FigureModel>()];
        Robot.Body.Struck += _ => bumps++;
    }

    (int Status, int Exception, int? Info) State => ((int)Tracking.Status, Tracking.ExceptionCode, Tracking.Rects.SingleOrDefault()?.Info);

    float DistanceTo(FigureModel figure) => Vector3.Distance(figure.Node.WorldPosition, Place);

    /// <summary>0 is the figure on the left.</summary>
    void Choose(int figure)
    {
        var box = People.OrderBy(person => person.X).ElementAt(figure);
        // The chosen point counts Y from the opposite edge to the reported boxes, hence 1 - Y: a
        // box at 0.4 is chosen at 0.6.
        Keys.SetValueForKey(ZylVisionUserTrackingRect, new ZylTrackingRectParamValue { X = box.X, Y = 1 - box.Y });
        Headless.Run(5);
    }

    void Send(ZylKeys action)
    {
        Keys.performAction(action, (long)ZylDetectionType.HumanTracking);
        Headless.Run(5);
    }

    FigureModel Follow(int figure)
    {
        Choose(figure);
        Send(ZylVisionUserConfirm);
        return figures[figure];
    }

    [Fact]
    public void Both_figures_stroll_in_view_of_the_start()
    {
        HashSet<Vector3> places = [];
        for (int i = 0; i < 60; i++)
        {
            Headless.Seconds(0.5f);
            Assert.Equal(2, People.Count(person => person is { X: > 0.05f and < 0.95f, Height: > 0.15f }));
            // A set of exact positions: 60 samples of two figures give at most 120, and a figure
            // that pauses adds its place only once. At least 40 shows that they keep strolling.
            places.UnionWith(figures.Select(figure => figure.Node.WorldPosition));
        }
        Assert.InRange(places.Count, 40, 120);
    }

    [Fact]
    public void A_person_is_chosen_followed_and_let_go()
    {
        Assert.Equal((1, 0, null), State);
        Assert.Equal([1, 1], People.Select(person => person.Info));
        Send(ZylVisionUserConfirm);
        // Confirming with nobody chosen changes nothing, and neither does this point, whose Y is
        // not turned over as Choose does it.
        Keys.SetValueForKey(ZylVisionUserTrackingRect, new ZylTrackingRectParamValue { X = People[0].X, Y = People[0].Y });
        Headless.Run(5);
        Assert.Equal((1, 0, null), State);

        Choose(0);
        // The second choice replaces the first: only figure 1 may wave, and it has to stand still
        // while it waits to be confirmed.
        Choose(1);
        var place = figures[1].Node.WorldPosition;
        Headless.Seconds(5);
        Assert.Equal(((2, 0, 2), false, true, place), (State, figures[0].Waves, figures[1].Waves, figures[1].Node.WorldPosition));
        Assert.Contains(People, person => person.X == Tracking.Rects[0].X && person.Height == Tracking.Rects[0].Height);

        Send(ZylVisionUserConfirm);
        Headless.Seconds(5);
        // While following, only the tracked person is reported, in Tracking, and the list of
        // people is empty.
        Assert.Equal(((3, 0, 3), 0), (State, People.Count));
        var ring = Tracking.Rects[0];
        // Width and height are fractions of a 16:9 picture, so they are scaled by 16 and 9 before
        // their ratio says anything about the true shape.
        Assert.Equal(2 / 3f, ring.Width * 16 / (ring.Height * 9), 0.01f);
        Assert.Equal(0.5f, ring.X, 0.03f);

        Send(ZylVisionUserCancel);
        Headless.Seconds(1);
        Assert.Equal((1, 0, null), State);
        Assert.InRange(Robot.Body.Speed.Length(), 0, 0.02f);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 0)]
    [InlineData(0, 7)]
    [InlineData(1, 11)]
    public void It_follows_for_two_minutes_at_its_distance_and_nobody_runs_into_anything(int figure, float secondsBeforeChoosing)
    {
        Headless.Seconds(secondsBeforeChoosing);
        var person = Follow(figure);
        Headless.Seconds(5);
        float walked = 0;
        List<Collider> touched = [];
        // 600 rounds of 12 frames are 7200 frames, or 120 seconds at 60 a second, which is why i /
        // 5f gives the seconds in the message.
        for (int i = 0; i < 600; i++)
        {
            var before = person.Node.WorldPosition;
            Headless.Run(12);
            walked += Vector3.Distance(before, person.Node.WorldPosition);
            Assert.True(State.Status == 3 && DistanceTo(person) is > 2 and < 3, $"{i / 5f} s: {State}, {DistanceTo(person)} m, at {Place}");
            foreach (var walker in figures)
            {
                touched.Clear();
                // A ball around each walker may touch one collider only, the walker's own, whose
                // node hangs directly below the figure's. Anything else means that it walks into
                // cover, the robot or the other figure.
                Robot.Body.Scene.Physics.Overlap(walker.Node.WorldPosition with { Y = 0.22f }, 0.2f, touched);
                Assert.Equal(walker.Node, Assert.Single(touched).Node.Parent);
            }
        }
        Assert.Equal(0, bumps);
        // In 120 seconds, 60 m is a pace of 0.5 m/s, and at least 55 shows that the person hardly
        // ever stood still.
        Assert.InRange(walked, 55, 60.1f);
    }

    [Theory]
    [InlineData(50, 1, 2)]
    [InlineData(100, 3, 1.5f)]
    [InlineData(-100, 3, 4)]
    public void The_distance_stick_moves_the_distance_between_its_limits(long stick, float seconds, float metres)
    {
        var person = Follow(1);
        Headless.Seconds(8);
        Keys.SetValueForKey(ZylVisionTrackingDistance, stick);
        Headless.Seconds(seconds);
        // Back at 0, the stick must leave the distance where it is. Following usually keeps 2 to 3
        // m, and three seconds of full stick end at 1.5 or at 4, the two limits.
        Keys.SetValueForKey(ZylVisionTrackingDistance, 0);
        Headless.Seconds(3);
        Assert.Equal(metres, DistanceTo(person), 0.3f);
        Assert.Equal((3, 0), (State.Status, bumps));
    }

    [Fact]
    public void The_sideways_stick_circles_the_person_and_stops_short_of_cover()
    {
        var person = Follow(1);
        for (int i = 0; i < 600; i++)
        {
            // Sent in each frame: four seconds to the side and then six with the stick at rest,
            // after which the usual distance must hold again.
            Keys.directSendValue(ZylMainControllerVirtualStick, new StickPacket(0, i < 240 ? -0.5f : 0, 0, 0, true, false).Pack());
            Headless.Run();
            if (i == 45) Assert.InRange(Robot.Body.Speed.Y, -0.9f, -0.5f);
        }
        Assert.Equal((3, 0), (State.Status, bumps));
        Assert.InRange(DistanceTo(person), 2, 3);
    }

    [Fact]
    public void A_person_who_is_unseen_for_two_seconds_is_lost_and_the_robot_stops()
    {
        Follow(0);
        Headless.Seconds(1);
        // Following keeps more than 2 m away, so a range of 1 makes the person invisible without
        // moving anyone. After 1.8 seconds the robot is still following but has no box, and after
        // 3 it has given up with exception 1.
        Robot.Get<Wheelhouse.Virtual.VisionModule>().PersonRange = 1;
        Headless.Seconds(1.8f);
        Assert.Equal((3, 0, null), State);
        Headless.Seconds(1.2f);
        Assert.Equal((1, 1, null), State);
        Assert.InRange(Robot.Body.Speed.Length(), 0, 0.02f);
    }

    [Theory]
    [InlineData("switch")]
    [InlineData("off")]
    [InlineData("link")]
    public void It_stands_when_it_may_not_move_and_the_figures_leave_with_the_detection(string end)
    {
        Follow(0);
        int shots = 0;
        Robot.Body.Shot += _ => shots++;
        // A fire order during following is ignored, so the count of shots has to stay 0.
        Keys.performAction(ZylVyrmekWaterGunWaterGunFireWithTimes, 1);
        Headless.Seconds(1);
        Assert.Equal(0, shots);
        if (end == "off")
        {
            LookFor(ZylDetectionType.Off);
        }
        else if (end == "link")
        {
            Robot.Drop();
        }
        else
        {
            Keys.performAction(ZylVyrmekSystemFunctionEnable,
                new ZylFunctionEnableParamValue { list = [new() { id = ZylQxEnableFunctionType.MovementControl }] });
        }
        Headless.Seconds(1);
        // Only the "link" case was cut off. Its detection must stay off after the link returns,
        // since nothing asks for it again.
        Robot.Restore();
        Headless.Seconds(0.5f);
        Assert.InRange(Robot.Body.Speed.Length(), 0, 0.02f);
        // Forbidding movement stops only the wheels: tracking goes on and the figures stay. The
        // other two ends switch the detection off and hide them.
        Assert.Equal(end == "switch" ? (3, true) : (0, false), (State.Status, figures[0].Node.Active));
    }
}
