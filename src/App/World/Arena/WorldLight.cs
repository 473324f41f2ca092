using System.Numerics;
using Engine;

namespace Wheelhouse.World;

/// <summary>The warm lamp light that falls on everything.</summary>
public static class WorldLight
{
    public static readonly Light Arena = new(
        Vector3.Normalize(new(-0.55f, 0.80f, -0.22f)), Key: new(0.74f, 0.65f, 0.50f),
        Below: new(0.47f, 0.41f, 0.38f), Above: new(0.58f, 0.60f, 0.63f));

    /// <summary>The edge light lifts robots off the floor.</summary>
    public static readonly Light Robots = Arena with { Edge = new(0.20f, 0.22f, 0.24f) };

    /// <summary>What the far end of the hall fades into.</summary>
    public static readonly Fog Haze = new(Color.Parse("#2B3C48"), Start: 3, End: 26);

    /// <summary>The light of the stage, which stands with the camera.</summary>
    public static readonly Light Stage = Arena with
    {
        Direction = Vector3.Normalize(new(-0.55f, 0.75f, -0.62f)),
        Edge = new(0.20f, 0.17f, 0.13f),
    };

    /// <summary>A camera that sees the arena in its light and haze.</summary>
    public static Camera AddCamera(Node node)
    {
        var camera = node.Add<Camera>();
        camera.Light = Robots;
        camera.Fog = Haze;
        camera.Background = Haze.Color;
        return camera;
    }
}
