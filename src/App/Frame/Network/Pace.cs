namespace Wheelhouse.Frame;

/// <summary>
/// Holds what another machine says that its robot did to the pace at which a robot can do it. Honest players never notice: what a bad
/// network has held back may arrive in a bunch.
/// </summary>
/// <param name="bunch">Seconds by which messages may come too early after others that came late.</param>
public sealed class Pace(float bunch)
{
    double due = double.NegativeInfinity;

    /// <summary>Counts one more deed, unless that is impossible by now.</summary>
    /// <param name="interval">The least seconds from one to the next.</param>
    public bool Takes(double now, float interval)
    {
        if (now < due - bunch) return false;
        due = Math.Max(due, now) + interval;
        return true;
    }
}
