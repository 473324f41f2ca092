/*
 * Sends keys, text, pointers and input method compositions to one field on a page and compares its
 * value, the text shown and the events it raised. The constructor opens the page and logs Changed,
 * Submitted and Ended with their values, in the order they come. Calls on Use act as a user would,
 * while calls on the scene's Input queue single events, which lets several fall into one frame
 * before Run.
 */
namespace Engine.Tests.Widgets;

/// <summary>Typing and editing, as a person does it.</summary>
public class InputFieldTests
{
    /// <summary>
    /// The area begins 20 units inside a field of 400; the scrolling tests count on the 360 units
    /// that remain for text.
    /// </summary>
    const string Pieces = """
        <Template name="Page">
          <Node>
            <InputField name="Name" x="0" y="0" w="400" h="80">
              <Image name="Face" />
              <Node name="Area" x="20" add="Mask">
                <TextMarks name="Marks" /><Text name="Text" fontSize="20" vertical="Start" /><Text name="Hint" text="Name" />
              </Node>
            </InputField>
            <Button name="OK" x="0" y="200" w="200" h="80"><Image /></Button>
          </Node>
        </Template>
        """;

    readonly World world = new(Pieces);
    readonly InputField field;
    readonly List<string> log = [];

    public InputFieldTests()
    {
        field = world.Open("Page").Get<InputField>("Name");
        field.Changed += value => log.Add($"changed {value}");
        field.Submitted += value => log.Add($"submitted {value}");
        field.Ended += value => log.Add($"ended {value}");
    }

    Headless Use => world.Headless;

    [Fact]
    public void Keys_that_come_within_one_frame_each_go_with_what_was_held_at_their_moment()
    {
        Use.Click("Page/Name");
        Use.Type("Ann");
        // Control+A selects "Ann", "Bo" replaces it, Left steps before the "o" and "R" goes in
        // there. If the keys held at the end of the frame were applied to all events, control
        // would already be up and nothing would be selected.
        var input = Use.Scene.Input;
        input.Press(Key.LeftControl);
        input.Press(Key.A);
        input.Release(Key.LeftControl);
        input.Type("Bo");
        input.Press(Key.Left);
        input.Press(Key.LeftShift);
        input.Type("R");
        Use.Run();
        Assert.Equal("BRo", field.Value);
    }

    [Fact]
    public void Only_a_finger_that_taps_asks_for_keys()
    {
        // Four ways to touch the field follow: a finger's tap asks, while a mouse click, a finger
        // that drags and a press broken off by the window losing focus do not.
        int asked = 0;
        field.KeysWanted += () => asked++;
        Use.Press("Page/Name");
        Use.Release();
        Assert.Equal((1, true), (asked, field.Editing));

        Use.Click("Page/Name");
        Use.Press("Page/Name");
        Use.Move(0, new(100, 0));
        Use.Release();
        Use.Press("Page/Name");
        Use.Scene.Input.Focus(false);
        Use.Run();
        Assert.Equal(1, asked);
    }

    [Fact]
    public void Typing_selecting_and_the_clipboard()
    {
        Use.Click("Page/Name");
        Use.Type("Ann 🚀");
        // The rocket is two chars in a string, and one Backspace has to remove both.
        Use.Tap(Key.Backspace);
        Use.Tap(Key.LeftControl, Key.Left);
        Use.Type("-");
        Assert.Equal("-Ann ", field.Value);
        // Selects "Ann " from behind the dash to the end; cut once and pasted twice, it stands
        // there double.
        Use.Tap(Key.LeftShift, Key.End);
        Use.Tap(Key.LeftControl, Key.X);
        Use.Tap(Key.LeftControl, Key.V);
        Use.Tap(Key.LeftControl, Key.V);
        Assert.Equal("-Ann Ann ", field.Value);
        Use.Tap(Key.LeftControl, Key.A);
        // A field of one line drops the line break, so "Bob" remains.
        Use.Type("Bo\nb");
        Assert.Equal("Bob", field.Value);
        log.Clear();
        Use.Tap(Key.Return);
        Assert.Equal(["submitted Bob", "ended Bob"], log);
        // Return has ended the editing, so this text goes nowhere.
        Use.Type("lost");
        Assert.Equal("Bob", field.Value);
    }

    [Fact]
    public void Keys_that_come_and_go_within_one_frame_keep_their_modifiers()
    {
        Use.Click("Page/Name");
        world.Scene.Clipboard = "pasted";
        foreach (var key in (Key[])[Key.LeftControl, Key.V]) world.Scene.Input.Press(key);
        foreach (var key in (Key[])[Key.V, Key.LeftControl]) world.Scene.Input.Release(key);
        // Backspace goes down before control, so it takes one letter and not the whole word.
        Use.Tap(Key.Backspace, Key.LeftControl);
        Assert.Equal("paste", field.Value);
    }

    [Fact]
    public void A_password_hides_its_text_and_never_reaches_the_clipboard()
    {
        field.Password = true;
        field.MaxLength = 4;
        world.Scene.Clipboard = "old";
        Use.Click("Page/Name");
        // The limit of 4 cuts "secret" to "secr", and the copy below must leave the clipboard as
        // it was.
        Use.Type("secret");
        Assert.Equal(("secr", "••••"), (field.Value, Use.Text("Page/Name/Area/Text")));
        Use.Tap(Key.LeftControl, Key.A);
        Use.Tap(Key.LeftControl, Key.C);
        Assert.Equal("old", world.Scene.Clipboard);
    }

