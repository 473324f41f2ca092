/*
 * Covers the lab's code page, simulator, program list and step executors, which the tests open
 * through LabPages or build by hand. Input goes through Headless as clicks, drags and typing, or
 * as events to EventMachine, and the results are read from the scene, the camera, the store and
 * the robot. Time matters throughout: many checks look at a moment in the middle of a change, so
 * the frames and seconds between steps are part of each case.
 */
using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;
using Wheelhouse.Lab.Views;
using Wheelhouse.Lab.Web;
using Wheelhouse.Workbench;

namespace App.Tests.Lab;

/// <summary>The lab's pages and executors that no menu leads to.</summary>
public sealed class StandalonePageTests : LabTest
{
    [Fact]
    public void The_program_bar_gives_its_button_back_when_the_robot_stays_silent()
    {
        var hub = LabPages.OpenWithHub(Headless);
        hub.LoadWebPageWithType(WebPageType.CodePage, 0, 0, 0, 0, hub.Node);
        var bar = Scene.Open("CodePage", hub.Node).Get<CodePage>()!;
        Headless.Run();
        List<string> states = [];
        // Each word is one step, and the state after it is noted. An upload without an answer is
        // given up within 4.8 seconds, and a second press meanwhile does nothing. Running has no
        // such limit. Stopping lasts through one wait and is given up during the second, so
        // between 4.8 and 9.6 seconds.
        foreach (string step in "press press wait press Start wait press wait wait press Complete".Split(' '))
        {
            if (step == "press") Headless.Choose("RunOnCarButton");
            else if (step == "wait") Headless.Seconds(4.8f);
            else EventMachine.SendEvent(Enum.Parse<VirtualRealControlEvent>(step));
            states.Add($"{bar.State}");
        }
        Assert.Equal("Uploading Uploading Complete Uploading Running Running Stopping Stopping Complete Uploading Complete",
            string.Join(' ', states));
        Assert.Equal(("2026516", (1280, 653)), (Headless.Text("TittleText"), Pages.Single().Size));

        Headless.Choose("SimulatorButton", "TopButtons/SettingButton");
        // Closing the settings, which were opened above the simulator, must not bring the hub
        // back; only closing the simulator does.
        CommonEvents.CloseView(ModuleType.MT_Setting);
        Assert.False(hub.GetVisbility());
        EventMachine.SendEvent(LABEventID.Event_UICloseSimulatorPage);
        Assert.True(hub.GetVisbility());
    }

    [Fact]
    public void The_simulator_turns_zooms_and_resets_also_after_it_was_hidden_in_a_change_of_view()
    {
        LabPages.ToSimulator(Headless);
        var (page, camera, robot) = (Headless.Find("SimulatorPage"), VirtualCamera.Instance!.Camera, UnRealController.Instance!);
        // Starts the change to the robot's own view, which the steps below interrupt by opening
        // the settings and hiding the page. The rest of the test needs the simulator to be usable
        // again after that.
        Headless.Click("EyeToggle");
        Assert.Equal(0, camera.OrthographicSize);
        Headless.Choose("SimulatorPage/TopBar/TopButtons/SettingButton");
        CommonEvents.CloseView(ModuleType.MT_Setting);
        page.Active = false;
        page.Active = true;
        Headless.Run(2);

        var pen = new VisualToolsAbstraction { mControl = robot };
        var (start, eye) = (robot.GetVirtualRobot()!.Node.WorldPosition, camera.Node.WorldPosition);
        // The second startDraw finds the pen already down and starts nothing new, so the four
        // messages leave two trails.
        foreach (string path in (string[])["startDraw", "startDraw", "stopDraw", "startDraw"])
            pen.OnReceivedMessage(new($"tools://{path}"));
        robot.SendUnderpanMove(0.5f, 0, 0);
        Headless.Seconds(1.5f);
        robot.SendUnderpanStop();
        // The camera has to follow the robot: its own place must have moved forward by more than
        // 0.3 as well.
        Assert.Equal((2, true), (Scene.All<PathTrail>().Count(), camera.Node.WorldPosition.Z > eye.Z + 0.3f));

        Headless.Press("RenderImage");
        // Drags far beyond what the view can turn, first in large and then in small moves, to
        // press against the limit at both paces.
        for (int i = 0; i < 100; i++) Headless.Move(0, new(0, i < 50 ? 60 : 5));
        Headless.Release();
        Assert.InRange(camera.Node.Forward.Y, -0.2f, -0.03f);   // almost level, never from below
        // Puts the pointer over the middle of the picture first, as scrolling acts at the pointer.
        // The scroll is large enough to reach the bound of 4.6 in one go.
        Scene.Input.Pointer(InputState.Mouse, PointerPhase.Move, Scene.Screen / 2);
        Scene.Input.Scroll(new(0, -100));
        Headless.Run();
        Assert.Equal(4.6f, camera.OrthographicSize);

        Headless.Choose("ResetButton");
        Assert.Empty(Scene.All<PathTrail>());
        // Adds both distances, so robot and camera must each be back within 0.05 of the places
        // noted before the drive.
        Assert.True(Vector3.Distance(start, robot.GetVirtualRobot()!.Node.WorldPosition) + Vector3.Distance(eye,
            camera.Node.WorldPosition) < 0.05f);
    }

