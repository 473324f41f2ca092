/*
 * Checks what robots on one floor see of each other and do to each other: copies, hits, auto-aim
 * and the messages between them. Every application keeps a copy of each other robot in Others, and
 * the tests compare such a copy with the robot in its own application. FloorTest carries the
 * messages across as frames run, so a change on one side shows on the other only after some time.
 * Some tests skip the sender and pass raw bytes to Floor.Hear, to try claims and orders that a
 * robot wouldn't send.
 */
using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.World;
using static Wheelhouse.Bridge.ZylAppPage;

namespace App.Tests.Virtual;

public sealed class SharedFloorTests : FloorTest
{
    static Color Light(SimulatedRobot robot) => robot.Model.Lights.All[0].Color;

    [Theory]
    [InlineData(MultiPlayerPlayingArena, 0, "StartRed2", 5, "StartBlue14")]
    [InlineData(MultiPlayerPlayingRace, 0, "StartBlue3", 5, "StartBlue8")]
    [InlineData(MultiPlayerPlayingTeam, 7, "StartRed8", 8, "StartBlue1")]
    public void Each_sees_the_other_on_its_start_in_its_paint_and_light(
        ZylAppPage page, int red, string redStart, int blue, string blueStart)
    {
        Begin(2, page, red, blue);
        foreach (var (i, robot) in R.Index()) robot.Control.SendRobotColor(GlobeValue.CommonRobotColors[i]);
        Seconds(0.5f);
        foreach (var (i, (start, paint)) in new[] { (redStart, RobotPaint.Red), (blueStart, RobotPaint.Blue) }.Index())
        {
            // With two robots, 1 - i is the other one, so this is the copy of robot i as its
            // opponent sees it.
            var (copy, spot) = (Assert.Single(R[1 - i].Others), ArenaPlan.Find(start));
            Assert.True(Vector3.Distance(copy.Node.WorldPosition, new(spot.X, 0, spot.Z)) < 0.03f);
            Assert.Equal(paint, copy.Model.Paint);
            // In a team match the light follows the team and the colour that was sent doesn't
            // show; on the other pages each player keeps a tint.
            Assert.Equal(page == MultiPlayerPlayingTeam ? Color.From(paint.TeamColor) : LightTint.Players[i], Light(copy));
        }

        // The two copies go by different ways: robot 1 leaves the match itself, while robot 0 is
        // told that its peer has gone. Afterwards each scene must hold only its own robot.
        R[1].Control.SendCurrState(MultiPlayerRoomTeam, ZylAppScene.Normal);
        R[0].Floor.Gone(FirstPeer + 1);
        Seconds(0.5f);
        Assert.All(R, robot => Assert.Single(robot.Body.Scene.All<SimulatedRobot>()));
        Assert.Equal((RobotPaint.Neutral, LightTint.Players[1]), (R[1].Body.Model.Paint, Light(R[1].Body)));
    }

    [Fact]
    public void A_copy_keeps_up_and_ramming_tips_nobody_over()
    {
        Duel();
        float lag = 0, upright = 1;
        // At 1.5 m/s, 4 s would take the robot 6 m, twice the gap between the two, so it is sure
        // to ram the other.
        Seconds(4, () =>
        {
            R[0].Control.SendPose(1, 0, 0, 0, true, false);
            lag = Math.Max(lag, Vector3.Distance(R[0].Place, R[1].Others[0].Node.WorldPosition));
            // The Y of the up vector is the cosine of the tilt, so the limit of 0.9 allows about
            // 26 degrees.
            upright = Math.Min(upright, R.Min(robot => robot.Body.Node.Up.Y));
        });
        Assert.InRange(lag, 0, 0.2f);
        Assert.InRange(upright, 0.9f, 1);
        Assert.InRange(R[1].Place.X - R[0].Place.X, 0.25f, 1.5f);
        Assert.All(R, robot => Assert.Equal("", robot.Reports()));   // bumps cost nothing
    }

    [Fact]
    public void A_copy_keeps_up_with_a_robot_that_rules_and_skills_make_fast()
    {
        Duel();
        SetRules((1006, 5000));
        R[0].Stand(-2.5f, -4.8f, 90);
        R[1].Stand(2.8f, -4.8f, -90);
        // Lets the copy catch up with the jump to the new place, which would otherwise count as
        // lag.
        Seconds(0.5f);
        float lag = 0;
        Seconds(1.1f, () =>
        {
            R[0].Control.SendPose(1, 0, 0, 0, true, false);
            lag = Math.Max(lag, Vector3.Distance(R[0].Place, R[1].Others[0].Node.WorldPosition));
        });
        // From -2.5 this means at least 2.5 m in 1.1 s, so the robot really was fast; the upper
        // limit keeps it short of the other one at 2.8.
        Assert.InRange(R[0].Place.X, 0, 2.3f);
        Assert.InRange(lag, 0, 0.2f);
    }

