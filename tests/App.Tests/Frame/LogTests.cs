/*
 * Checks the way of a message from Debuger to the pages in memory, the log file and the log
 * window. LogPages sorts messages by level and by area tag, OutLog writes them to a file in the
 * Logs folder as frames run, and GuiConsole shows the pages. InnerLinistener recognises the quick
 * taps that open the window. Times in the expected lines come from the test's clock, which starts
 * at 12:00:00 and moves with the frames.
 */
using System.Numerics;
using Engine;
using Wheelhouse.Frame;

namespace App.Tests.Frame;

public class LogTests : FrameTest
{
    /// <summary>
    /// Pages are read by number, so the name is first looked up in the list of page names.
    /// </summary>
    static string[] Page(string name) => LogPages.It.Read(LogPages.logTypeNames_.ToList().IndexOf(name));

    [Fact]
    public void Messages_lie_on_the_page_of_their_level_and_area()
    {
        ExpectErrors("broken");
        Assert.Empty(Page("Log"));
        Debuger.Log("wheels [VTL] turn");
        // A message with two tags lies on the page of only one: here UC and not VTL, though VTL
        // comes first in the text.
        Debuger.Log("[VTL] both [UC]");
        Debuger.LogWarning("[VTL] hot");
        Assert.Equal(["[12:00:00]\twheels [VTL] turn"], Page("VTL"));
        Assert.Equal(["[12:00:00]\t[VTL] both [UC]"], Page("UC"));
        // A warning goes to the page of its level despite its tag, and brings a stack trace that
        // begins with the caller.
        Assert.Collection(Page("Warning"), entry => Assert.EndsWith("\t[VTL] hot", entry),
            trace => Assert.StartsWith("   at App.Tests.Frame.LogTests.Messages_lie", trace));

        // A page holds 250 entries, so of the numbers 0 to 299 the first 50 fall out and 50
        // becomes the oldest.
        for (int i = 0; i < 300; i++) Debuger.Log($"{i}");
        Assert.Equal(250, Page("Log").Length);
        Assert.EndsWith("\t50", Page("Log")[0]);

        // The exception must really be thrown, since it has no stack trace before that.
        try { throw new InvalidOperationException("broken"); }
        catch (InvalidOperationException exception) { Debuger.LogException(exception); }
        Assert.Equal(2, Page("Exception").Length);
        Assert.EndsWith("InvalidOperationException: broken", Page("Exception")[0]);
        Assert.StartsWith("   at ", Page("Exception")[1]);
    }

    [Fact]
    public void What_the_main_thread_logs_is_written_and_a_full_disk_is_reported_once()
    {
        ExpectErrors("AutoOutLog.txt can't be written");
        Scene.Root.Add<OutLog>();
        Headless.Run();
        Debuger.Log("first");
        // A plain message of another thread is left out of the file, as the exact content below
        // shows.
        var other = new Thread(() => Debuger.Log("elsewhere"));
        other.Start();
        other.Join();
        Headless.Run();
        string file = Assert.Single(Directory.GetFiles(PathOf("Logs")));
        Assert.Equal("[2026-05-16 12_00_00_00] AutoOutLog.txt", Path.GetFileName(file));
        Assert.Equal("\uFEFFLog[12:00:00]\tfirst\n", System.Text.Encoding.UTF8.GetString(File.ReadAllBytes(file)));

        File.Delete(file);
        // A folder that bears the file's name makes writing fail just as a full disk would.
        Directory.CreateDirectory(file);
        Log.Clear();
        Debuger.Log("second");
        Headless.Seconds(25);
        // One line is the message itself and the other the complaint, which is not repeated in 25
        // seconds of failing.
        Assert.Equal(2, Log.Count);
        Directory.Delete(file);
        // The message was kept meanwhile and is written once the name is free again.
        Headless.Seconds(10);
        Assert.Contains("second", File.ReadAllText(file));
    }

