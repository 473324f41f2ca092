using System.Numerics;
using Engine;

namespace Wheelhouse.Lab.Views;

/// <summary>A ribbon with a dark edge, along the way that its node has gone.</summary>
public sealed class PathTrail : Component, IVisible
{
    // Metres
    const float Width = 0.056f, EdgeWidth = 0.096f, Lift = 0.01f, Step = 0.03f;

    static readonly uint edge = Engine.Color.Light(Vector3.Zero, 0.5f);

    readonly List<Vector3> points = [];

    public Vector3 Color { get; set; }

    public void Show(Sight sight)
    {
        Draw(sight.Effects, EdgeWidth, edge);
        Draw(sight.Effects, Width, Engine.Color.Light(Color, 1));
    }

    protected override void OnLateUpdate(float seconds)
    {
        var here = Node.WorldPosition + Lift * Vector3.UnitY;
        if (points.Count == 0 || Vector3.Distance(points[^1], here) >= Step) points.Add(here);
    }

    void Draw(Effects effects, float width, uint color)
    {
        for (int i = 1; i < points.Count; i++)
        {
            Vector3 from = Across(i - 1) * width / 2, to = Across(i) * width / 2;
            effects.Quad(points[i - 1] - from, points[i] - to, points[i] + to, points[i - 1] + from, color, color);
        }
    }

    /// <summary>The direction across the trail at a point, from both neighbours, so that the pieces meet in a bend.</summary>
    Vector3 Across(int i)
    {
        var across = Vector3.Cross(Vector3.UnitY, points[Math.Min(i + 1, points.Count - 1)] - points[Math.Max(i - 1, 0)]);
        return across / Math.Max(across.Length(), 1e-6f);
    }
}
