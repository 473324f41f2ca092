/*
 * Checks the prompts InfoShow puts on the screen: their texts, answers, keys, scrolling, causes
 * and limits. Answers write into `log`, and `locks` keeps the balance of the lock events that
 * prompts send. The helpers look at the last child of the prompt layer, which is the newest
 * prompt. Answered prompts fade for a moment before they leave the layer, so the waits between the
 * steps decide which one is the newest.
 */
using Engine;
using Wheelhouse.Frame;

namespace App.Tests.Frame;

/// <summary>What the user is asked, answered by hand.</summary>
public class PromptTests : FrameTest
{
    readonly List<object> log = [];
    /// <summary>
    /// Goes up with each lock event carrying true and down with each carrying false. It equals the
    /// number of prompts still holding the robot, and 0 means all have let go.
    /// </summary>
    int locks;

    public PromptTests()
    {
        StartToMenu();
        EventMachine.Register(CommonEventID.Event_RobotLockControl, args => locks += (bool)args[0]! ? 1 : -1);
    }

    static IReadOnlyList<Node> Prompts => InfoShow.Layer?.Children ?? [];

    /// <summary>
    /// Needs at least one open prompt; with none, the index from the end throws.
    /// </summary>
    static string Shown(string path) => Prompts[^1].Get<Text>($"Card/{path}").Value;

    static float ListOffset => Prompts[^1].Get<ScrollRect>("Card/MultiSelect/List").Offset.Y;

    /// <summary>Clicks a part of the newest prompt, perhaps more often than needed.</summary>
    void Click(string path, int times = 1)
    {
        Headless.Seconds(0.2f);
        // Taken once before the clicks, so repeated ones land on the same spot even when the
        // prompt goes and another becomes the newest.
        var place = Prompts[^1][$"Card/{path}"].WorldPosition;
        for (int i = 0; i < times; i++)
        {
            Scene.Input.Pointer(InputState.Mouse, PointerPhase.Down, new(place.X, place.Y));
            Scene.Input.Pointer(InputState.Mouse, PointerPhase.Up, new(place.X, place.Y));
            Headless.Run();
        }
    }

    [Fact]
    public void Each_prompt_has_its_own_text_and_answer_however_they_follow_each_other()
    {
        // "two" is opened from inside the answer to "one", so a prompt must stand being followed
        // by another while it closes. Without labels of its own, "one" shows the common text keys.
        InfoShow.ShowSelectPrompt("one", () =>
        {
            log.Add("one");
            InfoShow.ShowPrompt("two", () => log.Add("two"), "Title", "Go on");
        }, () => log.Add("no"));
        Assert.Equal(("one", "common_popup_title_tip", "common_confirm", "common_cancel"),
            (Shown("Short/ContentText"), Shown("Title"), Shown("Panel/OKButton/Content/Label"), Shown("Panel/CancelButton/Content/Label")));
        Click("Panel/OKButton");
        // "one" is answered but still fading, so both are counted. After 0.2 s it has left and
        // "three" takes its place in the list.
        Assert.Equal(2, Prompts.Count);
        Headless.Seconds(0.2f);
        InfoShow.ShowSelectPrompt("three", null, () => log.Add("three"));
        Assert.Equal(["two", "three"], Prompts.Select(prompt => prompt.Get<Text>("Card/Short/ContentText").Value));
        // The second click hits a prompt that is already answered. It must neither answer "three"
        // again nor reach "two" beneath it; the order one, three, two in the log proves both.
        Click("Panel/CancelButton", times: 2);
        Headless.Seconds(0.2f);
        // "two" still has its own title and label after "three" came and went, and it alone holds
        // the lock.
        Assert.Equal(("Title", "Go on", 1), (Shown("Title"), Shown("Panel/OKButton/Content/Label"), locks));
        Click("Panel/OKButton");
        Headless.Seconds(0.2f);
        Assert.Equal(["one", "three", "two"], log);
        Assert.Equal((0, false), (locks, UIViewRoot.ViewIsExist(ModuleType.MT_InfoShow)));
    }

    [Fact]
    public void Keys_answer_the_newest_prompt_and_go_back_to_where_they_were()
    {
        // The menu is switched off and the logo view gets a template with a single button, so the
        // keys have only that button and the prompts to work on.
        Headless.Find("ViewMenu").Active = false;
        Scene.Templates.Load("""<Node><Button name="Ask" w="90" h="90"><Image /></Button></Node>""", "ViewLogo.xml");
        CommonEvents.OpenView(ModuleType.MT_Logo);
        Headless.Find("ViewLogo/Ask").Get<Button>()!.Click += () =>
            InfoShow.ShowSelectPrompt("?", () => log.Add("yes"), () => log.Add("no"));
        Scene.Focus.Set(Headless.Find("ViewLogo/Ask").Get<Button>());
        // Return opens the question from the button and the next Return says yes. The third opens
        // it again, which works only if the focus went back to the button, and Escape says no.
        foreach (var key in (Key[])[Key.Return, Key.Return, Key.Return, Key.Escape])
        {
            Headless.Tap(key);
            Headless.Seconds(0.3f);
        }
        InfoShow.ShowPrompt("!", () => log.Add("seen"));
        // A prompt with a single button takes Escape as that button's answer.
        Headless.Tap(Key.Escape);
        Assert.Equal(["yes", "no", "seen"], log);
    }

