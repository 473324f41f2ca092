using Engine;

namespace Wheelhouse.Frame;

/// <summary>
/// Lets what another machine tells of happen no faster than it can have been done. What comes too early waits for its time, so nobody
/// loses anything by a computer that stood still or a network that held messages back.
/// </summary>
/// <param name="owner">What still waits ends with it.</param>
/// <param name="saved">
/// Seconds without a deed that can be made up for, so that some that were held back pass together. The least is a frame, for those whose
/// time ends between two frames: they would fall behind for ever.
/// </param>
public sealed class Turnstile(Component owner, float saved = Scene.FrameSeconds)
{
    double free = double.NegativeInfinity;
    int cleared;

    /// <summary>When the next deed may pass.</summary>
    double Next => Math.Max(free, owner.Scene.Time - saved);

    /// <summary>Whether a deed may pass now; if not, it doesn't count.</summary>
    /// <param name="seconds">
    /// How long it takes to do this before the next can be done. It counts as a frame at least, or many that wait could come at once.
    /// </param>
    public bool TryPass(float seconds)
    {
        if (Next > owner.Scene.Time) return false;
        free = Next + Math.Max(seconds, Scene.FrameSeconds);
        return true;
    }

    /// <summary>Does a deed as soon as it may pass.</summary>
    /// <inheritdoc cref="TryPass"/>
    /// <returns>False when it comes so early that it is dropped: no line holds back so much and lives.</returns>
    public bool Pass(float seconds, Action deed)
    {
        double start = Next;
        if (TryPass(seconds))
        {
            deed();
            return true;
        }
        if (start > owner.Scene.Time + IRoomLine.TimeoutSeconds) return false;
        free = start + Math.Max(seconds, Scene.FrameSeconds);
        owner.Run(Later(start, cleared, deed));
        return true;
    }

    /// <summary>Drops what still waits, and its time.</summary>
    public void Clear()
    {
        cleared++;
        free = Math.Min(free, owner.Scene.Time);
    }

    IEnumerator<Wait> Later(double start, int round, Action deed)
    {
        yield return Wait.Until(() => owner.Scene.Time >= start);
        if (round == cleared) deed();
    }
}
