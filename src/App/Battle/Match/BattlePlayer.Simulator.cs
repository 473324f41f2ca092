/*
 * Gives a player its simulated robot in two steps. CreateVirtualScene loads the scene and, when
 * that is done, sends CmdSpawnRobot; SpawnRobot then starts CreateRobot, which waits for the arena
 * and spawns at a free start of the team's colour.
 */
using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.World;

namespace Wheelhouse.Battle;

/// <summary>How a player gets its simulated robot.</summary>
public abstract partial class BattlePlayer
{
    const string Used = "-used";

    bool mHasRobot;

    void CreateVirtualScene(string robot)
    {
        var load = Scene.Load("NetworkSimulator", add: true, () =>
        {
            VirtualCamera.Instance!.SearchName = robot;
            CmdSpawnRobot();
        });
        // A player that ends during loading cancels it, so no robot is requested for it.
        AtEnd(load.Cancel);
    }

    void SpawnRobot()
    {
        // A second request for the same player fails here.
        Require(GlobeValue.IsSimulator && !mHasRobot);
        mHasRobot = true;
        Run(CreateRobot());
    }

    IEnumerator<Wait> CreateRobot()
    {
        while (!Scene.All<Arena>().Any()) yield return Wait.Seconds(0.25f);   // a guest may have loaded it before the host
        string color = TeamID == 0 ? "Red" : "Blue";
        var starts = Scene.All<Arena>().First().Node["Starts"].Children.ToArray();
        if (Array.Find(starts, start => start.Name.Contains(color) && !start.Name.Contains(Used)) is not { } free)
        {
            Debuger.LogError($"battle----->CreateRobot: no {color} start position is free");
            yield break;
        }
        // The name is the only record that a start is taken: "Red1" becomes "Red1-used" and later
        // searches skip it. No yield may come between search and mark, or two players could get
        // the same start.
        free.Name += Used;
        Room.Spawn<NetworkVirtualRobot>(NetworkVirtualRobot.TemplateName, Owner, robot => robot.Prepare(ID, TeamNum, free));
    }
}
