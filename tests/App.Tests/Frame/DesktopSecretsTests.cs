/*
 * Checks where DesktopSecrets keeps a secret when the desktop's keyring answers, is missing or
 * does not reply. Each call of StartWith stands for one start of the program, over the same
 * keyring and the same path for secrets. The place chosen by the first write holds for later
 * starts, so a secret neither gets lost nor moves.
 */
using Wheelhouse;

namespace App.Tests.Frame;

/// <summary>What a user keeps secret is there again at each start, whatever became of the desktop's keyring meanwhile.</summary>
public sealed class DesktopSecretsTests : FrameTest
{
    readonly Keyring keyring = new();

    enum State { Answers, Missing, Silent }

    sealed class Keyring : ISecretStore
    {
        public Dictionary<string, string> Entries { get; } = [];
        public State State { get; set; }
        public ManualResetEventSlim End { get; } = new();

        public string? Read(string name) => Answer().GetValueOrDefault(name);
        public void Write(string name, string secret) => Answer()[name] = secret;
        public void Delete(string name) => Answer().Remove(name);

        Dictionary<string, string> Answer()
        {
            // A silent keyring holds its caller here until the test ends.
            if (State == State.Silent) End.Wait();
            return State == State.Answers ? Entries : throw new IOException("There is no keyring");
        }
    }

    public override void Dispose()
    {
        // Frees the calls that still wait in the keyring before the rest is taken down.
        keyring.End.Set();
        base.Dispose();
    }

    DesktopSecrets StartWith(State state)
    {
        keyring.State = state;
        // Silence uses up the whole patience, so it is kept short. The other states get a minute,
        // lest a slow machine be taken for a silent keyring.
        var (brief, ample) = (TimeSpan.FromMilliseconds(100), TimeSpan.FromMinutes(1));
        var patience = state == State.Silent ? brief : ample;
        return new(keyring, PathOf("Secrets")) { Patience = (patience, patience) };
    }

    [Fact]
    public void Secrets_in_the_keyring_outlast_a_start_in_which_it_keeps_silent()
    {
        StartWith(State.Answers).Write("token", "old");
        var without = StartWith(State.Silent);
        // The secret is known to lie in the keyring, so silence is reported as a failure and not
        // as an absent secret.
        Assert.Throws<IOException>(() => without.Read("token"));
        Assert.Throws<IOException>(() => without.Write("token", "new"));
        Assert.Equal("old", StartWith(State.Answers).Read("token"));

        // This write succeeds without a keyring, yet the keyring's own value wins once it answers
        // again.
        StartWith(State.Missing).Write("token", "another desktop's");
        Assert.Equal("old", StartWith(State.Answers).Read("token"));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Secrets_that_a_first_start_put_into_files_stay_there(bool isSilent)
    {
        StartWith(isSilent ? State.Silent : State.Missing).Write("token", "old");
        Assert.Equal("old", StartWith(State.Answers).Read("token"));
        Assert.Equal("old", StartWith(State.Silent).Read("token"));
        Assert.Empty(keyring.Entries);
    }
}
