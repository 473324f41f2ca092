/*
 * Checks helpers and small components: the pointer mode, picture sizes, angles, preferences,
 * copying, colours, vibration, sounds and the model display. The tests are independent of each
 * other. Where a component reacts in its update, the test first lets Headless run a few frames and
 * then looks at the result.
 */
using System.Numerics;
using Engine;
using Wheelhouse;
using Wheelhouse.Frame;

namespace App.Tests.Frame;

/// <summary>Small things that many screens share.</summary>
public class CommonTests : FrameTest
{
    [Fact]
    public void The_pointer_hides_while_the_mouse_turns_the_view()
    {
        var control = Scene.Root.Add<StandaloneControl>();
        PointerMode After(CommonEventID id, bool value)
        {
            EventMachine.SendEvent(id, value);
            Headless.Run(2);
            return Window.Pointer;
        }
        Assert.Equal(PointerMode.Free, After(CommonEventID.Event_RobotLockControl, true));
        Assert.Equal(PointerMode.Locked, After(CommonEventID.Event_RobotEnterFPV, true));
        Assert.Equal(PointerMode.Locked, After(CommonEventID.Event_RobotLockControl, false));   // of the lock from before
        // Locks are counted while the view is on: after two of them the first release leaves the
        // pointer free, and the second captures it again.
        Assert.Equal(PointerMode.Free, After(CommonEventID.Event_RobotLockControl, true));
        Assert.Equal(PointerMode.Free, After(CommonEventID.Event_RobotLockControl, true));
        Assert.Equal(PointerMode.Free, After(CommonEventID.Event_RobotLockControl, false));
        Assert.Equal(PointerMode.Locked, After(CommonEventID.Event_RobotLockControl, false));
        Scene.Input.Press(Key.Tab);
        Headless.Run();
        Assert.Equal(PointerMode.Confined, Window.Pointer);
        Scene.Input.Release(Key.Tab);
        Headless.Run();
        Assert.Equal(PointerMode.Locked, Window.Pointer);
        // The pointer is still locked here, so the component has to give it back when it goes.
        control.Destroy();
        Assert.Equal(PointerMode.Free, Window.Pointer);
    }

    /// <summary>
    /// The picture keeps 16:9. A window of 1024 x 768 gives a canvas of 1920 x 1440: covering it
    /// takes the height, 1440 * 16 / 9 = 2560 wide, and fitting takes the width, 1920 * 9 / 16 =
    /// 1080 high.
    /// </summary>
    [Theory]
    [InlineData(1280, 720, 1920, 1080, 1920, 1080)]
    [InlineData(2400, 1080, 2400, 1350, 1920, 1080)]
    [InlineData(1024, 768, 2560, 1440, 1920, 1080)]
    public void The_live_picture_covers_the_canvas_or_fits_into_it(
        int width, int height, float coverX, float coverY, float fitX, float fitY)
    {
        Start(Wired.Screens);
        Scene.Resize(width, height);
        Assert.Equal(0, Vector2.Distance(new(coverX, coverY), Common.GetFPVSize(false)), 0.01f);
        Assert.Equal(0, Vector2.Distance(new(fitX, fitY), Common.GetFPVSize(true)), 0.01f);
    }

    [Fact]
    public void Angles_have_a_direction()
    {
        // The sign depends on the order of the two vectors, and opposite ones give -180, not 180.
        // The form for three dimensions takes the axis as its third argument.
        Assert.Equal(90, MathHelpers.AngleSigned(Vector2.UnitX, Vector2.UnitY), 0.001f);
        Assert.Equal(-90, MathHelpers.AngleSigned(Vector2.UnitY, Vector2.UnitX), 0.001f);
        Assert.Equal(-180, MathHelpers.AngleSigned(Vector2.UnitX, -Vector2.UnitX), 0.001f);
        Assert.Equal(90, MathHelpers.AngleSigned(Vector3.UnitZ, Vector3.UnitX, Vector3.UnitY), 0.001f);
    }

