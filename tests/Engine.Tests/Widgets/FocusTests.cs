/*
 * Opens a page and prompts above it, feeds keys, gamepad and pointer through the scene's input,
 * and watches where the focus goes and which buttons are pressed. Listen writes the name of each
 * clicked button into the log, and Focused names the widget that holds the focus. Input takes
 * effect when the headless world runs a frame, so a Press or Gamepad call is followed by a Run
 * before anything is checked.
 */
namespace Engine.Tests.Widgets;

/// <summary>Using a page by keyboard and gamepad alone.</summary>
public class FocusTests
{
    /// <summary>
    /// Left, Volume and Off form a row with Below under it; Off is disabled and must be skipped.
    /// Back and No are the buttons that Escape presses.
    /// </summary>
    const string Pieces = """
        <Template name="Page">
          <Node>
            <Button name="Back" x="0" y="0" w="80" h="80" cancels="true"><Image /></Button>
            <Button name="Left" x="0" y="300" w="300" h="80"><Image /></Button>
            <Slider name="Volume" x="400" y="300" w="300" h="80"><Image /></Slider>
            <Button name="Off" x="800" y="300" w="300" h="80" interactable="false"><Image /></Button>
            <Button name="Below" x="100" y="600" w="300" h="80"><Image /></Button>
          </Node>
        </Template>
        <Template name="Prompt">
          <Node><Image name="Scrim" /><Button name="No" x="500" y="500" w="100" h="80" cancels="true"><Image /></Button></Node>
        </Template>
        """;

    readonly World world = new(Pieces);
    readonly List<string> log = [];

    string Focused => world.Scene.Focus.Current?.Node.Name ?? "-";

    void Listen(Node page)
    {
        foreach (var button in page.GetAll<Button>()) button.Click += () => log.Add(button.Node.Name);
    }

    [Fact]
    public void Arrows_tab_and_sticks_go_where_one_expects()
    {
        Listen(world.Open("Page"));
        var use = world.Headless;
        List<string> way = [];
        // The first Down only gives the focus to Back, since nothing had it. The second Right is
        // spent on the slider's value, and the last Tab passes over Off to Below.
        foreach (var key in (Key[])[Key.Down, Key.Down, Key.Right, Key.Right, Key.Down, Key.Up, Key.Tab, Key.Tab])
        {
            use.Tap(key);
            way.Add(Focused);
        }
        // The slider keeps left and right for itself.
        Assert.Equal(["Back", "Left", "Volume", "Volume", "Below", "Left", "Volume", "Below"], way);
        Assert.Equal(0.1f, use.Find("Page/Volume").Get<Slider>()!.Value, 0.001f);
        use.Tap(Key.Return);
        world.Scene.Input.GamepadFound(7, "Pad");
        // The stick moves the focus up from Below to Left, and A presses it there. It is centred
        // again first, so that it does not move on.
        world.Scene.Input.Gamepad(7, PadAxis.LeftY, 1);
        use.Run(2);
        world.Scene.Input.Gamepad(7, PadAxis.LeftY, 0);
        world.Scene.Input.Gamepad(7, PadButton.A, true);
        use.Run();
        Assert.Equal(["Below", "Left"], log);
        Assert.True(world.Scene.Focus.Visible);
        use.Click("Page/Back");
        Assert.False(world.Scene.Focus.Visible);
    }

    [Fact]
    public void A_held_cross_steps_once_and_after_a_while_again_and_again()
    {
        var slider = world.Open("Page").Get<Slider>("Volume");
        slider.Max = 255;
        slider.Whole = true;
        world.Scene.Focus.Set(slider);
        world.Scene.Input.GamepadFound(7, "Pad");
        (bool Down, float Seconds, int Value)[] steps = [(true, 0.3f, 1), (false, 1, 1), (true, 1, 7), (false, 1, 7)];
        // 0.3 s is too short to repeat, so the first press gives one step. Held for a whole
        // second, the cross gives six, one at once and five repeats, from 1 to 7. Nothing moves
        // while it is released.
        foreach (var (down, seconds, value) in steps)
        {
            world.Scene.Input.Gamepad(7, PadButton.Right, down);
            world.Headless.Seconds(seconds);
            Assert.Equal(value, slider.Value);
        }
    }

