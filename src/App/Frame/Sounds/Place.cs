namespace Wheelhouse.Frame;

/// <summary>Where another robot is heard from: its distance in metres, its bearing in radians, positive to the right.</summary>
public readonly record struct Place(float Distance, float Bearing)
{
    public float Volume => Distance < 10 ? 1 / (1 + Distance / 2) : 0;
    public float Pan => 0.7f * MathF.Sin(Bearing);
}
