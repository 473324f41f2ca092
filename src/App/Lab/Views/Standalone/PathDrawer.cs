using System.Numerics;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Lab.Views;

/// <summary>Draws the paths of moving things on the floor, one trail from each start to its stop.</summary>
public sealed class PathDrawer : SceneSingleton<PathDrawer>
{
    const string TrailName = "trail";

    sealed class PathInfo
    {
        public readonly List<Node> pathList = [];
        public Vector3 color = Vector3.UnitX;
    }

    readonly Dictionary<Node, PathInfo> pathDict = [];

    public void StartDrawPath(Node pen)
    {
        if (pen.Find(TrailName) is not null) return;
        var (path, trail) = (PathOf(pen), pen.AddChild(TrailName));
        trail.Add<PathTrail>().Color = path.color;
        path.pathList.Add(trail);
    }

    /// <summary>Ends the trail that is being drawn. What was drawn stays.</summary>
    public void StopDrawPath(Node pen) => pen.Find(TrailName)?.SetParent(Node);

    /// <summary>Sets the colour of the trail that is being drawn, and of those after it.</summary>
    public void SetColorRGB(Node pen, Vector3 rgb)
    {
        PathOf(pen).color = rgb;
        pen.Find(TrailName)?.Get<PathTrail>()?.Color = rgb;
    }

    public void ClearPath(Node pen)
    {
        if (pathDict.Remove(pen, out var path)) path.pathList.ForEach(static trail => trail.Destroy());
    }

    PathInfo PathOf(Node pen)
    {
        if (!pathDict.TryGetValue(pen, out var path))
        {
            path = new();
            pathDict.Add(pen, path);
        }
        return path;
    }
}
