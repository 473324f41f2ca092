/*
 * Feeds made-up fingers, mouse, keys and gamepad buttons into a scene and checks which buttons,
 * sliders and lists answer. xUnit makes a new instance for each test case, so each starts with a
 * freshly opened Page and an empty log. The constructor hooks the buttons up to that log; a test
 * then drives the input through Headless or Scene.Input and compares what Happened returns.
 * Pointer y grows upwards.
 */
using System.Numerics;

namespace Engine.Tests.Widgets;

/// <summary>Who gets what fingers and mouse do.</summary>
public class PointerTests
{
    /// <summary>
    /// The expected numbers follow from these sizes. Three rows of 200 make Content 600 high in a
    /// view of 300, so List can scroll by 300. Speed is 440 wide with a Knob of 40, which leaves
    /// 400 of travel for ten steps of 40. Cover has the rectangle of B and comes later, so it lies
    /// over B once it is active.
    /// </summary>
    const string Pieces = """
        <Template name="Page">
          <Node>
            <Button name="A" x="0" y="0" w="200" h="100"><Image name="Face" /></Button>
            <Button name="B" x="300" y="0" w="200" h="100"><Image name="Face" /></Button>
            <Image name="Cover" x="300" y="0" w="200" h="100" active="false" />
            <ScrollRect name="List" x="0" y="200" w="400" h="300" add="Mask">
              <Image name="Back" />
              <Stack name="Content" vertical="true" Fit.height="true" h="10" anchor="wide top">
                <Button name="Row" w="400" h="200"><Image /></Button>
                <Button name="Row2" w="400" h="200">
                  <Image />
                  <Slider name="Volume" y="20" w="400" h="40" max="10" whole="true" value="2"><Image /></Slider>
                </Button>
                <Button name="Row3" w="400" h="200"><Image /></Button>
              </Stack>
              <ScrollBar name="Bar" w="8" anchor="right tall"><Image /><Image name="Thumb" /></ScrollBar>
            </ScrollRect>
            <Slider name="Speed" x="600" y="0" w="440" h="40" max="10" whole="true"><Image /><Image name="Knob" w="40" /></Slider>
          </Node>
        </Template>
        """;

    readonly World world = new(Pieces);
    readonly List<string> log = [];

    public PointerTests()
    {
        world.Open("Page");
        foreach (var button in world.Screen.GetAll<Button>())
        {
            string name = button.Node.Name;
            button.Click += () => log.Add($"{name} click");
            button.Pressed += () => log.Add($"{name} down");
            button.Released += () => log.Add($"{name} up");
        }
    }

    /// <summary>
    /// Empties the log as it reads it, so a second call in a test shows only what came after the
    /// first.
    /// </summary>
    string Happened()
    {
        string all = string.Join(", ", log);
        log.Clear();
        return all;
    }

    [Theory]
    [InlineData(false, "B click,B click")]
    [InlineData(true, "B click")]
    public void The_second_half_of_a_double_click_counts_only_for_what_got_the_first(bool turnsPage, string clicks)
    {
        var (use, first, other) = (world.Headless, world.Headless.Find("Page/B"), world.Headless.Find("Page/A"));
        use.Click("Page/B");
        // Puts A under the resting pointer in place of B, so the second press, marked with clicks:
        // 2, lands on a button that never got the first.
        if (turnsPage) (first.Active, other.Pos) = (false, first.Pos);
        use.Run();
        var input = use.Scene.Input;
        input.Pointer(InputState.Mouse, PointerPhase.Down, input.MousePosition, clicks: 2);
        input.Pointer(InputState.Mouse, PointerPhase.Up, input.MousePosition);
        use.Run();
        Assert.Equal(clicks, string.Join(',', log.Where(line => line.EndsWith("click"))));
    }

    [Fact]
    public void Two_fingers_press_two_buttons_and_the_release_goes_where_the_press_went()
    {
        var use = world.Headless;
        use.Press("Page/A", 0);
        use.Press("Page/B", 1);
        use.Release(0);
        Assert.Equal("A down, B down, A up, A click", Happened());
        // Takes finger 1 down by 600, off B. B still gets the release, but no click.
        use.Move(1, new(0, -600));
        use.Release(1);
        Assert.Equal("B up", Happened());
    }

    [Fact]
    public void What_is_covered_hidden_or_disabled_is_not_clicked()
    {
        var use = world.Headless;
        use.Find("Page/Cover").Active = true;
        Assert.Contains("covered by", Assert.Throws<HeadlessException>(() => use.Click("Page/B")).Message);
        use.Find("Page/Cover").Add<CanvasGroup>().BlocksPointers = false;
        use.Click("Page/B");
        // Click does not throw for a disabled button; the press just has no effect, so the log
        // holds one click only.
        use.Find("Page/B").Get<Button>()!.Interactable = false;
        use.Click("Page/B");
        Assert.Equal("B down, B up, B click", Happened());
        // What a mask cuts off is out of reach.
        Assert.Throws<HeadlessException>(() => use.Click("Page/List/Content/Row3"));
    }

