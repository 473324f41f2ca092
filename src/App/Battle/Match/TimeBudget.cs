namespace Wheelhouse.Battle;

/// <summary>Keeps the seconds that a player claims within those that have really passed.</summary>
/// <param name="reserve">The most that can be saved up, for reports that the network delivers in a bunch.</param>
sealed class TimeBudget(float reserve)
{
    double spentUntil = double.NegativeInfinity;

    /// <returns>As many of the seconds as are due.</returns>
    public float Take(float seconds, double now)
    {
        spentUntil = Math.Max(spentUntil, now - reserve);
        float granted = Math.Clamp((float)(now - spentUntil), 0, seconds);
        spentUntil += granted;
        return granted;
    }
}
