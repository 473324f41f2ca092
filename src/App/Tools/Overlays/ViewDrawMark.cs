using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Tools;

/// <summary>Outlines, in the live picture, the marker that the robot's perception reports. Its children are the four edges.</summary>
public sealed class ViewDrawMark : SceneSingleton<ViewDrawMark>
{
    const float Thickness = 5;

    /// <summary>The robot counts corners in a picture of this size, y downward.</summary>
    static readonly Vector2 robotPicture = new(1280, -720);

    Marker2DPoint[] points = [];

    IReadOnlyList<Node> mEdges => Node.Children;

    protected override void OnStart() => this.Listen(ZylPerceptionMarkerResult,
        (ZylPerceptionMarkerResultParamValue marker) => points = [marker.point1, marker.point2, marker.point3, marker.point4]);

    protected override void OnLateUpdate(float seconds)
    {
        for (int i = 0; i < points.Length; i++)
        {
            Vector2 from = Place(points[i]), way = Place(points[(i + 1) % points.Length]) - from;
            var edge = mEdges[i];
            edge.Pos = from;
            edge.Size = new(way.Length(), Thickness);
            edge.Turn = MathHelpers.AngleSigned(Vector2.UnitX, way);
        }
    }

    Vector2 Place(Marker2DPoint corner) => new Vector2(corner.x, corner.y) / robotPicture * Node.Size;
}
