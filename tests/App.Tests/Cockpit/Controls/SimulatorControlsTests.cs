using Engine;
using Wheelhouse;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace App.Tests.Cockpit;

public class SimulatorControlsTests : CockpitTest
{
    [Fact]
    public void The_simulated_robot_goes_the_same_ways_and_is_heard_too()
    {
        EventMachine.SendEvent(CommonEventID.Event_Logic_EnterMenu);
        Headless.Seconds(3);
        GlobeValue.IsSimulator = true;
        Enter();
        var robot = UnRealController.Instance!.GetVirtualRobot()!.Machine;
        float heading = robot.Attitude.Yaw;
        List<string> played = [];
        Scene.PlaySound = played.Add;

        Headless.Tap(Key.MouseLeft);
        Scene.Input.Turn(new(50, 50));
        Scene.Input.Press(Key.W);
        Headless.Seconds(0.8f);
        Assert.Equal(4, MathF.IEEERemainder(robot.Attitude.Yaw - heading, 360), 0.5);
        Assert.Equal(3.2, robot.Attitude.Pitch, 0.5);
        Assert.Equal(0.5, Application.Current.Part<Sounds>().Motors.Speed, 0.06);
        Assert.Single(played, sound => sound is "shot" or "infrared");
    }
}
