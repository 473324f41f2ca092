/*
 * Checks how the lab's page, the robot's video and the app's own views share the window, the input
 * and the controls. The pages here list their input as lines of text in Page.Input, and the tests
 * play the page's part by Send and by calling its Host with messages and pictures. Most tests open
 * the lab, change the layout, let frames or seconds pass, and then compare sizes, pointer, locks
 * and what is shown. Split and Drives hold the two steps that several tests share.
 */
using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Web;
using Wheelhouse.Workbench;

namespace App.Tests.Lab;

/// <summary>The page, the video and the views around them.</summary>
public sealed class LabLayoutTests : LabTest
{
    /// <summary>
    /// One opaque black pixel, for tests where it matters that a picture came and not how large it
    /// is.
    /// </summary>
    static readonly byte[] picture = new Bitmap(1, 1, [0, 0, 0, 255]).ToPng();

    void Split()
    {
        Open();
        // The page asks for the split by itself. The 30 gives the change time to finish, while the
        // test of overtaken changes uses smaller numbers.
        Send("toggleWebPageFullScreen", 30);
    }

    /// <summary>
    /// Holds W for half a second and judges by the robot's real speed. The second after the release
    /// lets it come to rest, so that a later call does not measure what is left of this drive.
    /// </summary>
    bool Drives()
    {
        Scene.Input.Press(Key.W);
        Headless.Seconds(0.5f);
        bool moves = Robot.Body.Speed.Length() > 0.1f;
        Scene.Input.Release(Key.W);
        Headless.Seconds(1);
        return moves;
    }

    [Fact]
    public void The_split_page_follows_the_window_and_gets_input_where_it_points()
    {
        Split();
        // The part beside the page is 504 wide at 1280 by 720 and grows with the smaller of the
        // two ratios. 2560 by 1080 gives 1.5, so 756 and a page of 1804; 1024 by 768 gives 0.8, so
        // 403 and a page of 621.
        foreach (var (width, height, page) in ((int, int, int)[])[(1280, 720, 776), (1920, 1080, 1164), (1024, 768, 621),
            (2560, 1080, 1804)])
        {
            Scene.Resize(width, height);
            Headless.Run(2);
            Assert.Equal((page, height), Page.Size);
            Page.Input.Clear();
            // One touch two pixels inside the page's right edge and one two pixels outside. Just
            // the first may reach the page.
            foreach (int x in (int[])[page - 2, page + 2])
            {
                // The scene counts y from the bottom and the page from the top, so height - 11
                // arrives as 10.
                Scene.Input.Pointer(3, PointerPhase.Down, new(x, height - 11));
                Scene.Input.Pointer(3, PointerPhase.Up, new(x, height - 11));
            }
            Headless.Run();
            Assert.Equal([$"Down Finger3 {page - 2},10", $"Up Finger3 {page - 2},10"], Page.Input);
        }

        Page.Input.Clear();
        Assert.False(Drives());
        Scene.Clipboard = "text";
        Headless.Tap(Key.LeftControl, Key.V);
        Scene.Input.GamepadFound(0, "Pad");
        Scene.Input.Gamepad(0, PadButton.B, true);
        Headless.Run(2);
        // W went to the page and not to the robot, and the gamepad's B arrives as Escape. The
        // lines for the Control key of Ctrl+V are left out of the comparison.
        Assert.Equal(["Down W", "Up W", "Paste text", "Down Escape", "Up Escape"], Page.Input.Where(line => !line.Contains("Control")));

        Page.Input.Clear();
        Scene.Input.Compose("녕");
        Headless.Run();
        // A touch ends the composition: the page must get the finished syllable before the touch,
        // or the text would land at the new place. The window is still 1080 high, so 1069 becomes
        // 10.
        Scene.Input.Pointer(3, PointerPhase.Down, new(20, 1069));
        Headless.Run();
        Assert.Equal(["Compose 녕", "Type 녕", "Down Finger3 20,10"], Page.Input);
    }

