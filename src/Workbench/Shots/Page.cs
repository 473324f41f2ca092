using Engine;

namespace Wheelhouse.Workbench;

/// <summary>A state of the program that is worth a look: ./shots draws it, the tests walk it, ./bench can measure it.</summary>
/// <param name="Reach">Leads there from the first start in an empty data folder.</param>
public sealed record Page(string Name, Action<Headless> Reach)
{
    /// <summary>Entries for its configuration.json, such as <c>new { SearchSeconds = 2 }</c>.</summary>
    public object? Configuration { get; init; }

    public Walk Walk { get; init; } = Walk.Usual;

    /// <summary>Parts of the errors that are logged on the way on purpose; any other fails the walk.</summary>
    public string[] ExpectedErrors { get; init; } = [];

    /// <summary>Ends of the paths of texts that are meant to end in an ellipsis, such as the first line of a message.</summary>
    public string[] Previews { get; init; } = [];

    /// <summary>Templates that it shows, for a page that the walk leaves out and so can't look at.</summary>
    public string[] Shows { get; init; } = [];

    /// <summary>Templates that need the rest of this page, so that ./shots doesn't draw them alone.</summary>
    public string[] Parts { get; init; } = [];

    /// <summary>Whether it is one of the dozen pages that a plain ./bench measures.</summary>
    public bool InShortBench { get; init; }
}