    [Fact]
    public void Telling_and_hearing_where_robots_are_allocates_nothing()
    {
        Begin(1);
        byte[] state = [0, 0, 2, 0, 1, 2, 3, 255, .. new RobotPose { Position = new(2, 0, 0) }.Write(new byte[RobotPose.Size])];
        var (floor, scene) = (R[0].Floor, R[0].App.Scene);
        // Replaces the callback from Begin, which copies each message into a new array and would
        // spoil the measurement.
        floor.Enter(0, static (_, _) => { });
        floor.Introduce(7, 2, skillPause: 0);
        long least = long.MaxValue;
        // The smallest of 20 rounds counts, so that one-time costs such as first calls and growing
        // buffers don't fail the test: a single round without allocation is enough.
        for (int round = 0; round < 20; round++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            // Raises the sequence number, since a message that repeats the last one could be
            // passed over as overtaken.
            state[1]++;
            floor.Hear(7, state);
            for (int frame = 0; frame < 3; frame++) scene.Step();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        Assert.Equal(0, least);
    }

    [Fact]
    public void Any_part_counts_as_its_nearest_plate_and_only_the_robot_that_was_hit_pays()
    {
        Begin(3);
        R[0].Stand(-1.5f, -4.8f, 90);
        int health = 1200, shown = 0;
        // Robot 2 only watches; this counts the shots that its copy of robot 0 fires.
        R[2].Others[0].Shot += _ => shown++;
        // Bow, stern, left side, the fork between hull and wheelhouse, the wheelhouse, the camera on the roof; and above it
        (float Turn, float Height, int? Plate)[] shots =
            [(-90, 0.07f, 2), (90, 0.10f, 1), (0, 0.11f, 3), (0, 0.145f, 5), (180, 0.22f, 6), (0, 0.29f, 5), (0, 0.40f, null)];
        foreach (var (turn, height, plate) in shots)
        {
            // Robot 0 always shoots along +X, so the turn decides which side it meets: at -90 the
            // bow faces it.
            R[1].Stand(1.5f, -4.8f, turn);
            AimAtTheOther(height);
            Shoot(R[0]);
            // Health goes down only in the branch with a plate, so the shot above the robot leaves
            // the running total alone.
            Assert.Equal(plate is null ? "" : $"hit {plate} 100 0 Bullet, health {health -= 100}", R[1].Reports());
        }
        Assert.Equal(("", "", shots.Length), (R[0].Reports(), R[2].Reports(), shown));
        // Six of the seven shots hit: 1200 - 600 leaves half, and the bystander's copy shows it as
        // a fraction.
        Assert.Equal(0.5f, R[2].Others[1].Health, 0.001f);

        R[0].Stand(2.35f, -0.5f, 0);
        R[1].Stand(2.35f, 2.2f, 180);
        AimAtTheOther();
        Shoot(R[0]);
        Assert.Equal("", R[1].Reports());   // behind cover
    }

    [Fact]
    public void Auto_aim_boxes_the_robots_in_view_and_turns_to_the_one_nearest_the_middle()
    {
        Begin(3);
        // Seen from here, robot 1 lies at 90 degrees and robot 2 at 45. That is 15 and 30 away
        // from the view at 75, so robot 1 must be chosen.
        R[0].Stand(-1.5f, -4.5f, 75);
        R[1].Stand(1.5f, -4.5f, 0);
        R[2].Stand(-0.5f, -3.5f, 0);
        Seconds(0.5f);
        R[0].Control.SendDetectionEnable(ZylDetectionType.Aimbot);
        Seconds(0.25f);
        // Info is 5 for the box that it turns to and 4 for another robot in view.
        Assert.Equal([4, 5], R[0].Seen.Select(box => box.Info));
        Assert.Equal(75 + 30 * 0.25f, R[0].Body.Attitude.Yaw, 1f);
        // At 30 degrees a second the 15 are done after half a second, so by now the chosen box
        // must sit in the middle of the picture, at 0.5 in both directions.
        Seconds(1);
        var chosen = R[0].Seen.Single(box => box.Info == 5);
        Assert.True(Vector2.Distance(new(chosen.X, chosen.Y), new(0.5f)) < 0.01f);
        Shoot(R[0]);
        Assert.EndsWith("health 1100", R[1].Reports());
    }

    [Fact]
    public void Auto_aim_leaves_alone_what_the_camera_sees_but_no_shot_can_reach()
    {
        Duel();
        var bar = R[0].Body.Scene.Root.AddChild("Bar");
        // The bar is 0.24 m high and stands across the line of fire, low enough for the camera to
        // look over it.
        bar.LocalPosition = new(-1.1f, 0.12f, -4.8f);
        bar.Add<BoxCollider>().Size = new(0.1f, 0.24f, 2);
        R[0].Body.SetGimbal(0, 10);
        R[0].Control.SendDetectionEnable(ZylDetectionType.Aimbot);
        Seconds(0.5f);
        // The gimbal starts 10 degrees off the target, at a yaw of 100, and must stay there while
        // the box is marked 4. Without the bar, 10 degrees take a third of a second, so 0.5 s are
        // enough.
        Assert.Equal((4, 100), (Assert.Single(R[0].Seen).Info, (int)MathF.Round(R[0].Body.Attitude.Yaw)));
        bar.DestroyNow();
        Seconds(0.5f);
        Assert.Equal((5, 90), (Assert.Single(R[0].Seen).Info, (int)MathF.Round(R[0].Body.Attitude.Yaw)));
    }

    [Fact]
    public void Another_robot_hits_no_faster_than_it_can_shoot_however_many_hits_it_claims()
    {
        Duel();
        // The health is far more than all these hits can cost, so a knock-out can't cut the count
        // short.
        SetRules((1004, 100_000), (1007, 6));
        byte[] hit = [2, 1, 1, FirstPeer, 0, 0, 0], beam = [3, 0x4D, 0x04, FirstPeer, 0, 0, 0];

        // Held back by the network, the shots of a second come at once; then it goes on in time. All count, one after the other
        for (int i = 0; i < 6; i++) R[0].Floor.Hear(FirstPeer + 1, hit);
        for (int i = 0; i < 12; i++)
        {
            Seconds(1 / 6f);
            R[0].Floor.Hear(FirstPeer + 1, hit);
        }
        // By now 18 hits have been claimed in 2 s, but at 6 a second only 12 to 14 may have been
        // paid. The rest wait their turn, and a second later all 18 are off the health.
        Assert.InRange(Hits(R[0].Reports()), 12, 14);
        Seconds(1);
        Assert.EndsWith($"health {100_000 - 18 * 100}", R[0].Reports());

        // Claims a hit on every frame, 180 in all, of which 3 s at 6 a second let through about
        // 18.
        Seconds(3, () => R[0].Floor.Hear(FirstPeer + 1, hit));
        Assert.InRange(Hits(R[0].Reports()), 17, 25);
        Seconds(3, () => R[0].Floor.Hear(FirstPeer + 1, beam));
        Assert.InRange(R[0].Reports().Split("beamed").Length - 1, 6, 9);   // it cools down for half a second

        // Splitting gives one piece more than there are matches, hence the minus one.
        static int Hits(string reports) => reports.Split("hit ").Length - 1;
    }

    [Fact]
    public void Bad_and_overtaken_messages_change_nothing()
    {
        Duel();
        var floor = R[0].Floor;
        // Peer 7 is known by its id, 2, but has sent no state yet, so it has no robot on the
        // floor.
        floor.Introduce(7, 2, skillPause: 0);
        byte[] State(byte sequence, byte id, float x) =>
            [0, sequence, id, 0, 1, 2, 3, 255, .. new RobotPose { Position = new(x, 0, 3) }.Write(new byte[RobotPose.Size])];
        byte[][] bad =
        [
            [], [9], State(1, id: 16, 0), State(1, id: 0, 0), State(1, 2, x: 30), State(1, 2, 0)[..^1], [.. State(1, 2, 0), 0],
            State(1, id: 3, 0),   // not the id that it was given
            [1, 2], [2, 1, 0, FirstPeer, 0, 0, 0], [2, 1, 7, FirstPeer, 0, 0, 0], [2, 2, 1, FirstPeer, 0, 0, 0], [2, 1, 1, FirstPeer],
            [3, 0x50, 0x04, FirstPeer, 0, 0, 0],   // a skill that has no beam
            [2, 1, 1, FirstPeer + 1, 0, 0, 0],   // a hit on somebody else
        ];
        // Both senders try every message: one whose robot is in play and one that has none.
        foreach (byte[] bytes in bad)
        {
            floor.Hear(FirstPeer + 1, bytes);
            floor.Hear(7, bytes);
        }
        floor.Hear(7, [2, 1, 1, FirstPeer, 0, 0, 0]);   // a hit by a robot that isn't there
        Seconds(0.1f);
        Assert.Equal(("", 1), (R[0].Reports(), R[0].Others.Length));
        // Two senders make two lines, although each of them sent many bad messages.
        Assert.Equal(2, R[0].App.Log.Count(line => line.Contains("bad messages")));

        // The sequence is a byte that wraps: 1 comes three steps after 254 and is taken, while 255
        // then lies two steps back and is dropped, so the copy stays at 3.
        foreach (var (sequence, x, shownX) in new (byte, float, float)[] { (254, -3, -3), (1, 3, 3), (255, 0, 3) })
        {
            R[0].Floor.Hear(7, State(sequence, 2, x));
            Assert.Equal(shownX, R[0].Others[1].Node.WorldPosition.X, 0.01f);
        }

        // Whatever passes the checks must leave a world that goes on
        var random = new Random(1);
        Seconds(3, () =>
        {
            byte[] bytes = State((byte)random.Next(256), 2, 0);
            // Leaves the start of the message as State wrote it and fills the rest with noise, so
            // that messages aren't all turned away by the first checks.
            random.NextBytes(bytes.AsSpan(14));
            (bytes[9], bytes[13]) = (0xFA, 0xF0);   // right where the robot stands
            R[0].Floor.Hear(7, bytes);
        });
        Assert.True(ArenaPlan.Contains(R[0].Place));
    }
}
