namespace Wheelhouse.Cockpit;

/// <summary>How values glide in the cockpit: quickly at first, then ever more slowly.</summary>
static class Approach
{
    /// <summary>Closer than this, a value snaps to its target and needs no more redrawing.</summary>
    const float Close = 0.004f;

    /// <param name="part">How much of the way is gone in this step.</param>
    public static float Towards(this float value, float target, float part)
    {
        value = float.Lerp(value, target, Math.Min(1, part));
        return Math.Abs(value - target) < Close ? target : value;
    }
}
