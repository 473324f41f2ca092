namespace Engine;

/// <summary>Levels as people write them, and the factors that samples are multiplied by.</summary>
public static class Decibels
{
    public static double ToFactor(double decibels) => Math.Pow(10, decibels / 20);
    public static float ToFactor(float decibels) => MathF.Pow(10, decibels / 20);
}
