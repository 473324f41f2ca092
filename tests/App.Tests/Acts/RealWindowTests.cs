using System.Text.RegularExpressions;
using App.Tests.Frame;
using Engine;
using Engine.Tests;
using Wheelhouse.Frame;
using Wheelhouse.Workbench;

namespace App.Tests.Acts;

/// <summary>
/// The built program in its real window, under the real pointer. A twin without a window makes each move first:
/// it tells where to click, and which views the program's log must then show opening and closing.
/// </summary>
public sealed class RealWindowTests : FrameTest
{
    /// <summary>A page may ignore input while it comes in. A move that had no effect for this long is made again.</summary>
    static readonly TimeSpan retryAfter = TimeSpan.FromSeconds(8);

    static readonly TimeSpan slideIn = TimeSpan.FromSeconds(0.4);

    RunningProgram program = null!;

    bool IsInMenu => Headless.Shows("ViewMenu") && Scene.Focus.IsReachable(Headless.Find("ButtonEnterLAB"));

    [LinuxFact]
    public void Every_entry_of_the_menu_opens_its_page_and_leads_back()
    {
        using var running = program = new();
        App.IsReturningUser = false;
        App.GetsFirstRun = true;
        Start(Wired.Whole);
        Scene.Resize(RunningProgram.Width, RunningProgram.Height);
        Move(() => { }, command: null);
        Click("ViewPrivacyPolicy/Card/Panel/OKButton");
        Click(Cancel);
        Click("WithoutAccountButton");
        Escape();

        // The robot on the stage is a button too, but it only makes a gesture
        string[] entries =
        [
            .. Headless.Find("ViewMenu").GetAll<Button>(hidden: false).Where(button => button.Node.Name != "Time_robot")
                .Select(button => $"ViewMenu/{button.Node.Path.Split("ViewMenu/")[1]}"),
        ];
        Assert.Contains(entries, entry => entry.EndsWith("ButtonEnterLAB"));
        foreach (string entry in entries)
        {
            var menu = program.Picture;
            Click(entry);
            Assert.False(IsInMenu, $"{entry} opens nothing");
            program.Await(() => Differs(program.Picture, menu), $"a picture of the page behind {entry}");
            ReturnToMenu();
        }

        Escape();
        program.Screen.Do(ClickCommand(Confirm));
        program.Await(() => program.ExitCode is not null, "the program's end");
        Assert.Equal(0, program.ExitCode);
        Assert.DoesNotContain(program.Log, line => line.Split('[', 2) is [var level, var rest] && Enum.TryParse(level, out LogType type)
            && LogFaults.IsFault(type, rest.Split('\t', 2)[^1]));
    }

    /// <summary>It isn't blank, and a good part of it has changed.</summary>
    static bool Differs(Color[] picture, Color[] before) =>
        picture.Distinct().Count() > 20 && picture.Zip(before).Count(pair => pair.First != pair.Second) > picture.Length / 3;

    static string[] ViewChanges(IEnumerable<string> log) =>
        [.. log.Select(line => Regex.Match(line, @"UIView(Open|Close) : \[\w+\]").Value).Where(change => change != "")];

    void ReturnToMenu()
    {
        for (int moves = 0; !IsInMenu; moves++)
        {
            Assert.True(moves < 5, "There is no way back to the menu");
            if (Headless.Shows(Confirm)) Click(Confirm);
            else if (Headless.Shows("PausePanel/BgImage/Quit")) Click("PausePanel/BgImage/Quit");
            else Escape();
        }
    }

    void Click(string path) => Move(command: ClickCommand(path), inTwin: () => Headless.Click(path));

    void Escape() => Move(command: "key Escape", inTwin: () => Headless.Tap(Key.Escape));

    string ClickCommand(string path)
    {
        var place = Headless.MiddleOf(Headless.Find(path));
        return $"mousemove {(int)place.X} {RunningProgram.Height - (int)place.Y} click 1";
    }

    /// <param name="command">The same move for xdotool; null for the start, which needs none.</param>
    void Move(Action inTwin, string? command)
    {
        var (twinBefore, before) = command is null ? (0, 0) : (ViewChanges(Log).Length, ViewChanges(program.Log).Length);
        inTwin();
        Headless.Seconds(12);   // the setup guide is the slowest to pass
        string[] expected = ViewChanges(Log)[twinBefore..];
        string[] Seen() => ViewChanges(program.Log)[before..];

        for (int tries = 0; command is not null && tries < 5; tries++)
        {
            program.Screen.Do(command);
            if (expected is [] || RunningProgram.Wait(() => Seen() is not [], retryAfter)) break;
        }
        program.Await(() => Seen() is var seen && expected.CountBy(line => line).All(line => seen.Count(line.Key.Equals) >= line.Value),
            $"{string.Join(", ", expected)} after \"{command}\"");
        RunningProgram.Wait(static () => false, slideIn);
    }
}
