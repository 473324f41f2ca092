using Wheelhouse.Workbench;

namespace App.Tests.Acts;

/// <summary>The five acts with one seed; ./bench acts plays them with twenty others.</summary>
public sealed class ActTests(ActTests.Plays plays) : IClassFixture<ActTests.Plays>
{
    /// <summary>Starts all acts at once, since the tests of one class run one after the other.</summary>
    public sealed class Plays
    {
        public Dictionary<string, Task<string[]>> Faults { get; } = Act.Names.ToDictionary(name => name, name => Act.Start(name, seed: 0));
    }

    public static TheoryData<string> Names => [.. Act.Names];

    [Theory, MemberData(nameof(Names))]
    public async Task An_act_is_played_to_its_end_without_a_fault(string act)
    {
        string[] faults = await plays.Faults[act];
        Assert.True(faults is [], string.Join('\n', faults));
    }
}
