/*
 * Plays whole visits to the lab with Chromium, the lab's pages and a linked robot, and then looks
 * at what the page shows and at what ZylLabManager has stored. Open starts the app and goes on to
 * Enter, which walks through the entrance to one card and returns a WebUser for the page. Names
 * with @ and CSS selectors address parts of the page, while Headless supplies keys and works the
 * views around it. Page, store and robot answer in their own time, so a step waits for a visible
 * result before the next one relies on it.
 */
using App.Tests.Connection;
using Engine;
using Newtonsoft.Json;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;
using Wheelhouse.Workbench;

namespace App.Tests.Lab;

/// <summary>Our pages, the real browser and the robot together, in real time.</summary>
public sealed class LabJourneyTests : LinkedTest
{
    /// <summary>
    /// xUnit makes a new instance for each test, so each gets its own Chromium, set before
    /// StartLinked runs.
    /// </summary>
    public LabJourneyTests() => App.Browser = new Chromium();

    /// <summary>Starts anew, and opens a card of the lab: Programs or Course.</summary>
    WebUser Open(string card)
    {
        StartLinked();
        return Enter(card);
    }

    /// <summary>
    /// Kept apart from Open for a test that has to fill the store between the start and the entry.
    /// </summary>
    WebUser Enter(string card)
    {
        LabPages.EnterLab(Headless);
        Headless.Choose($"EntrancePanel/Modules/{card}");
        return new(Headless);
    }

    [Fact]
    public void A_typed_program_runs_is_stored_exactly_and_opens_again_after_its_browser_was_killed()
    {
        // Holds characters that quoting or escaping on the way to the store could damage. The
        // print comes before the division by zero, so one run yields both output and an error.
        const string code = "# ä+&%'\"\\ wasd\nprint('<b>hi')\n1 / 0";
        var web = Open("Programs");
        LabWebPages.Click(web, "@python", "@new").AwaitTrue("innerWidth == 776");
        web.Click(".cm-content");
        LabWebPages.Write(Headless, web, code);
        web.Click("@run");
        web.Find("@error", "ZeroDivisionError");
        web.Find("@lines", "<b>hi");
        var program = ZylLabManager.Instance.PythonProjects[0];
        Assert.Equal(code, program.PythonCode);

        // Killing the process tree takes the page away without a chance to save. What opens again
        // afterwards can come only from the store.
        int browser = ((Chromium)App.Browser!).ProcessId!.Value;
        using (var process = System.Diagnostics.Process.GetProcessById(browser)) process.Kill(entireProcessTree: true);
        web.Await(() => Scene.FindByName("InfoShowNode") is not null, "the prompt");
        Headless.Seconds(0.5f);
        Headless.Choose(Confirm, "EntrancePanel/Modules/Programs");
        web.Click("@python");
        web.Click("@row", program.Title);
        web.Find(".cm-line", "wasd");
    }

    [Fact]
    public void What_was_done_last_is_stored_when_the_sign_in_runs_out_or_the_window_closes()
    {
        var web = Open("Programs");
        LabWebPages.Click(web, "@python", "@new", ".cm-content");
        Headless.Type("#last");
        // The text has to be in the editor before the sign-in runs out, or there would be nothing
        // to store.
        web.Find(".cm-line", "#last");
        EventMachine.SendEvent(CommonEventID.Event_Logic_TokenInvalid);
        web.Await(static () => UIViewRoot.ViewIsExist(ModuleType.MT_LoginAndRegister), "the sign-in");
        // Read without a further wait: the text must be stored by the time the sign-in is on
        // screen.
        Assert.Equal("#last", ZylLabManager.Instance.PythonProjects[0].PythonCode);

        web = Open("Course");
        web.Click("@square");
        var grip = LabWebPages.Grip(web, ".blocklyDraggable");
        // Moving a block by 90,60 is a change to the work, which sets off a save.
        web.Drag(grip, grip + new System.Numerics.Vector2(90, 60));
        // Both waits are needed. Waiting just for the end would succeed at once if the save had
        // not begun yet.
        web.Await(() => Scene.IsSaving, "unsaved work");
        web.Await(() => !Scene.IsSaving, "the last save");   // as the window does before it ends
        App.Stop();
        // A new start shows that the work outlived the app.
        StartLinked();
        Assert.NotEqual("", ZylLabManager.Instance.GetGuideWithName("square-1"));
    }

