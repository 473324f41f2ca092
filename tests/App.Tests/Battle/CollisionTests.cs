/*
 * Brings two robots into contact and checks that the contact neither throws, lifts nor traps them.
 * A test fills a room, starts play and then sets the robots' places itself. Place puts both on one
 * line along X, StaysFor watches the first robot while time runs, and the local Drive steers both
 * and gathers the extremes that are asserted afterwards.
 */
using System.Numerics;
using Wheelhouse.Battle;
using Wheelhouse.Frame;
using Wheelhouse.Virtual;

namespace App.Tests.Battle;

/// <summary>Robots that meet, each in a world of its own, neither fling nor hold each other.</summary>
public sealed class CollisionTests : BattleTest
{
    void Place(float first, float second)
    {
        P[0].Robot.Body.PlaceAt(new("", first, -4.6f, 0));
        P[1].Robot.Body.PlaceAt(new("", second, -4.6f, 90));
        Seconds(0.5f);
    }

    /// <summary>
    /// The distance is taken from where P[0] stood at the call, not from the frame before, so a
    /// slow creep adds up and fails too.
    /// </summary>
    void StaysFor(float seconds, Action<int> eachFrame)
    {
        var body = P[0].Robot.Body;
        var place = body.Node.WorldPosition;
        for (int frame = 0; frame < seconds * 60; frame++)
        {
            eachFrame(frame);
            Seconds(1 / 60f);
            Assert.InRange(Vector3.Distance(place, body.Node.WorldPosition), 0, 0.05f);
        }
    }

    /// <param name="apart">How far each of them comes.</param>
    /// <param name="offset">How far it is between their middles then.</param>
    [Theory]
    [InlineData(1.2f, 0.05f)]
    [InlineData(1.2f, 0.3f)]
    [InlineData(2.5f, 0.05f)]
    public void Two_that_came_to_one_place_during_a_gap_in_the_line_drive_on_from_there(float apart, float offset)
    {
        ToRoom(2);
        ToPlay();
        Place(apart, -apart);
        P[1].App.Machine.Cut = true;
        Seconds(1.5f);
        // Both are moved while the line is cut, so they stand almost in one place before either
        // side can hear of it.
        Place(0, offset);
        P[1].App.Machine.Cut = false;
        StaysFor(2, _ => { });

        for (int frame = 0; frame < 60; frame++)
        {
            P[1].Control.SendPose(1, 0, 0, 0, true, false);
            Seconds(1 / 60f);
        }
        // P[1] faces 90, towards larger X, so a second of driving must take it at least 0.8 beyond
        // its start at offset.
        Assert.InRange(P[1].Robot.Body.Node.WorldPosition.X, offset + 0.8f, 4);
        StaysFor(1, _ => { });
    }

    /// <param name="aside">How far they aim past each other.</param>
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(0.075, 0.1, 0.05f)]
    [InlineData(0.15, 0.1, 0.12f)]
    public void Two_that_crash_at_full_speed_are_not_flung(double delay, double loss, float aside)
    {
        ToRoom(2);
        SetRoom(speed: 2);
        ToPlay();
        (Testbed.Network.Delay, Testbed.Network.Loss) = ((0.8 * delay, 1.2 * delay), loss);
        P[0].Robot.Body.PlaceAt(new("", -1.5f, -4.6f, 90));
        P[1].Robot.Body.PlaceAt(new("", 1.5f, -4.6f + aside, -90));
        Seconds(0.5f);
        float speed = 0, back = 0, height = 0;
        // Progress is X for P[0] and -X for P[1], so both begin at -1.5 and grow as they near each
        // other.
        float[] furthest = [-1.5f, -1.5f];
        Drive(forward: 1, right: 0, 1.5f);
        // They face opposite ways, so the same order to the right draws them apart unless they
        // cling.
        Drive(forward: 0, right: 0.7f, 0.8f);
        // The lower bound proves that they did reach full speed, without which the other checks
        // would mean little.
        Assert.InRange(speed, 2, 2.6f);
        Assert.InRange(back, 0, 0.5f);
        Assert.InRange(height, 0, 0.1f);
        Assert.True(Vector3.Distance(P[0].Robot.Body.Node.WorldPosition, P[1].Robot.Body.Node.WorldPosition) > 1);   // neither clings

        void Drive(float forward, float right, float seconds)
        {
            for (int frame = 0; frame < seconds * 60; frame++)
            {
                foreach (var (i, player) in P.Index())
                {
                    player.Control.SendPose(forward, right, 0, 0, true, false);
                    var body = player.Robot.Body;
                    float way = body.Node.WorldPosition.X * (i == 0 ? 1 : -1);
                    speed = Math.Max(speed, body.Body.Velocity.Length());
                    height = Math.Max(height, body.Node.WorldPosition.Y);
                    // Falling back counts only while driving forward: progress of -0.3 and then
                    // -0.5 makes back 0.2.
                    if (right != 0) continue;
                    furthest[i] = Math.Max(furthest[i], way);
                    back = Math.Max(back, furthest[i] - way);
                }
                Seconds(1 / 60f);
            }
        }
    }

    [Theory]
    [InlineData(0.05f, 2)]
    [InlineData(0.3f, 2)]
    [InlineData(0.3f, 1)]
    public void A_guest_that_puts_its_robot_into_anothers_again_and_again_moves_nobody(float inside, float outside)
    {
        ToRoom(2);
        ToPlay();
        Place(0, 3);
        byte sequence = 0;
        StaysFor(3, frame =>
        {
            // Frames 0, 3, 6 and 9 send. They are even and odd in turn, so the claimed place jumps
            // in and out with each message.
            if (frame % 3 != 0) return;
            var message = new NetWriter().Put(NetMessage.Floor);
            message.Write(new FloorMessage(FloorMessageKind.State)
            {
                Sequence = sequence += 40,   // ahead of what its own robot says
                PlayerID = P[1].Player!.ID,
                Pose = new() { Position = new(frame % 2 == 0 ? inside : outside, 0, -4.6f), Velocity = new(-8, 0, 0) },
            }.Write(new byte[IFloor.LongestMessage]));
            P[1].In(() => P[1].Forge(0, message));
        });
    }
}
