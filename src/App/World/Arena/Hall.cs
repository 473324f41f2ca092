using System.Numerics;
using Engine;

namespace Wheelhouse.World;

/// <summary>
/// The workshop hall at evening round the arena. Each wall has a landmark of its own, so that drivers can tell where they are looking.
/// </summary>
public sealed class Hall : Component, IVisible
{
    static readonly Vector3 lampGlow = Palette.Of("#FFCB80") * 0.42f;
    static readonly Vector3 windowGlow = Palette.Of("#FFB45A") * 0.30f, gateGlow = Palette.Of("#FF9A4A") * 0.28f;

    protected override void OnCreate()
    {
        var triangles = new Triangles();
        triangles.Add(HallShape.Build(), Matrix4x4.Identity, Light.None);
        var walls = Node.AddChild("Walls").Add<StaticMesh>();
        walls.Triangles = triangles;
        walls.Fogged = false;
    }

    public void Show(Sight sight)
    {
        if (sight.Camera.OrthographicSize > 0) return;   // seen from above, the lamps would lie on the floor
        foreach (var lamp in HallShape.Lamps) sight.Effects.Glow(lamp, 0.75f, lampGlow);
        sight.Effects.Glow(new(0, 2.5f, HallShape.Length / 2), 3.1f, windowGlow, 14);
        sight.Effects.Glow(new(0, 1.6f, -HallShape.Length / 2), 3.1f, gateGlow, 14);
    }
}
