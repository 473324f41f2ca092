namespace Engine;

/// <summary>An easing curve from 0 to 1.</summary>
public delegate float Ease(float t);

/// <summary>The usual easing curves.</summary>
public static class Eases
{
    public static float Linear(float t) => t;
    public static float SineIn(float t) => 1 - MathF.Cos(t * MathF.PI / 2);
    public static float SineOut(float t) => MathF.Sin(t * MathF.PI / 2);
    public static float SineInOut(float t) => (1 - MathF.Cos(t * MathF.PI)) / 2;

    /// <summary>The default: quick to answer, soft to arrive.</summary>
    public static float Out(float t) => 1 - (1 - t) * (1 - t);

    /// <summary>Nearly there after a fifth of the time, for what may be cut short.</summary>
    public static float Early(float t) => 1 - MathF.Pow(1 - t, 14);
}
