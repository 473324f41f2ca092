namespace Wheelhouse.Virtual;

/// <summary>
/// Holds what another machine says that its robot did to the pace at which a robot can do it. Honest players never notice: what a bad
/// network has held back may arrive in a bunch.
/// </summary>
sealed class Pace
{
    /// <summary>Seconds by which messages may come too early after others that came late.</summary>
    const float Bunch = 1;

    double due = double.NegativeInfinity;

    /// <summary>Counts one more deed, unless that is impossible by now.</summary>
    /// <param name="interval">The least seconds from one to the next.</param>
    public bool Takes(double now, float interval)
    {
        if (now < due - Bunch) return false;
        due = Math.Max(due, now) + interval;
        return true;
    }
}
