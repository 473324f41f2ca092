/*
 * Fills the arena with five simulated robots for one page. After the match is entered and the
 * user's robot placed, Circle runs as a scene task beside the page's own wait: it introduces the
 * robots to the floor, then sends their states and shots at a fixed rate. State computes each pose
 * from the robot's number and the step count alone, so nothing is stored between steps.
 */
using System.Numerics;
using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Virtual;
using Wheelhouse.World;

namespace Wheelhouse.Workbench;

/// <summary>A match in which five other robots circle in view and shoot. Only the user's robot is told of them.</summary>
sealed class FullArenaPage : IPageList
{
    /// <summary>
    /// The shot of a robot falls on the step whose remainder by StatesPerShot equals its id, so
    /// Others must stay below StatesPerShot; an id of 10 would never match.
    /// </summary>
    const int Others = 5, StatesPerSecond = 20, StatesPerShot = 10;

    /// <summary>The radius of the circle that each robot drives, in metres.</summary>
    const float Radius = 0.2f;

    public IEnumerable<Page> Pages =>
    [
        new("ArenaOfSix", use =>
        {
            BattleModePages.ToPlay(use, "Arena");
            Steps.Robot.Body.PlaceAt(new("", -3, -4.8f, 90));
            use.Scene.Tasks.Run(Circle(Outside.Current.Floor!));
            use.Seconds(1.5f);
        }),
    ];

    static IEnumerator<Wait> Circle(IFloor floor)
    {
        byte[] buffer = new byte[IFloor.LongestMessage];
        for (int id = 1; id <= Others; id++) floor.Introduce(id, id, skillPause: 0);
        // Runs without an end and gives control back at each yield. At 20 states a second and one
        // shot in 10 states, each robot shoots every half second, and the ids spread the shots:
        // robot 1 at steps 1, 11, 21, robot 2 at 2, 12, 22.
        for (int state = 0; ; state++)
        {
            for (int id = 1; id <= Others; id++)
            {
                floor.Hear(id, State(id, state).Write(buffer));
                if (state % StatesPerShot == id) floor.Hear(id, new FloorMessage(FloorMessageKind.Shot).Write(buffer));
            }
            yield return Wait.Seconds(1f / StatesPerSecond);
        }
    }

    static FloorMessage State(int id, int state)
    {
        // The angle grows by one radian a second and starts at id radians, so the robots are out
        // of step: robot 1 at step 20 stands at 2 radians. The cast keeps the division from
        // dropping the fraction.
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, id + (float)state / StatesPerSecond);
        var spoke = Vector3.Transform(new Vector3(Radius, 0, 0), turn);
        // The centres are 0.7 apart, from x = -1.3 for robot 1 to 1.5 for robot 5, and alternate
        // between two rows. With a radius of 0.2 the circles don't touch. The velocity below is
        // the cross product of the axis and the spoke, which is exact only for one radian a
        // second.
        var middle = new Vector3(-2 + 0.7f * id, 0, id % 2 == 0 ? -4.3f : -5.2f);
        return new(FloorMessageKind.State)
        {
            Sequence = (byte)state,
            PlayerID = id,
            Light = LightTint.Players[id],
            Pose = new RobotPose { Position = middle + spoke, Rotation = turn, Velocity = Vector3.Cross(Vector3.UnitY, spoke) },
        };
    }
}
