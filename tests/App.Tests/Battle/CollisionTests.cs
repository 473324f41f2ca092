using System.Numerics;
using Wheelhouse.Battle;
using Wheelhouse.Frame;
using Wheelhouse.Virtual;

namespace App.Tests.Battle;

/// <summary>A robot stays where it is when another one turns up in it.</summary>
public sealed class CollisionTests : BattleTest
{
    void Place(float first, float second)
    {
        P[0].Robot.Body.PlaceAt(new("", first, -4.6f, 0));
        P[1].Robot.Body.PlaceAt(new("", second, -4.6f, 90));
        Seconds(0.5f);
    }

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
        Place(0, offset);
        P[1].App.Machine.Cut = false;
        StaysFor(2, _ => { });

        for (int frame = 0; frame < 60; frame++)
        {
            P[1].Control.SendPose(1, 0, 0, 0, true, false);
            Seconds(1 / 60f);
        }
        Assert.InRange(P[1].Robot.Body.Node.WorldPosition.X, offset + 0.8f, 4);
        StaysFor(1, _ => { });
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
