using Engine;

namespace Wheelhouse.World;

/// <summary>A light that shows for a moment each time it is played.</summary>
/// <param name="life">Seconds.</param>
public abstract class TimedEffect(float life) : Component, IVisible
{
    double begun = double.NegativeInfinity;

    /// <summary>Starts again from the beginning.</summary>
    public void Play() => begun = Scene.Time;

    public void Show(Sight sight)
    {
        float part = (float)(Scene.Time - begun) / life;
        if (part <= 1) Show(sight, part);
    }

    /// <param name="part">How much of its life is over, 0 to 1.</param>
    protected abstract void Show(Sight sight, float part);
}