    [Fact]
    public void Dragging_a_list_scrolls_it_and_clicks_nothing()
    {
        var use = world.Headless;
        var list = use.Find("Page/List").Get<ScrollRect>()!;
        use.Press("Page/List/Content/Row");
        // 5 is too little to count as a drag. Once the finger goes on by 120, the list catches up
        // on the whole way, 5 + 120 = 125.
        use.Move(0, new(0, 5));
        Assert.Equal(0, list.Offset.Y);
        use.Move(0, new(0, 120));
        Assert.Equal(125, list.Offset.Y, 0.1);
        use.Release();
        Assert.Equal("Row down, Row up", Happened());
        // The list runs on after the release and stops at its end, 600 - 300 = 300, which brings
        // Row3 inside the mask.
        use.Seconds(2);
        Assert.Equal(300, list.Offset.Y, 0.1);
        use.Click("Page/List/Content/Row3");
        Assert.Equal("Row3 down, Row3 up, Row3 click", Happened());
        world.Scene.Input.Scroll(new(0, 1));
        use.Run();
        Assert.Equal(188, list.Offset.Y, 0.1);
    }

    /// <summary>
    /// A long press needs a listener, a rest of more than 0.4 and at most 0.5 seconds, and a finger
    /// that stays about where it was: 5 aside is still a rest, 30 is not. Where one of these is
    /// missing, the release gives an ordinary click, even after a whole second.
    /// </summary>
    [Theory]
    [InlineData(true, 0.4f, 0, "A down, A up, A click")]
    [InlineData(true, 0.5f, 5, "A down, A long, A up")]
    [InlineData(true, 1, 30, "A down, A up, A click")]
    [InlineData(false, 1, 0, "A down, A up, A click")]
    public void A_press_that_rests_is_a_long_one_and_no_click(bool listens, float seconds, float moved, string happened)
    {
        var use = world.Headless;
        if (listens) use.Find("Page/A").Get<Button>()!.LongPressed += () => log.Add("A long");
        use.Press("Page/A");
        use.Move(0, new(moved, 0));
        use.Seconds(seconds);
        use.Release();
        Assert.Equal(happened, Happened());
    }

    [Fact]
    public void Without_multi_touch_a_second_finger_does_nothing_even_after_the_first_has_left()
    {
        var use = world.Headless;
        use.Scene.Input.MultiTouch = false;
        use.Press("Page/A", 0);
        use.Press("Page/B", 1);
        use.Release(0);
        // Finger 1 stays ignored though it is the only one left. It has to leave and press anew
        // before B hears of it.
        use.Release(1);
        Assert.Equal("A down, A up, A click", Happened());
        use.Press("Page/B", 1);
        Assert.Equal("B down", Happened());
    }

    [Fact]
    public void The_thumb_of_a_list_follows_the_pointer()
    {
        world.Headless.Run();
        world.Headless.Press("Page/List/Bar/Thumb");
        // The thumb follows though the pointer is 50 beside the narrow bar. Content is twice as
        // high as the view, so 60 down on the bar is 60 * 600 / 300 = 120 in the list.
        world.Headless.Move(0, new(-50, -60));
        world.Headless.Release();
        world.Headless.Seconds(1);
        Assert.Equal(120, world.Headless.Find("Page/List").Get<ScrollRect>()!.Offset.Y, 0.1);
    }

    [Fact]
    public void A_button_that_is_hidden_right_after_a_click_comes_back_in_its_full_size()
    {
        var button = world.Headless.Find("Page/A");
        world.Scene.Input.Pointer(InputState.Mouse, PointerPhase.Down, new(20, 700));
        world.Headless.Seconds(0.2f);
        Assert.True(button.Scale.X < 1);
        world.Scene.Input.Pointer(InputState.Mouse, PointerPhase.Up, new(20, 700));
        world.Headless.Run();
        // Hides the button one frame after the release, while it may still be growing back from
        // its pressed size.
        button.Active = false;
        button.Active = true;
        world.Headless.Seconds(1);
        Assert.Equal(Vector3.One, button.Scale);
    }

    [Fact]
    public void A_handler_that_fails_stops_nothing_however_it_was_reached()
    {
        var (use, input) = (world.Headless, world.Scene.Input);
        use.Find("Page/List/Content/Row").Get<Button>()!.Click += () => throw new InvalidOperationException();
        use.Find("Page/List").Get<ScrollRect>()!.Scrolled += () => throw new InvalidOperationException();
        use.Click("Page/List/Content/Row");
        // Row has the focus after the click, so Return and the gamepad's A reach the same failing
        // handler. With the click and the scroll that makes four errors.
        use.Tap(Key.Return);
        input.GamepadFound(1, "Pad");
        input.Gamepad(1, PadButton.A, true);
        input.Scroll(new(0, -0.1f));
        use.Run();
        Assert.Equal(4, world.Errors.Count);
    }