    [Fact]
    public void Long_text_scrolls_with_the_caret_and_the_mouse_places_it()
    {
        Use.Click("Page/Name");
        Use.Type(new string('x', 100));
        var text = Use.Find("Page/Name/Area/Text");
        // 100 characters of 10 units need 1000, of which 360 fit, so the text has to move left by
        // about 640 for the caret to be seen.
        Assert.True(text.Pos.X < -600);
        Use.Tap(Key.Home);
        Assert.Equal(0, text.Pos.X, 0.1);
        // The middle of a field of 360 units lies before the 19th character of 10 units.
        Use.Click("Page/Name");
        Use.Type("|");
        Assert.Equal(18, field.Value.IndexOf('|'));
    }

    [Theory]
    [InlineData(2, false, "one two three four X")]
    [InlineData(3, false, "X")]
    [InlineData(2, true, "X")]
    public void A_double_click_selects_a_word_and_a_third_one_all(int clicks, bool password, string left)
    {
        field.Value = "one two three four five";
        field.Password = password;
        // The pointer lands on "five". A double click replaces that word, but in a password it
        // takes everything, as if the dots were a single word.
        world.Scene.Input.Pointer(InputState.Mouse, PointerPhase.Down, new(155, 700), clicks: clicks);
        Use.Type("X");
        Assert.Equal(left, field.Value);
    }

    [Fact]
    public void Several_lines_are_walked_through_also_empty_ones_and_scroll_with_the_caret()
    {
        field.Lines = true;
        var text = Use.Find("Page/Name/Area/Text");
        Use.Click("Page/Name");
        Use.Type("one\n\ntwo\nthree\nfour\nfive");
        // With the caret in the last line, the text has moved up by all that does not fit into the
        // 80 units of the field.
        Assert.Equal(text.Get<Text>()!.WantedHeight(360) - 80, text.Pos.Y, 0.1);
        // Three lines up from "five" is "two". The next Up stops in the empty line, which takes
        // the "-", and another reaches "one", where the text is back at its top.
        foreach (var key in (Key[])[Key.Up, Key.Up, Key.Up, Key.Home]) Use.Tap(key);
        Use.Type("<");
        Use.Tap(Key.Up);
        Use.Type("-");
        Use.Tap(Key.Up);
        Use.Tap(Key.End);
        Use.Type(">");
        Assert.Equal(("one>\n-\n<two\nthree\nfour\nfive", 0), (field.Value, MathF.Round(text.Pos.Y)));
    }

    [Fact]
    public void Composed_text_shows_before_it_counts()
    {
        Use.Click("Page/Name");
        Use.Type("你");
        // Composed letters are displayed at the caret but are not part of Value until they are
        // typed or the composition is cut short.
        world.Scene.Input.Compose("hao");
        Use.Run(2);
        Assert.Equal(("你", "你hao"), (field.Value, Use.Text("Page/Name/Area/Text")));
        Use.Type("好");
        Assert.Equal(("你好", "你好"), (field.Value, Use.Text("Page/Name/Area/Text")));
        world.Scene.Input.Compose("녕");
        Use.Run(2);
        // Leaving the field keeps the unfinished composition, and Ended already reports the value
        // with it.
        Use.Click("Page/OK");
        Assert.Equal(("你好녕", "ended 你好녕"), (field.Value, log[^1]));
        Use.Click("Page/Name");
        Use.Type("녕");   // the input method's own, too late
        Assert.Equal("你好녕", field.Value);
        // After a key press the same character is ordinary typing again and is no longer taken for
        // the late echo.
        Use.Tap(Key.End);
        Use.Type("녕");
        Assert.Equal("你好녕녕", field.Value);
        world.Scene.Input.Compose("안");
        Use.Run(2);
        // A click within the field also settles the composition, before the caret moves.
        Use.Click("Page/Name");
        Use.Tap(Key.Home);
        Use.Type("-");
        Assert.Equal("-你好녕녕안", field.Value);
        world.Scene.Input.Compose("녕");
        Use.Run(2);
        Use.Tap(Key.Tab);
        Use.Type("녕");   // too late again
        Assert.Equal(("-녕你好녕녕안", "ended -녕你好녕녕안"), (field.Value, log[^1]));
    }

    /// <summary>What an input method makes of letters would go unseen behind the dots; an accent is part of the letter that follows.</summary>
    [Theory]
    [InlineData("nihao", "你好", "")]
    [InlineData("녕", "녕", "")]
    [InlineData("´", "é", "é")]
    public void A_password_takes_no_composed_words(string composed, string typed, string taken)
    {
        field.Password = true;
        Use.Click("Page/Name");
        Use.Type("a");
        world.Scene.Input.Compose(composed);
        Use.Run(2);
        // One dot for the "a" and one for each composed character, so even a refused word is seen
        // while it is being composed.
        Assert.Equal(new string('•', 1 + composed.Length), Use.Text("Page/Name/Area/Text"));
        // Queued without a frame of its own, so the digits follow directly; they must be kept even
        // where the composed word is refused.
        world.Scene.Input.Type(typed);
        Use.Type("23");
        Assert.Equal($"a{taken}23", field.Value);
    }

    [Fact]
    public void Leaving_ends_editing_once()
    {
        Use.Click("Page/Name");
        Use.Type("a");
        Use.Click("Page/OK");
        Assert.Equal(["changed a", "ended a"], log);
        // A new value set by code is told, a silent one is not, and neither is one equal to what
        // the field already holds, so "changed b" stays last.
        field.Value = "b";
        field.SetSilently("c");
        field.Value = "c";
        Assert.Equal("changed b", log[^1]);
        Assert.False(Use.Find("Page/Name/Area/Hint").Active);
    }
}