    [Fact]
    public void Whoever_makes_the_program_complain_without_end_fills_no_disk()
    {
        // 8 << 20 is 8,388,608 bytes, the size at which a file counts as full.
        const int Kept = 10, Full = 8 << 20;
        Directory.CreateDirectory(PathOf("Logs"));
        // Twenty older files from April, whose names sort before the one that is written now.
        for (int i = 10; i < 30; i++) File.WriteAllText(PathOf($"Logs/[2026-04-{i} 12_00_00_00] AutoOutLog.txt"), "");
        Scene.Root.Add<OutLog>();
        // The two messages take turns, so repeats must be recognised even when they don't follow
        // each other directly. The first of each is written at once, and the other 999 become one
        // line when about a second has passed.
        for (int i = 0; i < 1000; i++)
        {
            Debuger.Log("damaged");
            Debuger.LogWarning("late");
        }
        Headless.Seconds(1.1f);
        // The count has been written out by now, so the same message starts afresh with its own
        // line.
        Debuger.Log("damaged");
        Headless.Run();
        string[] files = [.. Directory.GetFiles(PathOf("Logs")).Order()];
        Assert.Equal(
        [
            "Log[12:00:00]\tdamaged", "Warning[12:00:00]\tlate",
            "Log[12:00:00]\tdamaged (again, 999 times)", "Warning[12:00:00]\tlate (again, 999 times)", "Log[12:00:01]\tdamaged",
        ], File.ReadAllLines(files[^1]));
        if (!OperatingSystem.IsWindows()) Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(files[^1]));