    [Fact]
    public void Keys_alone_lead_into_an_editor_and_back_and_leaving_the_text_does_not_aim_at_the_robot()
    {
        var web = Open("Programs");
        web.Find("@new");
        Headless.Tap(Key.Return);   // shows where the keys are
        web.AwaitTrue("document.activeElement.dataset.name == 'new'");
        web.Click("@python");
        web.Click("@row");
        web.Click(".cm-content");
        // Escape goes back one level at a time: from the text to the button "full", then to the
        // list, then to the lab's first page.
        Headless.Tap(Key.Escape);
        web.AwaitTrue("document.activeElement.dataset.name == 'full'");
        Headless.Tap(Key.Escape);
        web.Find("@new");
        Headless.Tap(Key.Escape);
        web.Await(() => Headless.Shows("EntrancePanel"), "the lab's first page");
        Headless.Run(2);
        // Return opens the card again without the mouse, so the entrance must still know which
        // card was chosen.
        Headless.Tap(Key.Return);
        web.Find("@new");
    }

    [Fact]
    public void A_program_is_stored_although_the_typing_never_pauses()
    {
        var web = Open("Programs");
        LabWebPages.Click(web, "@python", "@new", ".cm-content");
        // Each round types one more character and waits 0.2 seconds, so the typing goes on until
        // the condition holds. A save that waited for a longer pause would not come, and "##"
        // shows that one came in between.
        web.Await(() =>
        {
            Headless.Type("#");
            web.Seconds(0.2f);
            return ZylLabManager.Instance.PythonProjects[0].PythonCode.StartsWith("##");
        }, "a save");
    }

    [Fact]
    public void The_end_of_a_long_program_stays_in_view_when_the_window_gets_smaller()
    {
        var web = Open("Programs");
        LabWebPages.Click(web, "@python", "@new", ".cm-content");
        // 300 lines are far more than the window can show, so writing leaves the view at the end
        // of the text.
        LabWebPages.Write(Headless, web, string.Join('\n', Enumerable.Range(1, 300).Select(static i => $"# {i}")));
        int width = (int)web.Ask("innerWidth")!;
        Scene.Resize(640, 360);
        web.AwaitTrue($"innerWidth < {width}");
        web.Seconds(0.5f);
        // The last line the editor has drawn must begin above the lower edge of the smaller
        // window.
        Assert.True((bool)web.Ask("[...document.querySelectorAll('.cm-line')].at(-1).getBoundingClientRect().top < innerHeight")!);
    }

    [Fact]
    public void A_number_may_have_a_comma_and_becomes_the_nearest_that_the_robot_can_do()
    {
        var web = Open("Programs");
        LabWebPages.Click(web, "@new", "@chassis");
        var grip = LabWebPages.Grip(web, ".blocklyFlyout .robot_drive");
        web.Drag(grip, LabWebPages.Grip(web, ".blocklySvg .start") + new System.Numerics.Vector2(0, -60));
        // 99 is cut to the limit of 10, and in "0,5" the comma is a decimal point. "1,000.5" is
        // far above the limit and gives 10 again. The 0.5 between the two keeps the first
        // drive(10) from passing for the third.
        foreach (var (typed, code) in ((string, string)[])[("99", "drive(10)"), ("0,5", "drive(0.5)"), ("1,000.5", "drive(10)")])
        {
            web.Click(".blocklySvg .start .robot_drive .math_number");
            Headless.Tap(Key.LeftControl, Key.A);
            Headless.Type(typed);
            Headless.Tap(Key.Return);
            web.Await(() => ZylLabManager.Instance.BlockProjects[0].PythonCode.Contains(code), code);
        }
    }

    [Fact]
    public void What_a_step_gave_lies_in_the_row_once_it_was_thrown_away_and_joins_the_program_again()
    {
        // The same block is looked for in two places: in the row of blocks on offer and below the
        // start block of the program.
        const string given = ".robot_wait", inRow = $".blocklyFlyout {given}", inProgram = $".start {given}";
        var web = Open("Course");
        web.Click("@lights");
        // Dropping the block on the row throws it away. It must then lie there with its number 2,
        // and still do so after leaving the step and coming back.
        web.Drag(LabWebPages.Grip(web, inProgram), LabWebPages.Grip(web, ".blocklyFlyout .robot_colour"));
        web.Find(inRow, "2");
        web.Click("@back");
        web.Click("@lights");
        web.Drag(LabWebPages.Grip(web, inRow), LabWebPages.Grip(web, ".start") + new System.Numerics.Vector2(0, -40));
        web.Find(inProgram, "2");
        // The block has moved, not been copied: once it is in the program, the row no longer holds
        // it.
        web.AwaitTrue($"!document.querySelector('{inRow}')");

        web.Click("@back");
        web.Find("@lights");
        // A press of Tab makes the browser treat the focus as led by keys, which the later focus()
        // by script keeps up. Return then opens the step with a block in focus.
        Headless.Tap(Key.Tab);
        web.AwaitTrue("document.activeElement.matches(':focus-visible')");
        web.Ask("document.querySelector('[data-name=lights]').focus()");
        Headless.Tap(Key.Return);
        web.Find(".blocklyFlyout .blocklyActiveFocus");
        // The first Return picks the block up and the second sets it down, directly below the
        // colour block in the program.
        foreach (string joined in (string[])[".blocklyDragging", $".start > .robot_colour > {given}"])
        {
            Headless.Tap(Key.Return);
            web.Find(joined);
        }

        Headless.Tap(Key.M);
        web.Find(".blocklyDragging");
        web.Click(".start");   // the mouse ends a move by keys
        web.AwaitTrue("!document.querySelector('.blocklyDragging')");
    }

