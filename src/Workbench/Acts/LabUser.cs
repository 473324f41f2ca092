using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Virtual;

namespace Wheelhouse.Workbench;

/// <summary>A pupil in the lab's web pages, from the list of programs on.</summary>
sealed class LabUser
{
    readonly Pupil pupil;
    readonly WebUser web;

    /// <summary>Enters the lab from the menu.</summary>
    public LabUser(Pupil pupil)
    {
        (this.pupil, web) = (pupil, new(pupil.Use));
        pupil.Click("ButtonEnterLAB", "EntrancePanel/Modules/Programs");
        web.Find("@back");
    }

    public WebUser Web => web;

    /// <param name="kind">"blocks" or "python".</param>
    public void ShowList(string kind)
    {
        web.Click($"@{kind}");
        web.Find($"@{kind}.chosen");
    }

    /// <summary>Opens a new block program and drags blocks from their categories, each beneath the one before.</summary>
    public void BuildBlocks(params (string Category, string Block)[] blocks)
    {
        ShowList("blocks");
        web.Click("@new");
        string last = ".blocklySvg .start";
        foreach (var (category, block) in blocks)
        {
            web.Click($"@{category}");
            var grip = LabWebPages.Grip(web, $".blocklyFlyout .{block}");
            float height = (float)web.Ask($"document.querySelector('{last} > .blocklyPath').getBoundingClientRect().height")!;
            web.Drag(grip, LabWebPages.Grip(web, last) - new Vector2(0, height));
            last = $"{last} > .{block}";
            web.Find(last);
        }
    }

    /// <summary>Opens a new Python program and types its lines.</summary>
    public void TypePython(params string[] lines)
    {
        ShowList("python");
        LabWebPages.Click(web, "@new", ".cm-content");
        foreach (string line in lines)
        {
            foreach (char letter in line) pupil.Use.Type($"{letter}");
            web.Find(".cm-line", line);
            pupil.Use.Tap(Key.Return);
        }
    }

    /// <summary>Runs the program in the editor until it has ended.</summary>
    public void Run()
    {
        var programs = pupil.Robot.Get<ProgramsModule>();
        web.Click("@run.primary");
        web.Await(() => programs.State != ZylScratchState.Idle, "the program's start");
        pupil.Until(() => programs.State == ZylScratchState.Idle);
        web.Find("@run.primary");
        pupil.Check(!web.Shows("@error"));
    }

    /// <summary>Back to the list, where the program is now the first of its kind.</summary>
    public void CloseEditor()
    {
        web.Click("@back");
        web.Find("@row");
    }

    public void MakeFirstProgramTheSkill()
    {
        LabWebPages.Click(web, "@more", "@skill");
        web.Find(".program:first-child .badge");
    }

    /// <summary>Leaves the lab, from the list to the menu.</summary>
    public void Leave()
    {
        web.Click("@back");
        web.Await(() => pupil.Sees("EntrancePanel"), "the lab's entrance");
        pupil.Click("EntrancePanel/LabHeader/Back");
        pupil.Arrive("ViewMenu");
    }
}
