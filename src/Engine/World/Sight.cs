using System.Numerics;

namespace Engine;

/// <summary>What a camera sees in one picture: gathered from the nodes, then drawn in a few calls.</summary>
public sealed class Sight(Camera camera)
{
    readonly List<(IGeometry Geometry, int Count, Matrix4x4 Place)> marks = [];
    IGeometry? bodies, effects;
    IGraphics graphics = null!;
    Matrix4x4 view, projection;
    Vector2 slope;

    public Camera Camera => camera;
    public Vector3 Eye => Effects.Eye;

    /// <summary>Bodies that move, lit anew for each picture.</summary>
    public Triangles Bodies { get; } = new();

    /// <summary>Lights, shadows and marks.</summary>
    public Effects Effects { get; } = new();

    /// <summary>Whether any part of a ball is in the picture.</summary>
    public bool Sees(Vector3 center, float radius)
    {
        var at = Vector3.Transform(center, view);
        if (camera.OrthographicSize > 0) return Math.Abs(at.X) < slope.X + radius && Math.Abs(at.Y) < slope.Y + radius;
        // The sides of the picture are slanted planes; a shifted picture is treated as a larger one
        return at.Z > -radius && at.Z < camera.Far + radius
            && Math.Abs(at.X) < at.Z * slope.X + radius * MathF.Sqrt(1 + slope.X * slope.X)
            && Math.Abs(at.Y) < at.Z * slope.Y + radius * MathF.Sqrt(1 + slope.Y * slope.Y);
    }

    /// <summary>Draws triangles that stay on the GPU. Flat ones lie behind everything, their corners at −1 and 1.</summary>
    public void Draw(IGeometry geometry, int count, Surface surface, in Matrix4x4 place, bool fogged = true)
    {
        if (surface == Surface.Flat) graphics.Draw(new(geometry, 0, count));
        else if (surface == Surface.Solid) Draw(geometry, count, surface, place, fogged ? camera.Fog : null);
        else marks.Add((geometry, count, place));
    }

    public IGeometry CreateGeometry() => graphics.CreateGeometry();

    internal void Begin(IGraphics graphics, in Matrix4x4 eye, in Matrix4x4 projection)
    {
        this.graphics = graphics;
        this.projection = projection;
        Matrix4x4.Invert(eye, out view);
        slope = new((1 + Math.Abs(projection.M31)) / projection.M11, (1 + Math.Abs(projection.M32)) / projection.M22);
        Bodies.Clear();
        marks.Clear();
        Effects.Begin(eye.Translation, new(eye.M11, eye.M12, eye.M13), new(eye.M21, eye.M22, eye.M23));
    }

    internal void End()
    {
        Draw(ref bodies, Bodies, Surface.Solid, camera.Fog);
        foreach (var (geometry, count, place) in marks) Draw(geometry, count, Surface.Glow, place, camera.Fog);
        Draw(ref effects, Effects.Triangles, Surface.Glow, null);
    }

    void Draw(ref IGeometry? geometry, Triangles triangles, Surface surface, Fog? fog)
    {
        if (triangles.Indices.Length == 0) return;
        geometry ??= graphics.CreateGeometry();
        geometry.Update(triangles.Vertices, triangles.Indices);
        Draw(geometry, triangles.Indices.Length, surface, Matrix4x4.Identity, fog);
    }

    void Draw(IGeometry geometry, int count, Surface surface, in Matrix4x4 place, Fog? fog) =>
        graphics.Draw(new(geometry, 0, count) { View = place * view, Projection = projection, Surface = surface, Fog = fog });

    internal void Dispose()
    {
        bodies?.Dispose();
        effects?.Dispose();
    }
}
