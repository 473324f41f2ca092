/*
 * Sends the same stick values through RealController and UnRealController and checks that the
 * robots they steer end at the same place. What reaches the device library is unpacked in
 * Library.Answer and steers a robot in a second scene, while the other controller connects to the
 * VirtualRobot in the test's own scene. Both scenes advance in the same loop, so the two paths can
 * be compared.
 */
using System.Globalization;
using System.Numerics;
using App.Tests.Bridge;
using Engine;
using Engine.Fonts;
using Wheelhouse.Bridge;
using Wheelhouse.Control;

namespace App.Tests.Control;

public sealed class TwoDoorsTests : BridgeTest
{
    [Fact]
    public void The_same_sticks_lead_to_the_same_place_whichever_controller_is_used()
    {
        // One robot behind the device library, in a scene of its own, and one beside the controllers
        var far = new Scene(new() { Fonts = new FontFolder(static _ => { }), Report = Errors.Add });
        far.Root.AddChild("Arena").Add<Arena>();
        var robot = far.Root.AddChild("VirtualRobot").Add<SimulatedRobot>();
        Library.Answer = (e, payload, _) =>
        {
            if (ZylKeyHelper.GetKeyByKeyValue(e.SubType) != ZylKeys.ZylMainControllerVirtualStick) return;
            var stick = StickWord.Unpack(ulong.Parse(payload, CultureInfo.InvariantCulture));
            robot.Steer(stick.LeftVertical, stick.LeftHorizontal, stick.RightVertical, stick.RightHorizontal);
        };
        Root.Add<ZylDeviceBridge>();
        Root.Add<ZylCommandController>();
        var (real, unreal) = (Root.Add<RealController>(), Root.Add<UnRealController>());
        Root.AddChild("Arena").Add<Arena>();
        Root.AddChild("VirtualRobot").Add<VirtualRobot>();
        robot.Node.LocalPosition = Root["VirtualRobot"].LocalPosition = new(-1.6f, 0, -2);
        unreal.CreateConnect("VirtualRobot", "none");

        // Sticks are sent for i from 0 to 119, as 120 / 60 is no longer below 2; the last 60
        // passes send nothing and let both robots run on.
        for (int i = 0; i < 180; i++)
        {
            float time = i / 60f;
            foreach (var control in (IControl[])[real, unreal])
                if (time < 2) control.SendPose(MathF.Cos(2 * time), 0.7f * MathF.Sin(3 * time), 0.1f, 0.35f * MathF.Sin(time), true, true);
            Headless.Run();
            far.Step();
        }
        var (one, other) = (robot.Node.WorldPosition, Root["VirtualRobot"].WorldPosition);
        Assert.True(Vector3.Distance(one, other) < 0.01f, $"{one} {other}");
        // Two robots that never moved would also agree, so the way from the common start is
        // checked too.
        Assert.True(Vector3.Distance(one, new(-1.6f, 0, -2)) > 0.5f, $"{one}");
        far.Close();
    }
}
