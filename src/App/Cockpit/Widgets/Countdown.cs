using Engine;

namespace Wheelhouse.Cockpit;

/// <summary>Counts seconds down inside a ring that runs out, with a sound for each.</summary>
public sealed class Countdown : Component
{
    [At("Ring")] readonly Arc ring = null!;
    [At("Number")] readonly Text number = null!;

    /// <summary>Shows the countdown and counts. It hides at zero; hiding it earlier stops it without the callback.</summary>
    public void Start(int seconds, Action? done = null)
    {
        Node.Active = false;
        Node.Active = true;
        Run(Count(seconds, done));
    }

    IEnumerator<Wait> Count(int seconds, Action? done)
    {
        int perSecond = (int)MathF.Round(1 / Scene.FrameSeconds), frames = seconds * perSecond;
        for (int left = frames; left > 0; left--)
        {
            ring.Value = (float)left / frames;
            if (left % perSecond == 0)
            {
                number.Value = $"{left / perSecond}";
                Node.Get<Animator>()!.Play("Beat");
                Scene.PlaySound("countdown");
            }
            yield return Wait.Frame;
        }
        Node.Active = false;
        done?.Invoke();
    }
}
