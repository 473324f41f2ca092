using System.Numerics;

namespace Wheelhouse.Virtual;

/// <summary>A way over the floor, as points about 10 cm apart.</summary>
sealed class Footpath
{
    const float Spacing = 0.1f;

    /// <summary>Metres within which bends and loops are cut short; no obstacle fits in there.</summary>
    const float Reach = 0.25f;

    /// <summary>Older points are forgotten, before a round of the arena meets its own beginning.</summary>
    const int MostPoints = 180;

    readonly List<Vector2> points = [];

    public bool IsEmpty => points.Count == 0;

    public void Clear() => points.Clear();

    /// <summary>A point that is too near the last one is left out.</summary>
    public void Add(Vector2 point)
    {
        if (IsEmpty || Vector2.Distance(points[^1], point) > 0.9f * Spacing) points.Add(point);
        if (points.Count > MostPoints) points.RemoveAt(0);
    }

    /// <summary>Rounds off the corners that a grid leaves.</summary>
    public void Smooth()
    {
        for (int pass = 0; pass < 4; pass++)
            for (int i = 1; i < points.Count - 1; i++) points[i] = (points[i - 1] + 2 * points[i] + points[i + 1]) / 4;
    }

    /// <summary>The point to head for from a place on or near the path, to get on along it.</summary>
    public Vector2 Ahead(Vector2 place) => Next(place, 1);

    /// <summary>The point to head for from a place on or near the path, to go back along it.</summary>
    public Vector2 Behind(Vector2 place) => Next(place, -1);

    /// <summary>The one after the farthest point along the path that is within reach, or after the nearest if none is.</summary>
    Vector2 Next(Vector2 place, int direction)
    {
        var (best, least) = (0, float.MaxValue);
        for (int i = direction > 0 ? 0 : points.Count - 1; i >= 0 && i < points.Count; i += direction)
        {
            float distance = Math.Max(Reach, Vector2.Distance(points[i], place));
            if (distance <= least)
            {
                best = i;
                least = distance;
            }
        }
        return points[Math.Clamp(best + direction, 0, points.Count - 1)];
    }
}
