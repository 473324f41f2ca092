/*
 * Builds the five meshes of a figure once, when the object is made, in the colours of its look.
 * BuildTrunk gathers trunk, neck and head in one MeshBuilder, while Limb supplies the tapered tube
 * from which both halves of leg and arm are made; shin and forearm add a foot or a hand to it. The
 * origin of a limb is its joint, so a pose only has to place and turn it there.
 */
using System.Numerics;
using Engine;
using static Engine.Pose;

namespace Wheelhouse.World;

/// <summary>The meshes of a figure that looks along z, in metres. Each limb hangs down from its joint.</summary>
sealed class FigureShape(FigureLook look)
{
    public const float HipHeight = 0.76f, HipSide = 0.085f, ThighLength = 0.36f;
    public const float ShoulderHeight = 1.15f, ShoulderSide = 0.205f, UpperArmLength = 0.26f;

    /// <summary>
    /// What the thigh leaves of the hip height, 0.76 − 0.36 = 0.40, so that a straight leg ends on
    /// the floor.
    /// </summary>
    const float HeadHeight = 1.36f, ShinLength = HipHeight - ThighLength;

    /// <summary>The trunk with the head.</summary>
    public Mesh Trunk { get; } = BuildTrunk(look);

    public Mesh Thigh { get; } = Limb(ThighLength, 0.082f, 0.066f, look.Trousers).Build();
    public Mesh Shin { get; } = BuildShin(look);
    public Mesh UpperArm { get; } = Limb(UpperArmLength, 0.056f, 0.048f, look.Jumper).Build();
    public Mesh Forearm { get; } = BuildForearm(look);

    static Mesh BuildTrunk(FigureLook look)
    {
        var (jumper, skin, hem) = (look.Jumper, look.Skin, look.Jumper * 0.82f);
        var mesh = new MeshBuilder();
        mesh.Loft(Matrix4x4.Identity, Outline.Rectangle(0.36f, 0.23f, 0.055f),
            [new(0.71f, 0.012f, hem), new(0.76f, 0.004f, hem), new(1.13f, 0, jumper), new(1.21f, 0.05f, jumper)], hem, jumper);
        // The trunk's front lies at 0.23 / 2 = 0.115, so 0.117 keeps this patch just clear of it.
        // A flat shape looks along −z until it is turned.
        mesh.Flat(At(0, 1.04f, 0.117f, turn: 180), Outline.Rectangle(0.14f, 0.11f, 0.01f), hem);
        // Needs no caps: it starts inside the trunk, which ends at 1.21, and stops inside the
        // head, which begins at 1.36 − 0.125 = 1.235.
        mesh.Turned(Matrix4x4.Identity, 6, [new(1.20f, 0.046f, skin), new(1.26f, 0.046f, skin)]);
        AddHead(mesh, look, At(0, HeadHeight, 0));
        return mesh.Build();
    }

    static void AddHead(MeshBuilder mesh, FigureLook look, Matrix4x4 head)
    {
        var (skin, hair) = (look.Skin, look.Hair);
        // Lofts have a flat front, on which the face lies
        mesh.Loft(head, Outline.Rectangle(0.215f, 0.215f, 0.055f),
            [new(-0.125f, 0.045f, skin), new(-0.07f, 0, skin), new(0.08f, 0, skin)], skin);
        // The hair starts at 0.052, below the skin's upper end at 0.08, and so hides that end.
        mesh.Loft(At(0, 0, -0.004f) * head, Outline.Rectangle(0.24f, 0.245f, 0.065f),
            [new(0.052f, 0, hair), new(0.10f, 0, hair), new(0.14f, 0.05f, hair)], hair, hair);
        mesh.Box(At(0, -0.005f, -0.066f) * head, 0.232f, 0.15f, 0.115f, hair, bevel: 0.012f, cut: 0.04f);
        if (look.HasBun) mesh.Box(At(0, 0.135f, -0.075f) * head, 0.10f, 0.10f, 0.10f, hair, bevel: 0.025f, cut: 0.03f);
        foreach (float x in (ReadOnlySpan<float>)[-0.038f, 0.038f])
            mesh.Flat(At(x, 0.008f, 0.11f, turn: 180) * head, Outline.Round(8, 0.013f), Palette.Glass);
        mesh.Flat(At(0, -0.048f, 0.11f, turn: 180) * head,
            Outline.Mirrored(new(0.012f, -0.014f), new(0.026f, -0.005f), new(0.032f, 0.006f)), Palette.Of("#6B2F28"));
    }

    static Mesh BuildShin(FigureLook look)
    {
        var mesh = Limb(ShinLength - 0.07f, 0.066f, 0.054f, look.Trousers);
        // Half the foot's height is 0.042, so its sole lies exactly at −ShinLength. The trouser
        // leg ends at −0.33, inside the foot, whose top is at −0.316.
        mesh.Box(At(0, 0.042f - ShinLength, 0.035f), 0.125f, 0.084f, 0.23f, Palette.Cream, bevel: 0.016f, cut: 0.03f);
        return mesh.Build();
    }

    static Mesh BuildForearm(FigureLook look)
    {
        var mesh = Limb(0.21f, 0.048f, 0.038f, look.Jumper);
        // The hand reaches from −0.31 to −0.21, where the sleeve ends.
        mesh.Box(At(0, -0.26f, 0), 0.075f, 0.10f, 0.075f, look.Skin, bevel: 0.018f, cut: 0.02f);
        return mesh.Build();
    }

    /// <summary>Rounded above its joint, so that a bent limb shows no gap.</summary>
    static MeshBuilder Limb(float length, float upperRadius, float lowerRadius, Vector3 color)
    {
        var mesh = new MeshBuilder();
        mesh.Turned(Matrix4x4.Identity, 6,
            [new(-length, lowerRadius, color), new(0, upperRadius, color), new(0.04f, upperRadius * 0.55f, color)], color, color);
        return mesh;
    }
}
