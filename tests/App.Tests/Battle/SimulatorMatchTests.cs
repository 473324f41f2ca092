/*
 * Plays a match in which the host's flag replaces the real robots with simulated ones that exist
 * once in each player's room. Robot(on, of) picks one of these copies, and the test compares them
 * across the delayed network: paint, position, aim, health and jamming have to agree. The flag
 * must be set before the room is created. At the end it follows how leaving gives the guest its
 * real controller back and clears its arena, while the host keeps a simulated one.
 */
using System.Numerics;
using Wheelhouse.Battle;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.World;
using static Wheelhouse.Battle.BattleEventID;

namespace App.Tests.Battle;

/// <summary>Matches with simulated robots.</summary>
public class SimulatorMatchTests : BattleTest
{
    /// <summary>
    /// The first number is the player whose room is searched, the second the owner of the robot, so
    /// Robot(0, 1) is P1's robot as P0 sees it. Single fails if a copy is missing or doubled.
    /// </summary>
    Wheelhouse.Control.VirtualRobot Robot(int on, int of) =>
        P[on].Manager.Room.All<NetworkVirtualRobot>().Single(robot => robot.Robot.RoleID == of).Robot;

    [Fact]
    public void The_hosts_flag_gives_all_a_simulated_robot_whose_hits_count_once()
    {
        Testbed.Network.Delay = (0.03, 0.07);
        ToLobby(2);
        P[0].In(() => GlobeValue.IsSimulator = true);
        P[0].Create();
        Join(P[1], P[0]);
        Assert.Equal([true, false], P.Select(player => player.App.Scene.FindByTag("VirtualRobot")?.Name == "Robot"));
        Seconds(0.5f);

        // A start that is called off leaves the guest its own robot
        P.ForEach(player => player.Ready());
        Seconds(1);
        P[1].Ready(false);
        Seconds(0.5f);
        Assert.IsType<RealController>(P[1].Control);

        ToPlay();
        for (int on = 0; on < 2; on++)
            Assert.Equal((RobotPaint.Red, RobotPaint.Blue), (Robot(on, 0).Machine.Model.Paint, Robot(on, 1).Machine.Model.Paint));

        // P1 drives, but the way is measured on the host's copy, so the movement has to cross the
        // network to count.
        var start = Robot(0, 1).Node.WorldPosition;
        P[1].App.Scene.Input.Press(Engine.Key.W);
        P[1].App.Scene.Input.Press(Engine.Key.Right);
        Seconds(0.6f);
        P[1].App.Scene.Input.Release(Engine.Key.W);
        P[1].App.Scene.Input.Release(Engine.Key.Right);
        // Lets the robot come to rest and the delayed updates arrive; while it moved, the two
        // copies could not agree to 0.02.
        Seconds(1.5f);
        Assert.InRange(Vector3.Distance(start, Robot(0, 1).Node.WorldPosition), 0.3, 1.5);
        Assert.InRange(Vector3.Distance(Robot(1, 1).Node.WorldPosition, Robot(0, 1).Node.WorldPosition), 0, 0.02);
        Assert.InRange(Vector3.Dot(Robot(1, 1).Machine.Muzzle.Forward, Robot(0, 1).Machine.Muzzle.Forward), 0.999, 1.001);

        // Each robot is placed in its owner's room, and the second that follows carries the
        // positions to the other. They end up face to face, 2.4 apart.
        Robot(0, 0).Machine.PlaceAt(new("", 0, -5, 90));
        Robot(1, 1).Machine.PlaceAt(new("", 2.4f, -5, -90));
        Seconds(1);
        for (int shots = 1; shots <= 2; shots++)
        {
            P[0].In(() => P[0].Control.SendWaterGunFire(1));
            Seconds(1);
            // Each hit takes 50, so both judges have to show 750 and then 700. A hit counted once
            // per copy would take 100.
            Assert.All(P, player => Assert.Equal(800 - 50 * shots, player.Manager.Judge!.GetPlayer<BattlePlayer>(1)!.HP));
            Assert.Equal(shots - 1, P[0].Said(EventID_RobotAttackSuccess).Length);   // health comes first, so credit is one late
        }
        Seconds(1.5f);
        Assert.All(P, player => Assert.Empty(player.Manager.Room.All<NetworkVirtualBullet>()));

        P[0].In(() => Robot(0, 0).SendInfraredRay((int)SkillType.BulletInvalid, (int)ZylAbilitiesSendDevice.MidInfrared));
        Seconds(0.5f);
        // The beam is sent from P0's robot, and both copies of P1's robot have to be jammed, not
        // just the one in the room where it was fired.
        Assert.True(Robot(1, 1).Machine.Jammed && Robot(0, 1).Machine.Jammed);

        P[1].Leave();
        Seconds(0.5f);
        Assert.IsType<RealController>(P[1].Control);
        Assert.Empty(P[1].App.Scene.All<Arena>());
        Assert.Single(P[0].Manager.Room.All<NetworkVirtualRobot>());
        P[0].Leave();
        Assert.IsType<UnRealController>(P[0].Control);
    }
}
