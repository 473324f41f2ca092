using Wheelhouse.Workbench;

namespace App.Tests.Battle;

/// <summary>One of the matches that the bench plays by the hour.</summary>
public class SeededMatchTests
{
    [Fact]
    public void Six_play_a_match_to_its_end_on_a_bad_network()
    {
        var outcome = SeededMatch.Play(seed: 32);   // one minute with beads, a killed guest and one whose packets are damaged
        Assert.True(outcome.Faults is [], string.Join('\n', outcome.Faults));
        Assert.NotEqual(0, outcome.Hits);
        Assert.InRange(outcome.BytesPerSecond, 1, 10_000);
    }
}