    /// <summary>
    /// Moving the fingers apart makes the size smaller, down to 1.2, and together makes it larger,
    /// up to 4.6.
    /// </summary>
    [Theory]
    [InlineData(-2, 4.6f)]
    [InlineData(2, 1.2f)]
    public void A_pinch_zooms_on_to_its_bound_while_the_fingers_rest_and_not_after_they_are_lifted(float apart, float bound)
    {
        LabPages.ToSimulator(Headless);
        var camera = VirtualCamera.Instance!.Camera;
        camera.OrthographicSize = 3;
        Headless.Press("RenderImage", 0);
        Headless.Press("RenderImage", 1);
        Scene.Input.Pointer(1, PointerPhase.Move, Scene.Screen / 2 + new Vector2(20, 0));
        Headless.Run();
        // Undoes the zoom of the first move, so that the next check starts from a known size while
        // the pace of that move is still in effect.
        camera.OrthographicSize = 3;
        Scene.Input.Pointer(1, PointerPhase.Move, Scene.Screen / 2 + new Vector2(20 + apart, 0));
        Headless.Run();
        // The first move of 20 still takes off 0.2, and the second adds its hundredth: 3 - 0.2 -
        // 0.02 = 2.78 for 2, and 2.82 for -2. In the second case the size thus falls for a frame
        // before it grows to its bound.
        Assert.Equal(3 - 0.2f - apart / 100, camera.OrthographicSize, 0.001f);   // the first finger still counts at the earlier pace
        Headless.Seconds(1);
        Assert.Equal(bound, camera.OrthographicSize);

        // Lifting one finger must clear the pace. If it were kept, the size would move off 3 as
        // soon as the finger is down again.
        Headless.Release(1);
        camera.OrthographicSize = 3;
        Headless.Press("RenderImage", 1);
        Headless.Seconds(0.2f);
        Assert.Equal(3, camera.OrthographicSize);
    }

    [Fact]
    public void The_simulator_comes_back_from_behind_the_robot_to_the_view_that_it_left()
    {
        LabPages.ToSimulator(Headless);
        var camera = VirtualCamera.Instance!.Camera;
        // Turns and zooms away from the starting view, so that coming back to a default view would
        // not pass as coming back to this one.
        Headless.Press("RenderImage");
        Headless.Move(0, new(600, 100));
        Headless.Release();
        camera.OrthographicSize = 2;
        Headless.Seconds(1);
        var (place, direction) = (camera.Node.WorldPosition, camera.Node.Forward);
        // The first click goes to the view from the robot, with size 0, and the second returns to
        // the size of 2 set above. The reset button stays hidden while the camera is on its way.
        foreach (float size in (float[])[0, 2])
        {
            Headless.Click("EyeToggle");
            Headless.Run();
            Assert.False(Headless.Shows("ResetButton"));
            Headless.Seconds(2);
            Assert.Equal((size, true), (camera.OrthographicSize, Headless.Shows("ResetButton")));
        }
        Assert.True(Vector3.Distance(place, camera.Node.WorldPosition) + Vector3.Distance(direction, camera.Node.Forward) < 0.02f);
    }