    [Fact]
    public void A_list_shows_what_is_chosen_and_tells_the_choice()
    {
        // Each case gives the number of entries, the chosen one and the expected scroll offset.
        // The first entry, or a list of only four, needs no scrolling.
        foreach (var (count, selected, offset) in new[] { (10, 8, 698), (10, 3, 326), (10, 0, 0), (4, 3, 0) })
        {
            InfoShow.ShowMultiSelectPrompt([.. Enumerable.Range(0, count).Select(i => $"Entry {i}")], selected, choice => log.Add(choice));
            // The offset has to be right at once and still be so 0.3 s later, so that the list
            // doesn't jump after opening.
            Assert.Equal(offset, ListOffset);
            Headless.Seconds(0.3f);
            Assert.Equal(offset, ListOffset);
        }
        // The newest prompt is the one with four entries: Cell2 is chosen there and gives 2. The
        // next one down is left as it opened, with entry 0, so the log reads 2, 0.
        Click("MultiSelect/List/Content/Cell2");
        Click("Panel/OKButton");
        Headless.Seconds(0.2f);
        Click("Panel/OKButton");
        Assert.Equal([2, 0], log);
    }

    [Fact]
    public void A_long_message_scrolls_and_every_card_fits_on_the_screen()
    {
        foreach (var (length, isLong) in new[] { (10, false), (500, false), (1000, true), (5000, true) })
        {
            // "wheel " has six characters, so a length of 1000 gives 166 repetitions or 996
            // characters. The switch to the scrolling content lies somewhere between 500 and 1000.
            InfoShow.ShowPrompt(string.Concat(Enumerable.Repeat("wheel ", length / 6)));
            Headless.Run();
            Assert.Equal(isLong, Prompts[^1]["Card/LongContent"].Shown);
            Assert.InRange(Prompts[^1]["Card"].Height, 300, 800);
        }
        Headless.Seconds(0.2f);
        Assert.True(Prompts[^1]["Card/LongContent/Face/ContentTextRect/Bar"].Shown);

        // Few characters but thirty lines: the height of the text, too, must lead to scrolling
        // rather than to a card taller than 800.
        InfoShow.ShowPrompt(string.Join('\n', Enumerable.Range(1, 30)), () => log.Add("read"));
        Headless.Seconds(0.2f);
        Assert.InRange(Prompts[^1]["Card"].Height, 300, 800);
        // Up at the very top must do no harm, twelve times Down scrolls past 500, and Return still
        // answers the prompt after all that scrolling.
        foreach (var key in Enumerable.Repeat(Key.Down, 12).Prepend(Key.Up).Append(Key.Return)) Headless.Tap(key);
        Assert.True(Prompts[^1].Get<ScrollRect>("Card/LongContent/Face/ContentTextRect").Offset.Y > 500);
        Assert.Equal(["read"], log);
    }

    [Fact]
    public void A_prompt_with_a_cause_comes_once_and_goes_with_it()
    {
        bool lost = true;
        // `until` turns true when the cause is over. The prompt then has to close by itself,
        // without running its answer.
        void Tell(string text) => InfoShow.ShowPrompt(text, () => log.Add("read"), until: () => !lost);
        string Texts() => string.Join(' ', Prompts.Select(prompt => prompt.Get<Text>("Card/Short/ContentText").Value));
        InfoShow.ShowPrompt("other");
        // The same text three times makes one prompt, while "late" is another text and gets its
        // own.
        for (int i = 0; i < 3; i++) Tell("lost");
        Tell("late");
        Headless.Seconds(1);
        Assert.Equal("other lost late", Texts());
        Click("Panel/OKButton");
        Tell("late");   // the first one has been read, though it still fades
        // With the cause gone both "lost" and "late" vanish, and "other", which has no cause,
        // stays. The log keeps its single "read", so closing this way is no answer.
        lost = false;
        Headless.Seconds(0.3f);
        Assert.Equal("other", Texts());
        // Once the cause is back, the same text may be shown again.
        lost = true;
        Tell("lost");
        Assert.Equal("other lost", Texts());
        Assert.Equal(["read"], log);
    }

    [Fact]
    public void Too_many_are_refused_and_a_change_of_state_ends_them_all()
    {
        ExpectErrors("弹窗过多");
        InfoShow.EnablePrompt = false;
        Assert.Null(InfoShow.ShowPrompt("disabled"));
        InfoShow.EnablePrompt = true;
        // Of 31 prompts the last is refused and logged, which leaves 30 prompts and 30 locks.
        // `Log` is the application's log, `log` the answers given.
        for (int i = 0; i < 31; i++) InfoShow.ShowPrompt($"{i}", () => log.Add(i));
        Assert.Equal((30, 30), (Prompts.Count, locks));
        Assert.Contains("Error: 弹窗过多:30", Log);
        // Logging out closes all of them and gives back each lock, but runs none of the answers.
        EventMachine.SendEvent(CommonEventID.Event_Logic_Logout);
        Headless.Seconds(1);
        Assert.Equal((0, 0), (Prompts.Count, locks));
        Assert.Empty(log);
    }
}
