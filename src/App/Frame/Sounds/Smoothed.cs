namespace Wheelhouse.Frame;

/// <summary>A value that follows its aim, up and down with different times in seconds.</summary>
struct Smoothed(float up, float down, float value = 0)
{
    public float Value { get; private set; } = value;

    public float Step(float aim, float dt)
    {
        float left = aim - Value;
        float seconds = left > 0 ? up : down;
        Value = MathF.Abs(left) < 0.0001f ? aim : Value + left * (1 - MathF.Exp(-dt / seconds));
        return Value;
    }
}
