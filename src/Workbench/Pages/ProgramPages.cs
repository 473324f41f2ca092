/*
 * Enters the cockpit, looks up one example program by its title, and lets PyCodeShowPanel present
 * its title and Python code for four seconds.
 */
using Wheelhouse.Cockpit;

namespace Wheelhouse.Workbench;

/// <summary>What the cockpit shows of programs.</summary>
sealed class ProgramPages : IPageList
{
    public IEnumerable<Page> Pages =>
    [
        new("CockpitProgramText", use =>
        {
            CockpitPages.ToCockpit(use);
            var example = ProgramWords.Titled("Aim at markers");
            use.Scene.Open("PyCodeShowPanel", use.Find("ViewSinglePlayer")).Get<PyCodeShowPanel>()!
                .StartShow(example.Title, example.PythonCode);
            use.Seconds(4);
        }),
    ];
}