    [Fact]
    public void The_video_comes_in_with_its_size()
    {
        Open();
        // Goes straight to the host so that the loop below can look at each frame of the change.
        Page.Host.OnMessage("control://toggleWebPageFullScreen");
        var screen = Headless.Find("ModuleCodeView/LabWorkPanel/CodePage/Right/LabFPVPanelRoot/LabFPVPanel/FPVScreen/Screen");
        for (int frame = 0; frame < 10; frame++)
        {
            Headless.Run();
            if (screen.Shown) Assert.True(screen.Width <= screen.Parent!.Width, $"{screen.Size} in frame {frame}");
        }
        Assert.True(screen.Shown);
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void The_entrance_stays_in_sight_until_the_page_has_a_picture_but_not_for_long(bool isQuick)
    {
        LabPages.EnterLab(Headless);
        Headless.Click("EntrancePanel/Modules/Course");
        Assert.False(Paints(frames: 5));
        // Single also checks that exactly one page is sending pictures.
        if (isQuick) Pages.Single(page => page.SendsPictures).Host.OnPicture(picture);
        // With a picture five frames are enough. Without one the lab must still appear within 30,
        // and then shows its waiting sign.
        Assert.True(Paints(isQuick ? 5 : 30));
        Assert.Equal(!isQuick, Headless.Shows("ModuleCourseView/LabWorkPanel/CodePage/Left/webpage/Waiting"));

        bool Paints(int frames)
        {
            bool painted = false;
            for (int i = 0; i < frames; i++)
            {
                Scene.WaitForWork();
                // Step runs on every pass, even after painted has become true, so the given number
                // of frames really goes by.
                painted |= Scene.Step(Scene.Graphics!);
            }
            return painted;
        }
    }

    [Theory]
    [InlineData("escape"), InlineData("gamepad"), InlineData("mouse"), InlineData("home"), InlineData("menu")]
    public void The_large_video_drives_and_fires_and_every_way_back_frees_the_pointer(string way)
    {
        // Taken before the lab opens, because leaving for the menu has to restore exactly these
        // two.
        var locks = (ControllerFactory.Current.ControlLock, ControllerFactory.Current.GunLock);
        Split();
        Headless.Choose(LabPages.VideoButton);
        int shots = 0;
        Robot.Body.Shot += _ => shots++;
        Assert.True(Drives());
        Headless.Tap(Key.MouseLeft);
        Headless.Seconds(0.3f);
        // One press is one shot. Under the large video the page sends no pictures and toasts are
        // not handed to it.
        Assert.Equal((1, PointerMode.Locked, false, null), (shots, Window.Pointer, Page.SendsPictures, Toast.ToastAction));

        // Drops what came before, so that the check below sees whether the Escape that leaves the
        // video also reached the page.
        Page.Input.Clear();
        Scene.Input.GamepadFound(0, "Pad");
        if (way == "escape") Headless.Tap(Key.Escape);
        else if (way == "gamepad") Scene.Input.Gamepad(0, PadButton.B, true);
        else if (way == "mouse") Headless.Click(LabPages.VideoButton);
        else if (way == "home") Send("goHome");
        else EventMachine.SendEvent(CommonEventID.Event_Logic_EnterMenu);
        Headless.Seconds(0.5f);
        Assert.Equal(PointerMode.Free, Window.Pointer);
        Assert.DoesNotContain("Down Escape", Page.Input);
        if (way == "menu")
        {
            Assert.Equal(locks, (ControllerFactory.Current.ControlLock, ControllerFactory.Current.GunLock));
        }
        else
        {
            if (way == "home") Open();
            // The end of a lock must not bring the controls back
            InfoShow.ShowPrompt("Hello");
            InfoShow.ClosePrompt();
            // A prompt sets its own lock and lifts it again. Afterwards the robot must still not
            // drive, the gun must stay locked and the page must be sending.
            Assert.Equal((false, true, true), (Drives(), ControllerFactory.Current.GunLock, Page.SendsPictures));
            Assert.Equal((way == "home" ? 1280 : 776, 720), Page.Size);
        }
    }

    [Fact]
    public void With_the_simulator_on_the_lab_is_still_that_of_the_linked_robot_which_runs_the_programs()
    {
        GlobeValue.IsSimulator = true;
        Split();
        Headless.Choose(LabPages.VideoButton);
        Assert.True(Drives());
        // The user's setting stays on, but within the lab the controls belong to the linked robot.
        // The simulator returns with the menu.
        Assert.Equal((true, false), (GlobeValue.IsSimulator, ControllerFactory.IsSimulated));
        EventMachine.SendEvent(CommonEventID.Event_Logic_EnterMenu);
        Headless.Seconds(0.5f);
        Assert.True(ControllerFactory.IsSimulated);
    }

    [Fact]
    public void An_overtaken_change_of_layout_never_finishes()
    {
        Open();
        Send("toggleWebPageFullScreen", 5);
        // Comes while the split is still under way. The page must end at the full 1280, and the
        // waiting view must not stay open.
        Send("goMenu", 1);
        Assert.False(IsViewOpen(ModuleType.MT_Waitting));
        Headless.Seconds(0.5f);
        Assert.Equal(1280, Page.Size.Width);
        // Three switches from the full page end in the split, so 776 shows that the last one
        // counts.
        for (int i = 0; i < 3; i++) Send("toggleWebPageFullScreen", 5);
        Headless.Seconds(0.5f);
        Assert.Equal((776, false), (Page.Size.Width, IsViewOpen(ModuleType.MT_Waitting)));
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void Back_in_the_list_the_video_stays_until_the_page_has_a_picture_for_the_whole_screen_but_not_for_long(bool isQuick)
    {
        const string video = "ModuleCodeView/LabWorkPanel/CodePage/Right/LabFPVPanelRoot/LabFPVPanel/FPVScreen";
        Split();
        Page.Host.OnPicture(Blank(776));
        Headless.Run(2);
        Send("goMenu", 20);
        // The page already has its new size, but its last picture is still 776 wide, so the video
        // stays to cover the rest.
        Assert.Equal((1280, true), (Page.Size.Width, Headless.Shows(video)));
        if (isQuick) Page.Host.OnPicture(Blank(1280));
        // Without a fitting picture the video must give way by itself within 200 frames.
        Headless.Run(isQuick ? 3 : 200);
        Assert.False(Headless.Shows(video));

        // The array holds four bytes for each pixel, to match the size given to the bitmap.
        static byte[] Blank(int width) => new Bitmap(width, 720, new byte[width * 720 * 4]).ToPng();
    }

    [Fact]
    public void Views_above_hide_the_page_until_the_last_has_closed_and_show_the_toasts_meanwhile()
    {
        Open();
        Send("connectCar");
        // The prompt lies above the view that connectCar opened. Closing it uncovers that view and
        // not the page, which therefore stays hidden until Escape.
        InfoShow.ShowPrompt("Hello");
        InfoShow.ClosePrompt();
        Headless.Run();
        Assert.Equal((false, null), (Page.SendsPictures, Toast.ToastAction));
        Headless.Tap(Key.Escape);
        Toast.MakeMessage("Back", ToastSheme.Warning);
        Assert.Equal((true, """toast({"type":1,"content":"Back"})"""), (Page.SendsPictures, Scripts().Last()));
    }

    [Fact]
    public void Without_a_browser_a_prompt_leads_back_and_the_guides_still_open()
    {
        // Set before the start, so the lab finds no browser when the card is chosen.
        App.Browser = null;
        StartLinked();
        LabPages.EnterLab(Headless);
        Headless.Choose("EntrancePanel/Modules/Course", Confirm, "Links/BlockGuide", "Links/PythonReference");
        Assert.Equal(PageSources.Guides(Folder), Window.Opened);
        Headless.Tap(Key.Escape);
        Headless.Seconds(3);
        Headless.Click("More/Drama");
        Headless.Seconds(4);
        Headless.Choose(Confirm);
        Headless.Seconds(1);
        Assert.True(IsViewOpen(ModuleType.MT_Menu));
    }

    [Fact]
    public void Without_a_web_site_the_video_courses_lead_to_our_own_course()
    {
        LabPages.EnterLab(Headless);
        Headless.Choose("Links/VideoCourses", Confirm);
        Headless.Seconds(0.5f);
        Assert.True(Headless.Find("ModuleCourseView").Active);
        Assert.Empty(Window.Opened);
    }

    [Fact]
    public void The_story_opens_twice_below_its_bar_and_can_ask_for_nothing()
    {
        Scene.Resize(1080, 800);
        // The second visit shows that the first left nothing behind: Single would throw if the old
        // page were still there.
        for (int visit = 0; visit < 2; visit++)
        {
            Headless.Click("More/Drama");
            Headless.Seconds(1);
            Page = Pages.Single();
            Page.Host.OnPicture(picture);
            Headless.Seconds(2);
            // The bar takes 56 of the 800 pixels in height.
            Assert.Equal(((1080, 744), true), (Page.Size, Page.Setup.UserAgent.EndsWith(" vyrmek-android")));
            // The request names a callback, and no script may come back in answer.
            Assert.Empty(Send("getPassport?cb_id=f"));
            Headless.Tap(Key.Escape);
            Headless.Seconds(3);
            Assert.Empty(Pages);
        }
    }
}
