using System.Numerics;
using Engine;

namespace Wheelhouse.Lab.Views;

/// <summary>Zooms by two fingers. While they rest on the screen, the zoom goes on at its last pace.</summary>
sealed class Pinch
{
    Vector2 oldPos1, oldPos2, newPos1, newPos2, deltaDist1, deltaDist2;

    /// <summary>
    /// Which way the fingers went: 1 when they came closer, -1 when they moved apart. It is decided whenever the second one moves.
    /// </summary>
    int isEnlargeFlag = -1;

    float Pixels => Vector2.Sum(Vector2.Abs(deltaDist1 + deltaDist2)) * isEnlargeFlag;

    public void Step(Items<Touch> touches, SimulatorCamera view)
    {
        if (touches is not [var first, var second] || IsLifted(first) || IsLifted(second))
        {
            deltaDist1 = deltaDist2 = default;
            return;
        }
        // A finger that has not moved yet counts from where it came down
        if (deltaDist1 == default) oldPos1 = newPos1 = first.Position - first.Movement;
        if (deltaDist2 == default) oldPos2 = newPos2 = second.Position - second.Movement;

        if (first.Movement != default)
        {
            newPos1 = first.Position;
            deltaDist1 = first.Movement;
        }
        view.Zoom(Pixels);

        if (second.Movement != default)
        {
            newPos2 = second.Position;
            deltaDist2 = second.Movement;
            isEnlargeFlag = Math.Sign(Vector2.DistanceSquared(oldPos1, oldPos2) - Vector2.DistanceSquared(newPos1, newPos2));
            oldPos1 = newPos1;
            oldPos2 = newPos2;
        }
        view.Zoom(Pixels);
    }

    static bool IsLifted(Touch touch) => touch.Phase is PointerPhase.Up or PointerPhase.Cancel;
}
