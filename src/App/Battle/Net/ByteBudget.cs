namespace Wheelhouse.Battle;

/// <summary>Counts the bytes of a machine against so many a second.</summary>
/// <param name="rate">Bytes a second.</param>
/// <param name="start">Seconds of the rate that it may use at once in the beginning.</param>
/// <param name="now">The scene time at which it begins.</param>
sealed class ByteBudget(float rate, float start, double now)
{
    /// <summary>Seconds of the rate that can be saved up: as much as a bad network holds back before the connection is lost.</summary>
    public const float Reserve = 4;

    double left = rate * start, counted = now;

    /// <returns>False from the byte that is too much until it has been made up for.</returns>
    public bool Take(int bytes, double now)
    {
        left = Math.Min(rate * Reserve, left + rate * (now - counted)) - bytes;
        counted = now;
        return left >= 0;
    }
}
