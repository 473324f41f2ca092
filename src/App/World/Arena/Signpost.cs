using System.Numerics;
using Engine;
using static Engine.Pose;

namespace Wheelhouse.World;

/// <summary>
/// The number of a race's marker, hung above it, so that drivers find it from anywhere. It turns to whoever looks. Nothing runs into it,
/// and the robot's vision, which reads the board below, doesn't hear of it.
/// </summary>
public sealed class Signpost : Component, IVisible
{
    /// <summary>Metres from the floor to its point: above the boxes, and from afar below what the cockpit writes at the top.</summary>
    const float Bottom = 0.58f;

    const float Top = 0.61f, Rim = 0.028f, Layer = 0.003f;

    static readonly Vector2[] shield = Outline.Mirrored(new(0, 0), new(0.23f, 0.18f), new(0.23f, 0.55f), new(0.175f, Top));
    static readonly Vector3 ground = Palette.Of("#FFE0A6");

    Mesh? mesh;

    /// <summary>The number on the sign, to be set before the sign is first drawn.</summary>
    public char Number { get; set; }

    public void Show(Sight sight)
    {
        if (sight.Camera.OrthographicSize > 0) return;   // seen from above it would hide its marker
        var place = Node.WorldPosition;
        var way = place - sight.Eye;
        float length = HallShape.Height - Bottom;
        if (!sight.Sees(place + new Vector3(0, Bottom + length / 2, 0), length / 2)) return;
        float turn = float.RadiansToDegrees(MathF.Atan2(way.X, way.Z));
        sight.Bodies.Add(mesh ??= Build(), At(place.X, Bottom, place.Z, turn: turn), Light.None);
    }

    Mesh Build()
    {
        const float wire = HallShape.Height - Bottom - Top;
        var mesh = new MeshBuilder();
        mesh.Flat(At(0, Top + wire / 2, 0), Outline.Rectangle(0.025f, wire), HallShape.Wire);
        mesh.Flat(Matrix4x4.Identity, shield, Palette.Ink);
        mesh.Flat(At(0, 0, -Layer), Outline.Inset(shield, Rim), ground);
        BoardShape.Write(mesh, Number, 0.33f, 0.06f, At(0, 0.35f, -2 * Layer));
        return mesh.Build();
    }
}
