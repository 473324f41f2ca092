/*
 * Leaves the cockpit in many ways and checks that pointer, frame rate, sounds, locks and pages are
 * as the menu needs them. Most tests bring about a state with locks, leave it, wait for the
 * closing to finish and then enter again or call Try to see whether the robot obeys. Locks are
 * held by several owners at once, such as the pause, the safety switch and a page on top, so the
 * order in which they end matters. The last two tests send a Monkey through the pages to find what
 * only shows after many visits.
 */
using Engine;
using Wheelhouse;
using Wheelhouse.Frame;
using Wheelhouse.Play;
using Wheelhouse.Workbench;
using static Wheelhouse.Bridge.ZylKeys;
using static Wheelhouse.Frame.ModuleType;

namespace App.Tests.Play;

/// <summary>The ways out of the cockpit, and the pages that lie over it.</summary>
public sealed class LeavingTests : PlayTest
{
    const int MenuRate = 30;

    /// <summary>
    /// Press and release happen without a frame between them, while the inherited Tap runs one with
    /// the button down.
    /// </summary>
    void Pad(params ReadOnlySpan<PadButton> buttons)
    {
        foreach (var button in buttons)
        {
            Scene.Input.Gamepad(0, button, true);
            Scene.Input.Gamepad(0, button, false);
            Headless.Seconds(0.5f);
        }
    }

    void Touch(params ReadOnlySpan<string> paths)
    {
        foreach (string path in paths)
        {
            Headless.Press(path);
            Headless.Release();
            Headless.Seconds(0.5f);
        }
    }

    [Theory]
    [InlineData("keys"), InlineData("gamepad"), InlineData("finger"), InlineData("lost robot"), InlineData("out, safe and asked")]
    public void Every_way_leads_to_the_menu_and_leaves_nothing_behind(string way)
    {
        Tap(Key.MouseRight);
        if (way == "lost robot") Robot.Drop();
        if (way is "keys" or "lost robot")
        {
            Tap(Key.Escape, Key.Down, Key.Down, Key.Return, Key.Escape, Key.Return, Key.Return);
        }
        else if (way == "finger")
        {
            Touch("PauseButton", "Quit", "OKButton");
        }
        else if (way == "gamepad")
        {
            Scene.Input.GamepadFound(0, "Pad");
            Pad(PadButton.Start, PadButton.Start, PadButton.Start, PadButton.Down, PadButton.Down, PadButton.A, PadButton.A);
        }
        else
        {
            // The robot is knocked out, the safety switch is on and the question about quitting is
            // open. Nobody answers it: the event for the menu comes from elsewhere and has to
            // clear up all three.
            Push(ZylVyrmekSystemCurrentHP, "0");
            Touch("PauseButton", "ManualSafetyButton", "Quit");
            EventMachine.SendEvent(CommonEventID.Event_Logic_EnterMenu);
        }
        // The lost robot needs its link back before the cockpit is entered again below; for the
        // other ways the link was never dropped.
        Robot.Restore();
        Headless.Seconds(3);
        var sounds = Application.Current.Part<Sounds>();
        Assert.False(UIViewRoot.ViewIsExist(MT_SinglePlayer) || sounds.Paused || sounds.KnockedOut);
        // Outside the cockpit both locks are held, so (true, true) is the state of rest and not
        // something left over.
        Assert.Equal((PointerMode.Free, true, MenuRate, (true, true)), (Window.Pointer, Scene.Focus.Navigates, Window.FrameRate, Locks));

        Enter();
        Assert.Equal((true, true), Try());
        Assert.DoesNotContain(Log, line => line.StartsWith("Error"));
    }

    [Fact]
    public void Closing_the_window_under_every_lock_leaves_the_robot_safe()
    {
        Push(ZylVyrmekSystemCurrentHP, "0");
        Touch("PauseButton", "ManualSafetyButton", "Quit");
        // Drops the messages sent so far, so that the one left below can only come from closing
        // the window.
        Forget();
        Scene.Close();
        Assert.Equal(["""ZylVyrmekSystemSafeMode {"value":0}"""], Told(nameof(ZylVyrmekSystemSafeMode)));
        Assert.Equal((PointerMode.Free, MenuRate), (Window.Pointer, Window.FrameRate));
    }

    [Fact]
    public void A_page_over_the_cockpit_has_the_pointer_and_its_Escape_to_itself()
    {
        Scene.Input.Press(Key.Tab);
        Headless.Run();
        Click("RobotInfoNode");
        Scene.Input.Release(Key.Tab);
        // Tab has been released, so it is the opened page alone that keeps keys and mouse from the
        // robot.
        Assert.Equal((false, false), Try());
        Assert.Equal(PointerMode.Free, Window.Pointer);
        Tap(Key.Escape);
        Assert.False(UIViewRoot.ViewIsExist(MT_QXConnection) || Shown("PausePanel"));
        Assert.Equal(PointerMode.Locked, Window.Pointer);

        // One that knows nothing of locks, opened during a pause that outlasts it
        Scene.Templates.Load("""<ViewLogo><Image /></ViewLogo>""", "ViewSetting.xml");
        // The template above takes the place of the settings page. The control must be locked
        // although nothing in that page asks for it.
        CommonEvents.OpenView(MT_Setting);
        Headless.Run();
        Assert.Equal((PointerMode.Free, true), (Window.Pointer, Locks.Control));
        CommonEvents.CloseView(MT_Setting);
        Tap(Key.Escape);
        CommonEvents.OpenView(MT_Setting);
        CommonEvents.CloseView(MT_Setting);
        // The page was opened and closed within the pause. Its end must not take away the lock
        // that the pause still holds.
        Assert.True(Locks.Control);
        Tap(Key.Escape);
        Assert.Equal((true, true), Try());
    }