        for (int i = 0; i < 20; i++)
        {
            // The numbers make each message different, so none is folded as a repeat. One round is
            // over 900 × 9,900 = 8,910,000 characters, more than a full file holds.
            for (int part = 0; part < 900; part++) Debuger.Log($"{i} {part}" + new string('.', 9900));
            Headless.Seconds(1);
        }
        files = Directory.GetFiles(PathOf("Logs"));
        Assert.InRange(files.Length, Kept, Kept + 1);   // the last one has only begun
        // A file may exceed the limit by a tenth, as a batch of messages may run past it.
        Assert.All(files, file => Assert.InRange(new FileInfo(file).Length, 1, Full + Full / 10));
    }

    [Fact]
    public void Troubles_of_other_threads_and_the_last_words_reach_the_file()
    {
        Scene.Root.Add<OutLog>();
        // Unlike a plain message, a warning from another thread does reach the file.
        var other = new Thread(() => Debuger.LogWarning("damaged"));
        other.Start();
        other.Join();
        Headless.Run();
        Scene.Close();
        // No frame runs after closing, so this message must be written without one.
        Debuger.Log("last");
        Assert.Equal(["Warning[12:00:00]\tdamaged", "Log[12:00:00]\tlast"], File.ReadAllLines(Directory.GetFiles(PathOf("Logs"))[0]));
    }

    [Fact]
    public void Four_quick_taps_open_the_window()
    {
        Start(Wired.Screens);
        Headless.Seconds(2);
        bool IsOpen() => Scene.FindByName("LogWindow") is not null;

        // None of these taps may open the window: the first four are too far right, the next four
        // too low, and then three are parted from the fourth by a second.
        for (int i = 0; i < 4; i++) Tap(640, 10);
        for (int i = 0; i < 4; i++) Tap(500, 200);
        for (int i = 0; i < 3; i++) Tap(500, 10);
        Headless.Seconds(1);
        Tap(500, 10);
        // A large button now covers the area, and taps on a control don't count.
        var control = Scene.Root["UIViewRoot"].AddChild("Button").Add<Image>().Node;
        control.Add<Button>();
        control.Size = new(2000);
        Headless.Run();
        for (int i = 0; i < 4; i++) Tap(500, 10);
        Assert.False(IsOpen());
        control.DestroyNow();
        Headless.Seconds(1);
        Tap(500, 10);
        // Taps may fall on different spots of the area, whose last column is 639.
        for (int i = 0; i < 3; i++) Tap(639, 0);
        Assert.True(IsOpen());

        Headless.Run(2);
        Assert.Contains("StartSystem", Headless.Text("LogWindow/Entries/View/Content"));
        // Going to another page and back must leave Log as the page that is saved and cleared.
        Headless.Click("LogWindow/Pages/Error");
        Headless.Click("LogWindow/Pages/Log");
        Headless.Click("LogWindow/Save");
        Headless.Click("LogWindow/Clear");
        Headless.Run();
        Assert.DoesNotContain("StartSystem", Headless.Text("LogWindow/Entries/View/Content"));
        Headless.Click("LogWindow/File/Switch");
        Assert.EndsWith("\n\r", File.ReadAllText(Assert.Single(Directory.GetFiles(PathOf("Logs"), "*] Log.txt"))));
        // The switch in the window turns off the component that writes the file.
        Assert.False(Scene.All<OutLog>().First().Enabled);
        Headless.Click("LogWindow/Close");
        Assert.False(IsOpen());
    }

    [Fact]
    public void Each_page_keeps_its_place_and_only_a_new_message_of_its_level_takes_it_to_the_end()
    {
        StartToMenu();
        for (int i = 0; i < 200; i++) Debuger.Log($"[UC] {i}");
        GuiConsole.Instance!.Visible = true;
        Headless.Run(2);
        var view = Headless.Find("LogWindow/Entries/View").Get<ScrollRect>()!;
        // Runs two frames after the click, so that the page is filled and scrolled before its
        // offset is read.
        float Show(string page)
        {
            Headless.Click($"LogWindow/Pages/{page}");
            Headless.Run(2);
            return view.Offset.Y;
        }
        Assert.True(Show("Log") > 1000);
        // The Log page is left at 300. A warning belongs to another level and so must not move it.
        view.Offset = new(0, 300);
        Debuger.LogWarning("elsewhere");
        Assert.Equal(0, Show("UC"));
        view.Offset = new(0, 500);
        Assert.Equal(300, Show("Log"));
        // The tagged message takes the page of its level to the end, while the page of its area
        // stays at 500.
        Debuger.Log("[UC] new");
        Assert.True(Show("Log") > 1000);
        Assert.Equal(500, Show("UC"));
    }

    /// <summary>
    /// This square covers x from 640 to 839. Four taps make one signal, so nine taps give two and
    /// leave one over.
    /// </summary>
    [Theory]
    [InlineData(639, 0), InlineData(640, 2), InlineData(839, 2), InlineData(840, 0)]
    public void The_second_square_lies_right_of_the_middle(float x, int expected)
    {
        int heard = 0;
        Scene.Root.Add<InnerLinistener>().Tapped += () => heard++;
        for (int i = 0; i < 9; i++) Tap(x, 10);
        Assert.Equal(expected, heard);
    }

    /// <summary>
    /// Presses and releases within one frame, so four calls in a row take 4/60 of a second.
    /// </summary>
    void Tap(float x, float y)
    {
        Scene.Input.Pointer(0, PointerPhase.Down, new Vector2(x, y));
        Scene.Input.Pointer(0, PointerPhase.Up, new Vector2(x, y));
        Headless.Run();
    }

    [Fact]
    public void With_the_log_off_only_what_is_listed_passes_and_that_once()
    {
        Debuger.EnableLog = false;
        // Comes before the list is filled, so it is dropped.
        Debuger.Log("QX: early");
        Debuger.WhiteList.AddRange("QX: ", "linked");
        Debuger.LogError("other");
        // Matches both entries of the list and is still logged once. The name of the node passed
        // along is added in brackets.
        Debuger.LogWarning("QX: linked", Scene.Root.AddChild("Robot"));
        Assert.Equal(["Warning: QX: linked (Robot)"], Log);
    }
}
