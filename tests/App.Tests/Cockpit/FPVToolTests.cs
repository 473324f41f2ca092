/*
 * Opens the first-person tool as a page of its own and inside a host node, and checks what it
 * shows, whether it drives and what it leaves behind. The constructor ends the running scene and
 * clears the record of messages. Window settings and locks are given known values before opening,
 * so that closing can be compared with them.
 */
using App.Tests.Play;
using Engine;
using Wheelhouse.Cockpit;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Play;
using static Wheelhouse.Frame.ModuleType;

namespace App.Tests.Cockpit;

public sealed class FPVToolTests : PlayTest
{
    public FPVToolTests()
    {
        EventMachine.SendEvent(SPEventID.Event_UIEnd);
        Headless.Seconds(3);
        Forget();
    }

    [Fact]
    public void It_drives_once_it_is_seen_and_leaves_everything_as_it_found_it()
    {
        // This lock and the frame rate of 30 are the marks that must come back after closing;
        // while open, the page runs at 60 with the pointer locked.
        ControllerFactory.Current.ControlLock = false;
        Window.FrameRate = 30;
        CommonEvents.OpenView(MT_FPVTool);
        Scene.Input.Press(Key.W);
        Headless.Seconds(1);
        // W has been held for a second already, but the page is not yet fully there, so the robot
        // must stand still.
        Assert.InRange(Robot.Body.Speed.Length(), 0, 0.02f);
        Headless.Seconds(1);
        Assert.Equal((true, false), Try());
        Assert.Equal((60, PointerMode.Locked), (Window.FrameRate, Window.Pointer));
        Robot.Drop();
        Headless.Run(2);
        Robot.Restore();
        Headless.Run(2);
        // Opening the page and one loss and return of the link make two revives in all.
        Assert.Equal(2, Told("ZylVyrmekSystemRevive").Length);

        Tap(Key.Escape);
        Assert.False(UIViewRoot.ViewIsExist(MT_FPVTool) || UIViewRoot.ViewIsExist(MT_InfoShow));
        Assert.Equal((30, PointerMode.Free, (false, true)), (Window.FrameRate, Window.Pointer, Locks));
    }

    [Fact]
    public void Inside_the_page_that_sets_the_reticle_it_fires_by_its_own_button_and_does_not_drive()
    {
        var host = Headless.Find("ViewMenu").AddChild("FPVNode");
        host.Fill();
        CommonEvents.OpenView(MT_FPVTool, host);
        // The event chooses the parts to show: under EOther the back button appears without the
        // fire panel, and the reticle type hides the back button too.
        EventMachine.SendEvent(CommonEventID.Event_UIFPVTools_Type, OpenFPVToolType.EOther);
        Assert.True(Shown("ViewFPVTool/BackImage") && !Shown("ViewFPVTool/FirePanel"));
        EventMachine.SendEvent(CommonEventID.Event_UIFPVTools_Type, OpenFPVToolType.EReticleSettingView);
        Headless.Seconds(2);
        Assert.False(Shown("ViewFPVTool/BackImage") || Shown("ViewFPVTool/SettingButton") || Shown("ViewFPVTool/RobotInfoNode"));
        ControllerFactory.Current.SendSystemSafeMode(Wheelhouse.Bridge.ZylSystemSafeMode.ShootNoRestriction);   // as that page does
        Assert.Equal(((false, false), PointerMode.Free), (Try(), Window.Pointer));
        // Clears the record so that the shot found below can come only from the click.
        Forget();
        Headless.Click("AimPanel/Fire");
        Assert.Contains("ZylVyrmekWaterGunWaterGunFire 1", Told());
        Assert.False(Shown("AimPanel/Safety"));
        CommonEvents.CloseView(MT_FPVTool, host);
        Assert.Equal((true, true), Locks);

        // The gun lock is held before the page opens again, so it must show the safety sign that
        // was absent without the lock. The scope ends with the test.
        using var safety = new DriveScope(ControllerFactory.Current, locked: false) { GunLock = true };
        CommonEvents.OpenView(MT_FPVTool, host);
        EventMachine.SendEvent(CommonEventID.Event_UIFPVTools_Type, OpenFPVToolType.EReticleSettingView);
        Headless.Seconds(2);
        Assert.True(Shown("AimPanel/Safety"));
    }
}
