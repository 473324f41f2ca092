using System.Numerics;
using Engine;
using Wheelhouse.Battle;
using Wheelhouse.Frame;
using Wheelhouse.World;
using static Wheelhouse.Battle.BattleEventID;

namespace Wheelhouse.Workbench;

/// <summary>
/// A player with a gamepad who knows where everything is. It races, takes strongholds or hunts the nearest opponent,
/// limps to a reviver when it is down, and now and then fetches a random skill and sends it.
/// </summary>
sealed class BattleBot : BattleUser
{
    readonly Scene scene = Application.Current.Scene;
    readonly BattleDriver driver;

    /// <summary>The strongholds that are played for, by their markers, and their progress.</summary>
    readonly Dictionary<int, float> strongholds = [];
    float sidestep;
    bool wantsSkill, hasSkill;

    /// <summary>Plays in the application that has just been started.</summary>
    public BattleBot(MemoryMachine machine)
    {
        Outside.Current.Rooms = Machine = machine;
        driver = new(scene, Steps.Robot);
        wantsSkill = scene.Random.Next(2) == 0;
        EventMachine.Register(EventID_RobotAttackSuccess, () => Hits++);
        EventMachine.Register(EventID_GetRandomSkillUI, () => (wantsSkill, hasSkill) = (false, true));
        EventMachine.Register(EventID_SendRandomSkillUI, () => (hasSkill, Skills) = (false, Skills + 1));
        EventMachine.Register(BattleArenaEventID.EventID_RobotRevive, () => Revivals++);
        EventMachine.Register(BattleTeamEventID.EventID_RobotRevive, () => Revivals++);
        EventMachine.Register(BattleTeamEventID.EventID_InitStrongholdStatus, (object?[] enabled) =>
        {
            foreach (var (marker, flag) in Strongholds.Markers.Zip(enabled))
                if (flag is 1) strongholds[marker] = 0;
        });
        EventMachine.Register(BattleTeamEventID.EventID_HoldStrongholdResult, (object?[] args) =>
        {
            if (args is [_, _, _, int marker, float progress, 1]) strongholds[marker] = progress;
        });
    }

    public string Name { get; init; } = "";

    public MemoryMachine Machine { get; }

    public Scene Scene => scene;

    /// <summary>Where its robot stands, and where that looks.</summary>
    public (Vector2 Place, float Yaw) Pose => (driver.Place, Robot.Body.Attitude.Yaw);

    public bool IsKilled => scene.Root.Destroyed;

    /// <summary>How many hits it has heard of, anybody's.</summary>
    public int Hits { get; private set; }

    /// <summary>How many skills it has sent, and how often it was revived.</summary>
    public int Skills { get; private set; }
    public int Revivals { get; private set; }

    /// <summary>Ends the program without a word to the others.</summary>
    public void Kill()
    {
        Machine.Cut = true;
        if (!IsKilled) scene.Close();
    }

    /// <summary>Sets the gamepad for the next frames.</summary>
    public void Play(IEnumerable<BattleBot> playing)
    {
        if (!Plays || Player is not { } player)
        {
            driver.Rest();
            return;
        }
        if (scene.Random.Next(20) == 0) sidestep = scene.Random.Next(-1, 2) * 0.6f;   // which also gets it round cover and other robots
        wantsSkill |= !hasSkill && scene.Random.Next(1200) == 0;
        driver.SendSkill(down: hasSkill && scene.Random.Next(40) == 0);

        if (Goals(player).ToArray() is [_, ..] goals)
        {
            driver.DriveTo(goals.MinBy(goal => DistanceTo(new(goal.X, goal.Z))), sidestep / 2);
        }
        else
        {
            driver.Attack(playing.Where(other => other.Player!.TeamID != player.TeamID).Select(static other => other.driver.Place)
                .DefaultIfEmpty().MinBy(DistanceTo), sidestep);
        }
    }

    float DistanceTo(Vector2 place) => Vector2.Distance(place, driver.Place);

    /// <summary>The boards of which it wants the nearest; none while it hunts.</summary>
    IEnumerable<BoardSpot> Goals(BattlePlayer player) => player switch
    {
        { HP: <= 0 } => ArenaPlan.Revivers,
        _ when wantsSkill => ArenaPlan.RandomSkills,
        BattlePlayerRace racer => [ArenaPlan.Course[racer.Progress.Expected - 1]],
        BattlePlayerTeam when player.ID % 2 == 1 => ArenaPlan.Markers.Where(board =>
            strongholds.TryGetValue(board.Id, out float progress) && !Strongholds.IsHeldBy(player.TeamID, progress)),
        _ => [],
    };
}
