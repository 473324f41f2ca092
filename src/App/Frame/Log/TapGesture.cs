using Engine;

namespace Wheelhouse.Frame;

/// <summary>Four taps within a second on a square at the lower edge of the screen, where there is nothing to tap.</summary>
/// <param name="left">Where the square begins, in pixels from the middle of the screen.</param>
sealed class TapGesture(float left)
{
    /// <summary>The sides of the square in pixels.</summary>
    public const int Side = 200;

    const int Taps = 4;

    int mTouchCount;
    double mFirst;

    /// <summary>Call it every frame; true at the fourth tap.</summary>
    public bool Update(Scene scene)
    {
        float from = scene.Screen.X / 2 + left;
        if (scene.Input.PointerDown is not { Y: < Side } place || place.X < from || place.X >= from + Side) return false;
        if (scene.Pointers.IsTaken(place)) return false;
        if (scene.Time - mFirst >= 1) mTouchCount = 0;
        if (mTouchCount++ == 0) mFirst = scene.Time;
        if (mTouchCount < Taps) return false;
        mTouchCount = 0;
        return true;
    }
}