    [Fact]
    public void Escape_presses_the_cancel_button_of_the_topmost_page_once()
    {
        Listen(world.Open("Page"));
        var prompt = world.Open("Prompt");
        Listen(prompt);
        // The prompt is gone within the first press, so the repeats that follow find the page on
        // top and must still not press its Back.
        prompt.Get<Button>("No").Click += prompt.DestroyNow;
        world.Scene.Input.Press(Key.Escape);
        world.Headless.Run();
        // A key held down repeats.
        for (int i = 0; i < 5; i++)
        {
            world.Scene.Input.Press(Key.Escape);
            world.Headless.Run();
        }
        Assert.Equal(["No"], log);
        // The key is still down from the loop, so the first tap is one more repeat and ends in its
        // release; the second is a fresh press and reaches Back.
        world.Headless.Tap(Key.Escape);
        world.Headless.Tap(Key.Escape);
        Assert.Equal(["No", "Back"], log);
    }

    [Fact]
    public void What_a_prompt_covers_is_out_of_reach_until_it_has_gone()
    {
        var page = world.Open("Page");
        Listen(page);
        // Being uncovered must not make it reachable: the prompt shuts out the page as a whole.
        page["Below"].Pos += new System.Numerics.Vector2(5000, 0);   // slid off the screen, where no scrim reaches
        world.Headless.Tap(Key.Tab);
        var prompt = world.Open("Prompt");
        world.Headless.Tap(Key.Return);
        Assert.Empty(log);
        world.Headless.Tap(Key.Tab);
        world.Headless.Tap(Key.Tab);
        Assert.Equal("No", Assert.Single(world.Scene.Focus.Reachable()).Node.Name);
        Assert.Equal("No", Focused);
        // The focus returns to Back, where the Tab before the prompt had put it, so Return works
        // again.
        prompt.Destroy();
        world.Headless.Tap(Key.Return);
        Assert.Equal(["Back"], log);
    }

    [Fact]
    public void A_first_widget_that_appears_beneath_prompts_gets_the_focus_after_the_last_of_them()
    {
        // The button asks for the focus as the first one when it appears, but by then two prompts
        // lie above it.
        var below = world.Scene.Open("Page", world.Screen)["Below"];   // hidden before it has started
        below.Active = false;
        below.Get<Button>()!.First = true;
        Node[] prompts = [world.Open("Prompt"), world.Open("Prompt")];
        foreach (var prompt in prompts) world.Scene.Focus.Set(prompt.Get<Button>("No"));
        below.Active = true;
        foreach (var prompt in Enumerable.Reverse(prompts))
        {
            world.Headless.Run(2);
            // Compares nodes, not names, because both prompts have a button called No.
            Assert.Same(prompt["No"], world.Scene.Focus.Current!.Node);
            prompt.Destroy();
        }
        world.Headless.Run(2);
        Assert.Equal("Below", Focused);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_a_driver_opens_shows_the_focus_unless_a_pointer_opened_it(bool byKey)
    {
        var focus = world.Scene.Focus;
        world.Open("Page");
        focus.Navigates = false;
        // Tab is pressed and not released, so the second press further down counts as a repeat and
        // must not pass for fresh use of the keyboard.
        world.Scene.Input.Press(Key.Tab);
        world.Headless.Run();
        if (byKey) world.Headless.Tap(Key.Escape);
        else world.Headless.Click("Page/Left");
        world.Scene.Input.Press(Key.Tab);   // held for the pointer, it repeats
        world.Headless.Run();
        Assert.False(focus.Visible);
        focus.Navigates = true;
        // While Navigates was false the focus stayed hidden either way; turning it on reveals
        // whether a key or the pointer was used last.
        Assert.Equal(byKey, focus.Visible);
    }
}
