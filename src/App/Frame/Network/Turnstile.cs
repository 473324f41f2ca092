using Engine;

namespace Wheelhouse.Frame;

/// <summary>
/// Lets what another machine tells of happen no faster than it can have been done. What comes too early waits for its time, so nobody
/// loses anything by a computer that stood still or a network that held messages back.
/// </summary>
/// <param name="owner">What still waits ends with it.</param>
public sealed class Turnstile(Component owner)
{
    double free = double.NegativeInfinity;

    /// <param name="seconds">
    /// How long it takes to do this before the next can be done. It counts as a frame at least, or many that wait could come at once.
    /// </param>
    public void Pass(float seconds, Action deed)
    {
        // The frame is for those whose time ends between two frames: they would fall behind for ever
        double now = owner.Scene.Time, start = Math.Max(free, now - Scene.FrameSeconds);
        if (start > now + IRoomLine.TimeoutSeconds) return;   // no line holds back so much and lives
        free = start + Math.Max(seconds, Scene.FrameSeconds);
        if (start <= now) deed();
        else owner.Run(Later());

        IEnumerator<Wait> Later()
        {
            yield return Wait.Until(() => owner.Scene.Time >= start);
            deed();
        }
    }
}
