using Wheelhouse.Battle;
using Wheelhouse.Virtual;
using Wheelhouse.World;

namespace App.Tests.Battle;

/// <summary>Whole applications whose robots meet on the room's floor; nothing is pushed.</summary>
public sealed class RealShotTests : BattleTest
{
    static int Score(Contestant player) => ((BattlePlayerArena)player.Player!).Score;

    void Hit(int shooter, int target, int times)
    {
        P[shooter].Robot.Body.PlaceAt(new("", -0.5f, -4.8f, 90));
        P[target].Robot.Body.PlaceAt(new("", 1, -4.8f, -90));
        P[3 - shooter - target].Robot.Body.PlaceAt(new("", 0, 4.8f, 0));
        Seconds(0.5f);
        for (int i = 0; i < times; i++)
        {
            P[shooter].Control.SendFire(1);
            P[shooter].Control.SendFire(0);
            Seconds(0.3f);
        }
        Seconds(1);
    }

    [Fact]
    public void Shots_score_on_a_bad_line_a_heart_revives_and_a_leaver_takes_its_robot_along()
    {
        (Testbed.Network.Delay, Testbed.Network.Loss) = ((0.03, 0.07), 0.05);
        ToRoom(3);
        ToPlay();
        Assert.All(P, player => Assert.Equal(2, player.Robot.Get<FloorModule>().Others.Count()));
        Hit(1, 2, times: 1);
        Hit(2, 0, times: 3);
        Hit(0, 1, times: 13);
        Assert.Equal([220, -40, 30], P.Select(Score));

        Seconds(3);
        Assert.Equal(0, P[1].Player!.HP);
        P[1].Robot.Body.PlaceAt(new("", ArenaPlan.Revivers[0].X, ArenaPlan.Revivers[0].Z - 1.2f, 0));
        Until(() => P[1].Player!.HP == 1200, seconds: 2);

        P[2].Leave();
        Seconds(1);
        Assert.Equal([1, 1, 0], P.Select(player => player.Robot.Get<FloorModule>().Others.Count()));
    }
}
