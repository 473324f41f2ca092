using System.Numerics;
using Engine;
using Wheelhouse.Battle;
using Wheelhouse.Frame;
using Wheelhouse.World;

namespace Wheelhouse.Workbench;

/// <summary>A player with a gamepad who knows where everybody is: it hunts the nearest opponent, or a reviver when it is down.</summary>
sealed class BattleBot : BattleUser
{
    /// <summary>Degrees within which it counts as aiming, and metres that it keeps from an opponent.</summary>
    const float OnTarget = 3, Distance = 2;

    readonly Scene scene = Application.Current.Scene;
    readonly Virtual.VirtualDevice robot = Steps.Robot;
    float sidestep;

    /// <summary>For an application that has just been started.</summary>
    public BattleBot(MemoryMachine machine)
    {
        Outside.Current.Rooms = Machine = machine;
        EventMachine.Register(BattleEventID.EventID_RobotAttackSuccess, () => Hits++);
        scene.Input.GamepadFound(0, "Gamepad");
    }

    public MemoryMachine Machine { get; }
    public Scene Scene => scene;
    public bool IsKilled => scene.Root.Destroyed;

    /// <summary>How many hits it has heard of, anybody's.</summary>
    public int Hits { get; private set; }

    Vector3 Place => robot.Body.Node.WorldPosition;

    /// <summary>Ends the program without a word to the others.</summary>
    public void Kill()
    {
        Machine.Cut = true;
        if (!IsKilled) scene.Close();
    }

    /// <summary>Sets the gamepad for the next frames.</summary>
    public void Play(IEnumerable<BattleBot> opponents)
    {
        bool plays = Plays, isDown = robot.Body.Health <= 0 || Player is { HP: <= 0 };
        var goals = isDown ? Revivers : opponents.Where(other => other != this).Select(static other => other.Place);
        var way = goals.DefaultIfEmpty().MinBy(goal => Vector3.Distance(goal, Place)) - Place;
        float off = MathF.IEEERemainder(float.RadiansToDegrees(MathF.Atan2(way.X, way.Z)) - robot.Body.Attitude.Yaw, 360);
        if (scene.Chance.Next(20) == 0) sidestep = scene.Chance.Next(-1, 2) * 0.6f;   // which also gets it round cover

        Hold(PadAxis.RightX, Math.Abs(off) < OnTarget ? 0 : Math.Sign(off) * Math.Min(0.8f, 0.2f + Math.Abs(off) / 100));
        Hold(PadAxis.LeftY, isDown || way.Length() > Distance ? 0.8f : 0);
        Hold(PadAxis.LeftX, sidestep);
        Hold(PadAxis.RightTrigger, Math.Abs(off) < 2 * OnTarget ? 1 : 0);

        void Hold(PadAxis axis, float value) => scene.Input.Gamepad(0, axis, plays ? value : 0);
    }

    static IEnumerable<Vector3> Revivers => BoardLayouts.Of(Bridge.MarkerLayout.Arena)
        .Where(static board => board.Id == MarkerIds.Heart).Select(static board => new Vector3(board.X, 0, board.Z));
}