    [Fact]
    public void A_slider_follows_the_finger_in_whole_steps_and_tells_once_a_value()
    {
        var slider = world.Headless.Find("Page/Speed").Get<Slider>()!;
        slider.Changed += value => log.Add($"{value}");
        slider.Released += () => log.Add("released");
        // Tells no Changed, so the press in the middle, a change from 4 to 5, is the first entry
        // in the log.
        slider.SetSilently(4);
        world.Headless.Press("Page/Speed");
        // 3 is less than half a step and changes nothing. 3 + 117 = 120 is three steps, so 8, and
        // 900 runs past the end and stops at 10. The 99 below is cut to 10 as well, which is no
        // change and is not told.
        world.Headless.Move(0, new(3, 0));
        world.Headless.Move(0, new(117, 0));
        world.Headless.Move(0, new(900, 300));
        world.Headless.Release();
        slider.Value = 99;
        Assert.Equal("5, 8, 10, released", Happened());
        world.Headless.Tap(Key.Left);
        Assert.Equal("9, released", Happened());
        slider.Max = 18;
        Assert.Equal(0.5f, slider.Node["Knob"].AnchorMin.X);
    }

    /// <summary>
    /// For a finger the direction decides. Moving up scrolls the list and the slider hears nothing;
    /// moving along gives (200 + 90) / 400 * 10 = 7.25, so 7, without a 5 first. A tap or a mouse
    /// goes to the slider, and so does a finger moving up when Row2 is alone, as 200 in a view of
    /// 300 leaves nothing to scroll.
    /// </summary>
    [Theory]
    [InlineData("moves across", 0, 0, 90, 90, "")]
    [InlineData("moves along", 0, 90, 0, 0, "pressed, 7, released")]
    [InlineData("taps", 0, 0, 0, 0, "pressed, 5, released")]
    [InlineData("is a mouse", InputState.Mouse, 0, 90, 0, "pressed, 5, released")]
    [InlineData("finds a list that is too short", 0, 0, 90, 0, "pressed, 5, released")]
    [InlineData("finds the slider disabled", 0, 0, 90, 90, "")]
    public void A_finger_that_moves_across_a_slider_scrolls_its_list(string what, int id, int right, int up, int scrolled, string happened)
    {
        var use = world.Headless;
        const string path = "Page/List/Content/Row2/Volume";
        var slider = use.Find(path).Get<Slider>()!;
        slider.Pressed += () => log.Add("pressed");
        slider.Changed += value => log.Add($"{value}");
        slider.Released += () => log.Add("released");
        slider.Interactable = what != "finds the slider disabled";
        use.Find("Page/List/Content/Row").Active = what != "finds a list that is too short";
        use.Find("Page/List/Content/Row3").Active = what != "finds a list that is too short";
        use.Run();
        use.Press(path, id);
        use.Move(id, new(right, up));
        Assert.Equal(scrolled, use.Find("Page/List").Get<ScrollRect>()!.Offset.Y, 0.1);
        use.Release(id);
        Assert.Equal(happened, Happened());
    }

    /// <summary>Else the second one would move it after it has been let go, and a claw would go on rising.</summary>
    [Fact]
    public void A_slider_follows_one_finger_at_a_time()
    {
        var (use, slider) = (world.Headless, world.Headless.Find("Page/Speed").Get<Slider>()!);
        // Sets the value back on release, so whatever a second finger did afterwards would show as
        // a value other than 0.
        slider.Released += () => slider.Value = 0;
        use.Press("Page/Speed", 0);
        use.Press("Page/Speed", 1);
        use.Move(1, new(100, 0));
        Assert.Equal(5, slider.Value);
        use.Release(0);
        use.Move(1, new(100, 0));
        use.Release(1);
        Assert.Equal(0, slider.Value);
        slider.Changed += value => log.Add($"{value}");
        use.Press("Page/Speed", 0);
        use.Press("Page/Speed", 1);
        use.Release(0);
        use.Release(1);
        Assert.Equal("5, 0", Happened());
    }

    [Fact]
    public void Losing_the_window_lets_go_of_everything()
    {
        world.Headless.Press("Page/A");
        world.Scene.Input.Press(Key.W);
        world.Headless.Run();
        Assert.True(world.Scene.Input.IsHeld(Key.W));
        world.Scene.Input.Focus(false);
        world.Headless.Run();
        // A gets its release but no click, and W counts as gone up although no key release was
        // sent.
        Assert.Equal("A down, A up", Happened());
        Assert.True(world.Scene.Input.WentUp(Key.W) && world.Scene.Input.Held.Count == 0);
    }
}
