/*
 * Runs short fuzz rounds over the readers and checks the fuzzing itself. A round feeds changed
 * copies of a reader's samples and counts how many are accepted, refused or end in a failure.
 * Another test plants a failure to see that the report names its source, and the last looks for
 * files in a used data folder that no reader covers.
 */
using System.Text.RegularExpressions;
using Wheelhouse.Frame;
using Wheelhouse.Workbench;

namespace App.Tests.Workbench;

/// <summary>A little of what the bench feeds by the hundred thousand.</summary>
public class FuzzTests
{
    /// <summary>
    /// Readers with any other Thinning are left out here.
    /// </summary>
    public static TheoryData<string> Readers => [.. Reader.All.Values.Where(reader => reader.Thinning == 1).Select(reader => reader.Name)];

    [Theory, MemberData(nameof(Readers))]
    public void A_reader_accepts_some_changed_copies_and_refuses_others_and_nothing_else_comes_out(string reader)
    {
        var round = new FuzzRound(Reader.All[reader], seed: 3).Run(copies: 300);
        Assert.True(round.Failures.Count == 0, string.Join("\n\n", round.Failures.Values));
        // Both counts must be above zero: a reader that refuses every copy, or none, would pass
        // without having been tried on both paths.
        Assert.True(round is { Accepted: > 0, Refused: > 0 }, $"{round.Accepted} accepted, {round.Refused} refused");
    }

    [Fact]
    public void What_a_guard_catches_frames_later_fails_a_round_which_names_reader_seed_and_input()
    {
        var reader = new Reader("brittle", app => [new("word", "good"u8.ToArray(), _ => Break(app))]);
        string report = Assert.Single(new FuzzRound(reader, seed: 7).Run(copies: 1).Failures.Values);
        Assert.Matches(@"(?s)^brittle, seed 7: .*too brittle.*\n  word, \d+ bytes: ", report);

        static bool Break(Installation app)
        {
            // Posted and not thrown here, so that Break has already returned true when the error
            // comes up. The round must still put it down to this input.
            app.Use.Scene.Post(() => throw new InvalidOperationException("too brittle"));
            return true;
        }
    }

    [Fact]
    public void Every_file_of_a_used_data_folder_is_fuzzed_unless_its_content_is_never_parsed()
    {
        const string onlyWritten = @"^(Logs/|data/|BattleColors\.log|files\.lock)";
        const string checkedByDigest = @"\.bin$", likeTheEnglish = @"\.verlist$";
        using var app = new Installation(seed: 1, Assert.Fail);
        UsedFolder.Fill(app);
        // A path passes if a reader kind covers it, one of the patterns matches, or the program
        // ships a file of that name. A new kind of file that fits none of these fails the test.
        Assert.DoesNotContain(UsedFolder.Files(app), path => !FileReaders.Kinds.Any(kind => kind.Covers(path))
            && !Regex.IsMatch(path, $"{onlyWritten}|{checkedByDigest}|{likeTheEnglish}")
            && !File.Exists(Path.Combine(Common.GetStreamingAssetsPath, path)));   // put right by its digest at every start
    }
}
