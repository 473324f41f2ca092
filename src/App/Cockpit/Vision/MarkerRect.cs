using System.Numerics;

namespace Wheelhouse.Cockpit;

/// <summary>A single box on a marker, such as one taken out of turn. Show its node, then pose it; it hides by itself.</summary>
public class MarkerRect : GlidingBox
{
    /// <param name="position">From the picture's middle in parts of its size, y up; (-1, -1) says nothing.</param>
    public void SetPose(Vector2 position, Vector2 size, Vector2 videoArea)
    {
        if (SetTarget(position, size, videoArea)) ShowRect();
    }

    void ShowRect() => StartGliding();
}
