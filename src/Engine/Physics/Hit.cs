using System.Numerics;

namespace Engine;

/// <summary>The first thing on a line through space.</summary>
/// <param name="Normal">Away from the surface that was hit.</param>
/// <param name="Distance">How far along the line.</param>
public readonly record struct Hit(Collider Collider, Vector3 Point, Vector3 Normal, float Distance);
