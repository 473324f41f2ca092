namespace Wheelhouse.Control;

/// <summary>A camera's zoom that glides to where it should be. 100 shows the whole picture.</summary>
sealed class EasedZoom
{
    /// <summary>Nobody sees less than this.</summary>
    const int Small = 6;

    public long Value { get; private set; } = 100;
    public long Target { get; set; } = 100;

    public void Jump(long zoom) => Value = Target = zoom;

    /// <summary>One frame on; false when it has arrived.</summary>
    public bool Step()
    {
        if (Value == Target) return false;
        Value += (Target - Value) / Small;
        if (Math.Abs(Target - Value) < Small) Value = Target;
        return true;
    }
}