    [Fact]
    public void Tab_leads_through_the_numbers_of_the_block_library_and_a_page_that_hangs_can_be_left()
    {
        var web = Open("Course");
        web.Click("@square");
        web.Click(".blocklyFlyout .math_number", "1");
        // The empty entry checks the field that the click left active. The second Tab must leave
        // 0.5 in place, and Shift+Tab must lead back to 1.
        foreach (var (keys, number) in
            ((Key[], string)[])[([], "1"), ([Key.Tab], "0.5"), ([Key.Tab], "0.5"), ([Key.LeftShift, Key.Tab], "1")])
        {
            if (keys is not []) Headless.Tap(keys);
            web.AwaitTrue($"document.activeElement.value == '{number}'");
        }

        // The timer lets the call itself return before the endless loop starts. From then on the
        // page cannot answer Escape, so the way out must come from the app, by a prompt after some
        // ten seconds.
        web.View.Evaluate("setTimeout(() => { for (;;); })");
        web.Seconds(0.5f);
        Headless.Tap(Key.Escape);
        Headless.Seconds(10.5f);
        Headless.Choose(Confirm, "EntrancePanel/Modules/Course");
        web.Click("@square");
        web.Find(".blocklyFlyout .math_number");
    }

    [Fact]
    public void The_second_press_of_a_double_click_does_not_undo_the_first()
    {
        var web = Open("Programs");
        web.Click("@python");
        // The condition names what the first press brings about. The check after it shows that the
        // second press has not taken it away.
        web.DoubleClick("@import", () => web.Shows("@address"));
        Assert.True(web.Shows("@address"), "the menu closed again");

        Headless.Tap(Key.Escape);
        LabWebPages.Click(web, "@new", ".cm-content");
        // The program waits for 60 seconds, so the button still says Stop when it is checked and
        // the run cannot have ended by itself.
        LabWebPages.Write(Headless, web, "robot.wait(60)");
        web.DoubleClick("@run", () => web.Shows("@run", "Stop"));
        Assert.True(web.Shows("@run.danger"), "the run was stopped");
        web.Click("@run");
        web.Find("@run", "Run");
    }

    [Fact]
    public void A_lesson_whose_program_could_not_be_written_is_kept_by_the_next_run_and_only_once()
    {
        // Builds one note with its pitch in a shadow number block. The following note hangs inside
        // it, so the tune 0, 4, 7 is nested from the last note outwards.
        static object Note(int pitch, object? following = null) => new
        {
            type = "robot_note",
            inputs = new { pitch = new { shadow = new { type = "math_number", fields = new { NUM = pitch } } } },
            next = new { block = following },
        };
        var tune = new { type = "start", next = new { block = Note(0, Note(4, Note(7))) } };
        StartLinked();
        var store = ZylLabManager.Instance;
        int before = store.BlockProjects.Count;
        // Stored before the course opens: the first two steps as progress, and below the tune as
        // work on the third. Both are URL-escaped, so %20 is the space between the steps.
        store.SaveGuideWithName("progress", "lights-1%20lights-2");
        string work = JsonConvert.SerializeObject(new { blocks = new { blocks = new[] { tune } } });
        store.SaveGuideWithName("lights-3", Uri.EscapeDataString(work));
        var web = Enter("Course");
        web.Click("@lights");

        Directory.Delete(PathOf("dsp_projects"), recursive: true);
        // A file with the folder's name keeps the folder from being made again, so the next run
        // cannot write its program.
        File.WriteAllText(PathOf("dsp_projects"), "in the folder's way");
        Assert.Equal(0, ProgramsAfterRun());
        File.Delete(PathOf("dsp_projects"));
        // With the way free the next run makes up for the program that was not written, and the
        // run after it must add no second one.
        Assert.Equal(1, ProgramsAfterRun());
        Assert.Equal(1, ProgramsAfterRun());

        int ProgramsAfterRun()
        {
            web.Click("@run", "Run");
            // The note of the run before has to go first, or it would be taken for the result of
            // this run.
            web.AwaitTrue("!document.querySelector('.note.good')?.firstChild");
            web.Find(".note.good > span");
            web.Seconds(0.5f);
            return store.BlockProjects.Count - before;
        }
    }
}
