using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.World;

namespace Wheelhouse.Battle;

/// <summary>Gets a player its simulated robot: its machine loads the arena and asks, and the host puts a robot on a free start.</summary>
sealed class SimulatedStart(BattlePlayer player)
{
    const string Used = "-used";

    bool mHasRobot;

    /// <summary>Loads the arena on the own player's machine, then asks the host for a robot.</summary>
    public void CreateVirtualScene(string robot)
    {
        var load = player.Scene.Load("NetworkSimulator", add: true, () =>
        {
            VirtualCamera.Instance!.SearchName = robot;
            player.CmdSpawnRobot();
        });
        player.AtEnd(load.Cancel);
    }

    /// <summary>Puts a robot on a free start, on the host's order for all machines.</summary>
    public void SpawnRobot()
    {
        NetObject.Require(ControllerFactory.IsSimulated && !mHasRobot);
        mHasRobot = true;
        player.Run(CreateRobot());
    }

    IEnumerator<Wait> CreateRobot()
    {
        while (!player.Scene.All<Arena>().Any()) yield return Wait.Seconds(0.25f);   // a guest may have loaded it before the host
        string color = player.TeamID == 0 ? "Red" : "Blue";
        var starts = player.Scene.All<Arena>().First().Node["Starts"].Children.ToArray();
        if (Array.Find(starts, start => start.Name.Contains(color) && !start.Name.Contains(Used)) is not { } free)
        {
            Debuger.LogError($"battle----->CreateRobot: no {color} start position is free");
            yield break;
        }
        free.Name += Used;
        player.Room.Spawn<NetworkVirtualRobot>(
            NetworkVirtualRobot.TemplateName, player.Owner, robot => robot.Prepare(player.ID, player.TeamNum, free));
    }
}