    [Fact]
    public void Preferences_keep_their_type_and_runs_are_counted_for_each_version()
    {
        Common.Save("speed", 1.5f);
        // Loading with a default also stores it: the second load of "name" has no default and
        // still finds "Mile". The order of these calls therefore matters.
        Assert.Equal((1.5f, "Mile", "Mile"), (Common.Load("speed", 9f), Common.Load("name", "Mile"), Common.Load<string>("name")));
        Assert.Empty(Log);
        // Without a default a missing key gives the type's default value and one line in the log.
        Assert.Equal(0, Common.Load<int>("missing"));
        Assert.Single(Log);
        Common.DeleteKey("speed");
        Assert.Equal((false, true), (Common.Exist("speed"), Common.Exist("name")));
        Common.DeleteAllKey();
        Assert.False(Common.Exist("name"));

        (int, int) Run()
        {
            Start();
            // Asking twice in one run gives the same number, so a run is counted once. The first
            // run of a version is 0, and another stored version starts again from there.
            return (Common.AppOpenedCount(), Common.AppOpenedCount());
        }
        Assert.Equal([(0, 0), (1, 1)], [Run(), Run()]);
        Common.Save("Version", "older");
        Assert.Equal((0, 0), Run());
    }

    [Fact]
    public void A_folder_is_copied_over_what_is_there_and_a_single_file_is_not()
    {
        // Each file contains its own first path, so the content shows later where a copy came
        // from.
        foreach (string name in (string[])["from/a", "from/in/b", "from/b.meta", "to/a", "kept/a"]) Files.Replace(PathOf(name), name);
        Common.CopyFolder(PathOf("from"), PathOf("to"));
        foreach (string name in (string[])["a", "in/b", "missing"]) FilesHelper.CopyFile(PathOf("from"), PathOf("kept"), name);
        IEnumerable<string> Contents(string folder) =>
            Directory.GetFiles(PathOf(folder), "*", SearchOption.AllDirectories).Order().Select(File.ReadAllText);
        // "to/a" was replaced, and the .meta file was left out.
        Assert.Equal(["from/a", "from/in/b"], Contents("to"));
        // The existing "kept/a" stays, and a missing source is passed over without an exception.
        Assert.Equal(["kept/a", "from/in/b"], Contents("kept"));
    }

    /// <summary>
    /// Without two full digits for alpha the colour is opaque, so the seventh digit of "#00ff018"
    /// has no effect.
    /// </summary>
    [Theory]
    [InlineData("#FF7F0080", "#ff7f0080"), InlineData("#00ff01", "#00ff01ff"), InlineData("#00ff018", "#00ff01ff")]
    public void Colours_are_read_and_written(string text, string expected) =>
        Assert.Equal(expected, MathHelpers.Color2String(MathHelpers.String2Color(text)));

    [Theory]
    [InlineData(true, new[] { 0.25f, 0.5f, 0.75f, 1 }), InlineData(false, new float[0])]
    public void Only_the_known_levels_vibrate_and_only_when_that_is_wanted(bool wanted, float[] expected)
    {
        List<float> felt = [];
        Scene.Vibrate = felt.Add;
        UserSettings.HandheldVibrate.Value = wanted;
        HandheldVibrate.CreateVibrateLevel1();
        HandheldVibrate.CreateVibrateLevel2();
        HandheldVibrate.CreateVibrateLevel4();
        // Level 4 is called before level 3 and so belongs to 0.75, while level 3 gives the full 1.
        // The unknown 7 adds nothing to the list.
        HandheldVibrate.CreateVibrateLevel3();
        HandheldVibrate.CreateVibrate(7);
        Assert.Equal(expected, felt);
    }

    [Fact]
    public void A_sound_effect_waits_for_its_turn_and_ends_with_its_sound()
    {
        var effect = EffectSound.CreateSound("toast");
        Headless.Run(3);
        Assert.False(effect.Destroyed);
        // Frames alone don't end the effect; the time of the sounds has to be moved on as well.
        Application.Current.Part<Wheelhouse.Frame.Sounds>().Step(3);
        Headless.Run(2);
        Assert.True(effect.Destroyed);
    }

    [Fact]
    public void A_model_display_frees_its_camera_from_the_page_and_ends_it_with_the_page()
    {
        var page = Scene.Root.AddChild("Page");
        page.Scale = new(3);
        var camera = page.Add<RobotShow>().mCamera = page.AddChild("Camera").Add<Camera>();
        Headless.Run(2);
        // Under the root the camera escapes the page's scale of 3, but it is also no longer
        // destroyed as the page's child, so RobotShow has to end it.
        Assert.Equal((Scene.Root, Vector3.One), (camera.Node.Parent, camera.Node.Scale));
        page.Destroy();
        Headless.Run(2);
        Assert.True(camera.Destroyed);
    }
}
