using Engine;

namespace Wheelhouse.Maintenance;

/// <summary>The light before a firmware state. It blinks while something is going on.</summary>
public sealed class StatusLight : Component
{
    const float Dim = 0.2f, Seconds = 1;

    CanvasGroup mLightCanvasGroup => Node.Get<CanvasGroup>()!;

    public bool Blinks
    {
        set
        {
            Scene.Tweens.Stop(mLightCanvasGroup);
            mLightCanvasGroup.Alpha = 1;
            if (value) Scene.Tweens.Fade(mLightCanvasGroup, Dim, Seconds).Loop(backAndForth: true);
        }
    }
}
