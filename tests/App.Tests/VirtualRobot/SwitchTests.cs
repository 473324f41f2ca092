/*
 * Tests how the virtual robot answers to sticks, trigger, zoom and claw under different settings.
 * The constructor waits a second so that the robot is linked; each test then sets keys, lets
 * frames pass and reads the body or the values of keys. Hold sends the stick packet and the
 * trigger anew before each frame, 60 times a second.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using static Wheelhouse.Bridge.ZylKeys;

namespace App.Tests.Virtual;

public sealed class SwitchTests : RobotTest
{
    public SwitchTests() => Headless.Seconds(1);

    void Hold(StickPacket sticks, float seconds)
    {
        for (int i = 0; i < seconds * 60; i++)
        {
            Keys.directSendValue(ZylMainControllerVirtualStick, sticks.Pack());
            Keys.directSendValue(ZylVyrmekWaterGunWaterGunFire, 1);
            Headless.Run();
        }
    }

    /// <summary>
    /// The listed function is switched off: MovementControl stops the driving, GunControl the
    /// shots, Blooded neither. The last two rows differ only in the page: ShootForbidden stops the
    /// shots on SinglePlayer but not on Lab.
    /// </summary>
    [Theory]
    [InlineData(ZylQxEnableFunctionType.MovementControl, ZylSystemSafeMode.ShootNoRestriction, ZylAppPage.SinglePlayer, false, true)]
    [InlineData(ZylQxEnableFunctionType.GunControl, ZylSystemSafeMode.ShootNoRestriction, ZylAppPage.Lab, true, false)]
    [InlineData(ZylQxEnableFunctionType.Blooded, ZylSystemSafeMode.ShootForbidden, ZylAppPage.SinglePlayer, true, false)]
    [InlineData(ZylQxEnableFunctionType.Blooded, ZylSystemSafeMode.ShootForbidden, ZylAppPage.Lab, true, true)]
    public void It_drives_and_fires_only_where_that_is_allowed(
        ZylQxEnableFunctionType off, ZylSystemSafeMode mode, ZylAppPage page, bool drives, bool fires)
    {
        Keys.performAction(ZylVyrmekSystemFunctionEnable, new ZylFunctionEnableParamValue { list = [new() { id = off }] });
        Keys.SetValueForKey(ZylVyrmekSystemSafeMode, (long)mode);
        Keys.performAction(ZylVyrmekSystemAppStatus, new ZylAppStatusParamValue { currentPage = page });
        bool fired = false;
        Robot.Body.Shot += _ => fired = true;
        Keys.performAction(ZylVyrmekWaterGunWaterGunFireWithTimes, 2);
        Hold(new(1, 0, 0, 0, true, false), 0.5f);
        Assert.Equal((drives, fires), (Robot.Body.Speed.X > 0.3f, fired));
    }

    /// <summary>
    /// The turn shrinks in inverse proportion to the zoom: half a second at 0.4 gives 58 degrees at
    /// 100, and 58 * 100 / 400 = 14.5 at 400.
    /// </summary>
    [Theory]
    [InlineData(100, 58)]
    [InlineData(200, 29)]
    [InlineData(400, 14.5f)]
    public void The_gimbal_obeys_the_sticks_more_slowly_with_zoom(long zoom, float degrees)
    {
        Keys.SetValueForKey(ZylCameraDigitalZoomFactor, zoom);
        float before = Robot.Body.Attitude.Yaw;
        Hold(new(0, 0, 0, 0.4f, false, true), 0.5f);
        Assert.Equal(degrees, Robot.Body.Attitude.Yaw - before, 0.5f);
    }

    [Fact]
    public void Only_a_robot_that_is_configured_with_the_claw_has_one_and_it_tells_its_limits()
    {
        var openAndLift = new ZylClawControlParamValue { OpenAndClose = 1684, UpAndDown = 1684 };
        Keys.performAction(ZylVyrmekClawCtrl, openAndLift, Hear);
        Assert.Equal(["ZylVyrmekClawCtrl 3"], Listen());

        // The setting has to be in the folder before the robot starts anew on it. StartRobot also
        // replaces Keys, and the second after it gives the new robot time to link.
        Files.Replace(PathOf("configuration.json"), """{"VirtualClaw":true}""");
        StartRobot();
        Headless.Seconds(1);
        Assert.True(Value<ZylBoolParamValue>(ZylVyrmekClawConnection).value);
        Assert.Contains((int)ZylRobotDeviceType.Claw, Value<ZylListParamValue>(ZylVyrmekSystemWorkingDevices).list);
        Assert.True(Value<ZylClawStatusParamValue>(ZylVyrmekClawStatus) is { isCloseBlocked: true, isMoveDownReachMaxLimit: true });
        Keys.performAction(ZylVyrmekClawCtrl, openAndLift);
        Headless.Seconds(0.5f);
        // 1684 opens and lifts, while 1024 holds. The claw opens for half a second and stays half
        // open, so neither of its ends is reported; the lift runs on for 1.5 seconds in all and
        // reaches its top.
        Keys.performAction(ZylVyrmekClawCtrl, new ZylClawControlParamValue { OpenAndClose = 1024, UpAndDown = 1684 });
        Headless.Seconds(1);
        Assert.True(Value<ZylClawStatusParamValue>(ZylVyrmekClawStatus) is
        { isCloseBlocked: false, isOpenBlocked: false, isMoveUpReachMaxLimit: true, isMoveDownReachMaxLimit: false });
        Assert.Equal(0.5f, Robot.Body.Model.ClawOpen, 0.05f);

        // The cast fails the test if the key holds another type of value.
        T Value<T>(ZylKeys key) where T : ZylParamValue => (T)Keys.GetAvailableValueForKey(key).Value!;
    }
}
