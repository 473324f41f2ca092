namespace Wheelhouse.Frame;

/// <summary>The shape of a cone of light, and how finely it is divided round its axis and along it.</summary>
public sealed record LightbeamSettings(
    float RadiusTop = 1, float RadiusBottom = 5, float Length = 10, int Subdivisions = 25, int SubdivisionsHeight = 6);