    [Fact]
    public void The_end_of_an_earlier_lock_frees_no_later_one()
    {
        RobotLock earlier = new() { Held = true }, later = new();
        // The counter is created after the earlier lock was taken. Adding one for the later lock
        // and taking one away for the end of the earlier would give 0, but the later is still held
        // and the count must be 1.
        using var counter = new LockCounter(null, CommonEventID.Event_RobotLockControl);
        later.Held = true;
        earlier.Held = false;
        Assert.Equal(1, counter.Count);
        earlier.Held = true;
        later.Held = false;
        Assert.Equal(1, counter.Count);
        earlier.Held = false;
        Assert.Equal(0, counter.Count);
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void The_drive_page_over_the_cockpit_keeps_the_safety_switch_and_either_may_end_first(bool cockpitFirst)
    {
        Touch("PauseButton", "ManualSafetyButton");
        CommonEvents.OpenView(MT_FPVTool);
        Headless.Seconds(2);
        // The drive page frees the control although the pause beneath it is still open, while the
        // safety switch goes on locking the gun.
        Assert.Equal((false, true), Locks);
        Assert.True(Try().Moves);
        if (cockpitFirst) EventMachine.SendEvent(SPEventID.Event_UIEnd);
        else CommonEvents.CloseView(MT_FPVTool);
        // If the cockpit ends first, its switch and pause go with it and the drive page has both
        // locks open. If the drive page ends first, the cockpit is still paused and both are held.
        Assert.Equal((!cockpitFirst, !cockpitFirst), Locks);
        if (cockpitFirst) CommonEvents.CloseView(MT_FPVTool);
        else EventMachine.SendEvent(SPEventID.Event_UIEnd);
        Headless.Seconds(3);
        Assert.Equal((PointerMode.Free, MenuRate, (true, true)), (Window.Pointer, Window.FrameRate, Locks));
    }

    [Fact]
    public void Pages_that_were_left_are_forgotten()
    {
        var monkey = new Monkey(Headless, Robot);
        // Weak references note the pages without keeping them alive, which an ordinary list would
        // do.
        List<WeakReference> pages = [];
        List<string> noted = [];
        // Looks at the open pages whenever one is closed, and adds those not yet known. A page
        // seen at several events is therefore noted once.
        void Note(string name, object?[] args)
        {
            if (name != "Event_UIView_Close") return;
            foreach (var page in UIViewRoot.Instance!.Node.Children.Where(page => !pages.Exists(known => known.Target == page)))
            {
                pages.Add(new(page));
                noted.Add(page.Name);
            }
        }
        EventMachine.It.Sent += Note;
        foreach (var page in (ModuleType[])[MT_SinglePlayer, MT_FPVTool, MT_SinglePlayer, MT_FPVTool]) monkey.Trip(3, page);
        EventMachine.It.Sent -= Note;
        // These two trips are not noted. They put newer pages in the place of the last noted ones,
        // so that a leftover reference to the latest page does not hold one of those.
        foreach (var page in (ModuleType[])[MT_SinglePlayer, MT_FPVTool]) monkey.Trip(3, page);
        Assert.Equal((2, 2), (noted.Count(name => name == Page), noted.Count(name => name == "ViewFPVTool")));
        GC.Collect();
        // The focus may still know the last of a kind
        var kept = pages.Select(page => page.Target).OfType<Node>().Where(page => page.Destroyed).Distinct();
        // Of the destroyed pages still in memory, no two may have the same name: one of a kind is
        // allowed, a second means that pages pile up.
        Assert.Distinct(kept.Select(page => page.Name));
    }

    [Fact]
    public void A_minute_of_driving_by_chance_logs_no_error_and_leaves_nothing_behind()
    {
        // A control gets its group when the mouse first touches it
        int Parts() => UIViewRoot.Instance!.Node.GetAll<Component>().Count(static part => part is not CanvasGroup);
        // The count is taken in the menu, so the cockpit opened at the start has to be left first.
        EventMachine.SendEvent(SPEventID.Event_UIEnd);
        Headless.Seconds(3);
        int parts = Parts();
        var monkey = new Monkey(Headless, Robot);
        for (double end = Scene.Time + 60; Scene.Time < end;) monkey.Trip(15, monkey.Pages == 1 ? MT_FPVTool : MT_SinglePlayer);
        // Makes sure that the chance run did enough to prove something; the message gives the
        // three figures if it did not.
        Assert.True(monkey is { Driven: > 600, LinkLosses: > 0, Pages: > 2 }, $"{monkey.Driven} {monkey.LinkLosses} {monkey.Pages}");
        Assert.DoesNotContain(Log, line => line.StartsWith("Error") || line.StartsWith("Exception"));
        Headless.Seconds(8);   // popups about the battery leave by themselves
        Assert.Equal(parts, Parts());
        Enter();
        Assert.Equal((true, true), Try());
    }
}
