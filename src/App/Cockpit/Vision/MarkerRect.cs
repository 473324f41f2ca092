using System.Numerics;
using Wheelhouse.Bridge;

namespace Wheelhouse.Cockpit;

/// <summary>A single box on a marker, such as one taken out of turn. Show its node, then pose it; it hides by itself.</summary>
public class MarkerRect : GlidingBox
{
    /// <param name="position">From the picture's middle in parts of its size, y up; (-1, -1) says nothing.</param>
    public void SetPose(Vector2 position, Vector2 size, Vector2 videoArea)
    {
        if (SetTarget(position, size, videoArea)) ShowRect();
    }

    /// <summary>Appears right on a marker, or glides there if it shows already. Its parent must cover the picture.</summary>
    public void Follow(ZylVisionRect marker)
    {
        var area = Node.Parent!.Size;
        if (!Node.Active)
        {
            Node.Pos = marker.Position() * area;
            Node.Size = marker.Size() * area;
            Node.Active = true;
        }
        SetPose(marker.Position(), marker.Size(), area);
    }

    void ShowRect() => StartGliding();
}
