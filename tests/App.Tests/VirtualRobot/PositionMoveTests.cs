/*
 * Sends position commands to the virtual robot and compares its place, heading and reported task
 * status with what was asked. The constructor listens for status reports before the robot links,
 * then puts it at x -2.5, z -5.3, heading 90. Move sends one command, Pass lets frames run, and
 * then the tests read reports and Place.
 */
using System.Numerics;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using static Wheelhouse.Bridge.ZylKeys;

namespace App.Tests.Virtual;

public sealed class PositionMoveTests : RobotTest
{
    readonly List<ZylTaskStatus> reports = [];

    public PositionMoveTests()
    {
        Keys.StartListeningOnKey(ZylVyrmekSystemTaskStatus, this, result => reports.Add(((ZylTaskStatusParamValue)result.Value!).status));
        Headless.Seconds(1);
        Robot.Body.PlaceAt(new("", -2.5f, -5.3f, 90));
        Headless.Seconds(0.2f);
    }

    Vector2 Place => new(Robot.Body.Node.WorldPosition.X, Robot.Body.Node.WorldPosition.Z);

    void Move(float forward, float right, float turn) => Keys.performAction(ZylMainControllerChassisPosition,
        new ZylChassisPositionParamValue { taskId = 1, positionX = forward, positionY = right, positionYaw = turn });

    /// <summary>The cockpit goes on sending its centred sticks meanwhile.</summary>
    void Pass(float seconds)
    {
        for (int i = 0; i < seconds * 60; i++)
        {
            Keys.directSendValue(ZylMainControllerVirtualStick, default(StickPacket).Pack());
            Headless.Run();
        }
    }

    /// <summary>
    /// Distances follow the heading at the start: at 90 degrees forward is +x and right is -z, so
    /// -0.5 and -0.6 lead from (-2.5, -5.3) to (-3, -4.7). Headings wrap: 90 + 300 = 390 is
    /// expected as 30.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 0, -1.5f, -5.3f, 90)]
    [InlineData(-0.5f, -0.6f, 0, -3, -4.7f, 90)]
    [InlineData(0, 0, -90, -2.5f, -5.3f, 0)]
    [InlineData(1, -0.3f, 300, -1.5f, -5, 30)]
    public void It_moves_and_turns_from_where_it_stands_and_stays_there(
        float forward, float right, float turn, float x, float z, float heading)
    {
        Move(forward, right, turn);
        Pass(6);
        // A status may be reported repeatedly; Distinct keeps the first of each in order, so a
        // Fail at any time would show here.
        Assert.Equal([ZylTaskStatus.Runing, ZylTaskStatus.Success], reports.Distinct());
        Assert.InRange(Vector2.Distance(Place, new(x, z)), 0, 0.01f);
        Assert.Equal(heading, Robot.Body.Attitude.Yaw - Robot.Body.Attitude.YawOpposite, 0.5f);
    }

    [Fact]
    public void Small_moves_add_up_from_where_the_robot_was_put_last()
    {
        foreach (float x in (float[])[-2.5f, -1.5f])
        {
            Robot.Body.PlaceAt(new("", x, -5.3f, 90));
            Pass(0.2f);
            for (int i = 0; i < 20; i++)
            {
                Move(0.02f, 0, 0);
                Pass(1);
            }
            // Twenty moves of 0.02 make 0.4, and 0.005 is the error allowed for all of them
            // together. The second round, from -1.5, must not build on a target left from the
            // first, which ends near -2.1.
            Assert.InRange(Vector2.Distance(Place, new(x + 0.4f, -5.3f)), 0, 0.005f);
        }
    }

    [Theory]
    [InlineData("wall")]
    [InlineData("cancel")]
    [InlineData("link")]
    public void A_move_that_is_stopped_fails_and_the_robot_stands(string by)
    {
        // Three back from -2.5 would end at -5.5 and three forward at 0.5, so the range checked at
        // the end, -4 to -0.4, shows that the target was not reached.
        Move(by == "wall" ? -3 : 3, 0, 0);
        Pass(4);
        Assert.Equal([ZylTaskStatus.Runing], reports.Distinct());
        if (by == "cancel") Keys.performAction(ZylMainControllerChassisPosition, new ZylChassisPositionParamValue { isCancel = 1 });
        if (by == "link")
        {
            Robot.Drop();
            Robot.Restore();
        }
        Pass(1.5f);
        Assert.Equal(ZylTaskStatus.Fail, reports[^1]);
        Assert.InRange(Robot.Body.Speed.Length(), 0, 0.02f);
        Assert.InRange(Place.X, -4, -0.4f);
    }
}
