/*
 * Tests the script language of the bench at two levels: a single Word that parses a line into
 * typed arguments, and a Script that runs lines in a session and writes answers and the first
 * mistake to its output.
 */
using Wheelhouse.Workbench;

namespace App.Tests.Workbench;

public class ScriptTests
{
    [Theory]
    [InlineData("put A/Scroll View 2 down", "A/Scroll View|2|True")]
    [InlineData("put A -1.5", "A|-1.5|False")]
    [InlineData("put A", null)]
    [InlineData("put A far", null)]
    [InlineData("put A 2 sideways", null)]
    public void A_word_takes_its_arguments_typed_and_its_last_string_may_hold_spaces(string line, string? expected)
    {
        string? taken = null;
        // The path may hold spaces, so "A/Scroll View 2 down" must split into the path, 2 and
        // true. Without the last word, down keeps its default, false. A line that doesn't fit must
        // leave taken null, as the action may not run.
        var word = new Word("put PATH N [down|up]", "", (string path, float n, bool down = false) =>
            taken = FormattableString.Invariant($"{path}|{n}|{down}"));
        Assert.Equal((expected is not null, expected), (word.TryRun(line), taken));
    }

    [Fact]
    public void A_script_runs_up_to_its_first_mistake_and_names_the_line()
    {
        using var session = new Session(new() { Language = "en" });
        var output = new StringWriter { NewLine = "\n" };
        // The remark counts as a line, which makes "seconds soon" the sixth. The last line would
        // print a second "true" if the script went on.
        string[] lines = ["menu", "# a remark", "pad LeftY 0.5", "pad unplug", "active ViewMenu", "seconds soon", "active ViewMenu"];
        Assert.False(new Script(session.Use, null, output).Run(lines));
        Assert.Equal("true\nline 6: \"seconds soon\" doesn't fit \"seconds N\"\n", output.ToString());
    }
}
