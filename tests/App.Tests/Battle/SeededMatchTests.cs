using Wheelhouse.Workbench;

namespace App.Tests.Battle;

/// <summary>Some of the matches that the bench plays by the hour.</summary>
public class SeededMatchTests
{
    [Theory]
    [InlineData(22)]
    [InlineData(17)]
    public void Whoever_is_left_after_bad_luck_on_a_bad_network_plays_again(int seed)
    {
        var outcome = SeededMatch.Play(seed);
        Assert.True(outcome.Faults is [], string.Join('\n', [.. outcome.Faults, .. outcome.Story]));
        Assert.NotEqual(0, outcome.Hits);
        Assert.InRange(outcome.BytesPerSecond, 1, 10_000);
    }
}