    [Fact]
    public void The_list_renames_deletes_and_shows_what_has_changed_in_the_right_row()
    {
        LabPages.ToList(Headless);
        const string field = "RenameAlert/Content/Name";
        // The limit is 20 units, of which a Chinese character takes two: 20 of 21 letters are
        // kept, but only 10 of 11 such characters.
        foreach (var (typed, kept) in ((string, string)[])[(new('a', 21), new('a', 20)), (new('中', 11), new('中', 10))])
        {
            Headless.Choose("Row0/Background/EditBtn", "EditPanel/Content/Rename");
            foreach (char character in typed) Headless.Type($"{character}");
            Assert.Equal(kept, Headless.Find(field).Get<InputField>()!.Value);
            Headless.Choose("RenameAlert/Content/Panel/Yes");
            Assert.Equal(kept, Headless.Text("Row0/Background/Title"));
        }

        // A Python program has a place among all programs but no row in this list of block
        // programs, so the index in the event differs from the row that must change.
        var python = Store.NewProject();
        python.CodeType = DspCodeType.Python;
        var second = Store.BlockProjects[1];
        Store.SetSkillProjectType(second, 10);
        EventMachine.SendEvent(LABEventID.Event_UpdateScratch, Store.ScratchProjects.IndexOf(second));
        Assert.True(Headless.Find("Row1/Background/Type").Active);

        // Taken before the deletion, so count - 1 is the row that was last; it must be hidden once
        // the others have moved up.
        int count = Store.BlockProjects.Count;
        Headless.Choose("Row1/Background/EditBtn", "EditPanel/Content/Delete", "DeleteAlert/Content/Panel/Yes");
        Assert.Equal((null, false), (Store.GetProjectByGuid(second.GuidNum), Headless.Find($"Row{count - 1}").Active));

        EventMachine.SendEvent(DspReceiverEvent.GetDspPath, python);
        Headless.Run();
        Headless.Choose("PyCodeScrollView/Viewport/Content/Row0");
        Assert.Same(python, Store.CurrentEditingProject);
    }

    [Fact]
    public void Executors_command_the_robot_and_tell_the_page_when_a_step_is_done()
    {
        var view = new ZylWebViewObject("Steps");
        view.Init(_ => { }, transparent: false, "", _ => { }, _ => { });
        view.LoadHTML("<p>Steps", PageSources.Packaged(PageSources.LabFolder));
        Page = Pages.Single();
        var control = ControllerFactory.Current;
        // Holds the drive for the whole test, and is released at its end even when a check fails.
        using var driving = new DriveScope(control, locked: false);
        VirtualMessageAbstraction[] executors =
        [
            new VisualGimbalAbstraction { mControl = control, webView = view },
            new VirtualUnderpanAbstraction { mControl = control, webView = view },
            new VisualWatergunAbstraction { mControl = control }, new VisualEventAbstraction { mControl = control, webView = view },
        ];
        int shots = 0;
        Robot.Body.Shot += _ => shots++;

        // Every executor gets this message, so a single script shows that only the one concerned
        // has answered.
        Assert.Equal(["continueNextStep()"], Do("resetGimbal", 0.5f));
        Do("absoluteAngle?rotation=90&axis=0&duration=0.5", 1);
        Assert.Contains("350", Told("ZylGimbalAngleFrontPitchRotation").Single());
        Assert.Equal(["continueNextStep()"], Do("movePosition?positionX=0.3&positionY=0", 3));
        Do("fireWithFrequency?frequency=2", 1.2f);
        // Books a callback for a hit. The first hit is told with its index 2; the one after the
        // stop event must not be told.
        Do("attacked", 0.1f);
        Push(ZylKeys.ZylArmorUnderAttack, """{"index":2}""");
        EventMachine.SendEvent(VirtualControlEvent.Stop);
        Push(ZylKeys.ZylArmorUnderAttack, """{"index":3}""");
        Assert.Equal(["continueCallback('attacked_2')"], Do("nothing", 2));
        // Two seconds have passed since the stop event, in which firing at 2 a second would have
        // added further shots.
        Assert.Equal(2, shots);

        // Hands the step to all executors, as each has to ignore what is not its own. A step that
        // none of them knows, such as "nothing", just lets time pass and collects the scripts
        // since the last look.
        string[] Do(string step, float seconds)
        {
            foreach (var executor in executors) executor.OnReceivedMessage(new($"step://{step}"));
            Headless.Seconds(seconds);
            return Scripts();
        }
    }
}
