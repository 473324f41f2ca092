using System.Numerics;
using Engine;
using Wheelhouse.World;

namespace Wheelhouse.Workbench;

/// <summary>Drives a virtual robot through the arena with a gamepad. Each call sets the gamepad for the next frames.</summary>
public sealed class BattleDriver
{
    /// <summary>Degrees within which it counts as aiming.</summary>
    const float OnTarget = 3;

    readonly InputState input;
    readonly Virtual.VirtualDevice robot;

    public BattleDriver(Scene scene, Virtual.VirtualDevice robot)
    {
        (input, this.robot) = (scene.Input, robot);
        input.GamepadFound(0, "Gamepad");
    }

    /// <summary>Where the robot stands on the floor: its x and z.</summary>
    public Vector2 Place => new(robot.Body.Node.WorldPosition.X, robot.Body.Node.WorldPosition.Z);

    /// <summary>Puts the robot where it reads a board, or further back on that line.</summary>
    public void PlaceBefore(BoardSpot board, float back = 0)
    {
        var way = new Vector2(board.X, board.Z) - ArenaRoutes.Viewpoint(board);
        var place = ArenaRoutes.Viewpoint(board) - back * Vector2.Normalize(way);
        robot.Body.PlaceAt(new("", place.X, place.Y, Heading(way)));
    }

    /// <summary>Looks at a board while it rolls to where that can be read.</summary>
    /// <param name="board">One of the arena or of the course.</param>
    /// <param name="sidestep">From -1 to 1, to get past other robots.</param>
    public void DriveTo(BoardSpot board, float sidestep = 0)
    {
        const float FullSpeedFrom = 0.35f;
        var way = ArenaRoutes.Next(Place, board) - Place;
        var (right, ahead) = MathF.SinCos(float.DegreesToRadians(Off(way)));
        float push = Math.Min(0.8f, way.Length() / FullSpeedFrom);
        Set(new(right * push + sidestep, ahead * push), Off(new Vector2(board.X, board.Z) - Place), fires: false);
    }

    /// <summary>Rolls straight up to a place, and fires while it aims at it.</summary>
    public void Attack(Vector2 target, float sidestep)
    {
        const float Distance = 2;
        float off = Off(target - Place);
        Set(new(sidestep, Vector2.Distance(target, Place) > Distance ? 0.8f : 0), off, fires: Math.Abs(off) < 2 * OnTarget);
    }

    public void Rest()
    {
        Set(default, 0, fires: false);
        SendSkill(down: false);
    }

    /// <summary>Holds or releases the button that sends the random skill.</summary>
    public void SendSkill(bool down) => input.Gamepad(0, PadButton.RightShoulder, down);

    static float Heading(Vector2 way) => float.RadiansToDegrees(MathF.Atan2(way.X, way.Y));

    /// <summary>Degrees to the right of where the head looks.</summary>
    float Off(Vector2 way) => MathF.IEEERemainder(Heading(way) - robot.Body.Attitude.Yaw, 360);

    void Set(Vector2 stick, float off, bool fires)
    {
        input.Gamepad(0, PadAxis.RightX, Math.Abs(off) < OnTarget ? 0 : Math.Sign(off) * Math.Min(0.8f, 0.2f + Math.Abs(off) / 100));
        input.Gamepad(0, PadAxis.LeftX, Math.Clamp(stick.X, -1, 1));
        input.Gamepad(0, PadAxis.LeftY, stick.Y);
        input.Gamepad(0, PadAxis.RightTrigger, fires ? 1 : 0);
    }
}
