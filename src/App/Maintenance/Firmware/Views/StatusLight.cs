using Engine;

namespace Wheelhouse.Maintenance;

/// <summary>The light before a firmware state. It blinks while something is going on.</summary>
public sealed class StatusLight : Component
{
    const float Dim = 0.2f, Seconds = 1;

    public bool Blinks
    {
        set
        {
            var group = Node.Get<CanvasGroup>()!;
            Scene.Tweens.Stop(group);
            group.Alpha = 1;
            if (value) Scene.Tweens.Fade(group, Dim, Seconds).Loop(backAndForth: true);
        }
    }
}
