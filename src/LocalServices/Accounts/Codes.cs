using System.Security.Cryptography;

namespace Wheelhouse.Services;

/// <summary>Short codes that users copy. Each counts for ten minutes, and stands only a few wrong guesses.</summary>
sealed class Codes(TimeProvider clock, string alphabet, int guesses)
{
    const int Length = 4;
    static readonly TimeSpan life = TimeSpan.FromMinutes(10);

    readonly Dictionary<string, (string Code, DateTimeOffset Made, int Wrong)> open = [];

    /// <summary>A new code in place of the one that this name had.</summary>
    public string Make(string name)
    {
        foreach (string other in open.Keys)
            if (!IsYoungerThan(other, life)) open.Remove(other);
        string code = RandomNumberGenerator.GetString(alphabet, Length);
        open[name] = (code, clock.GetUtcNow(), 0);
        return code;
    }

    /// <summary>A code that was made in the future is from before the clock was set back, and nobody knows how old it is.</summary>
    public bool IsYoungerThan(string name, TimeSpan age) =>
        open.TryGetValue(name, out var one) && clock.GetUtcNow() - one.Made is var since && since >= TimeSpan.Zero && since < age;

    public bool Check(string name, string guess)
    {
        if (!IsYoungerThan(name, life) || open[name] is var one && one.Wrong >= guesses) return false;
        if (one.Code.Equals(guess.Trim(), StringComparison.OrdinalIgnoreCase)) return true;
        open[name] = one with { Wrong = one.Wrong + 1 };
        return false;
    }

    /// <summary>A right code is right only this once.</summary>
    public bool Spend(string name, string guess) => Check(name, guess) && open.Remove(name);
}
