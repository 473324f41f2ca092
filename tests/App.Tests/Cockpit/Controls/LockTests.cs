/*
 * Checks that RobotLock objects stop control while held, both in the messages to the robot and in
 * nodes that carry a ControlLock. Locks of one kind add up, so a function comes back only when its
 * last holder lets go, while the gun has a kind of its own.
 */
using Wheelhouse.Bridge;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;
using static Wheelhouse.Bridge.ZylQxEnableFunctionType;

namespace App.Tests.Cockpit;

public class LockTests : ControlsTest
{
    readonly RobotLock first = new(), second = new();

    [Fact]
    public void Locks_end_the_words_and_switch_the_robots_functions_off_until_the_last_one_is_gone()
    {
        var gun = new RobotLock(CommonEventID.Event_RobotLockGun);
        Charge(ControllerType.CT_BluetoothJoystick);
        Forget();
        gun.Held = true;
        // The gun's lock ends the fire at once and leaves driving alone: the words that follow
        // still carry gimbal mode and stick, only without fire.
        Assert.Equal([$"{ZylVyrmekWaterGunWaterGunFire} 0", Switch(GunControl, false)], Told());
        Assert.Equal([ZylGimbalControlMode, ZylMainControllerVirtualStick], Words().Select(word => word.Key));

        first.Held = second.Held = true;
        // The second lock still holds, so movement stays off and no words go out.
        first.Held = false;
        Assert.Contains(Switch(MovementControl, false), Told());
        Assert.Empty(Words());

        second.Held = false;
        Assert.Contains(Switch(MovementControl, true), Told());
        gun.Held = false;
        Assert.Equal([Switch(GunControl, true)], Told());
        Assert.Equal(Asked(forward: 100, fire: true), Frame());
    }

    [Fact]
    public void What_hides_for_locks_neither_shows_during_one_nor_returns_when_somebody_else_hid_it()
    {
        var node = Scene.Root.AddChild("Piece");
        node.Add<ControlLock>();
        first.Held = true;
        // Showing the node under a lock has no effect yet, but the wish is kept and fulfilled at
        // the release.
        node.Active = true;
        Assert.False(node.Active);
        first.Held = false;
        Assert.True(node.Active);

        node.Active = false;
        first.Held = second.Held = true;
        first.Held = false;
        Assert.False(node.Active);
        node.Active = true;
        second.Held = false;
        Assert.True(node.Active);
        first.Held = true;
        Assert.False(node.Active);
    }

    /// <summary>
    /// Builds the message text as the robot is told it. The doubled braces insert values and single
    /// ones are literal; the flag is spelled out because C# would print True with a capital.
    /// </summary>
    static string Switch(ZylQxEnableFunctionType function, bool on) =>
        $$"""{{ZylVyrmekSystemFunctionEnable}} {"list":[{"id":{{(int)function}},"enable":{{(on ? "true" : "false")}}}]}""";
}
