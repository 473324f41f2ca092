using System.Numerics;
using Engine;
using static Engine.Pose;

namespace Wheelhouse.World;

/// <summary>A person in the arena. Whoever moves its node makes it walk: the limbs swing with the way it covers.</summary>
public sealed class FigureModel : Component, IVisible
{
    public const float Height = 1.5f, WalkingSpeed = 0.5f;

    /// <summary>The metres that a figure goes with two steps.</summary>
    const float Stride = 0.72f;

    /// <summary>How quickly walking and waving begin and end, a second.</summary>
    const float BlendRate = 6;

    FigureShape? shape;
    Vector3? lastPlace;

    /// <summary>How far the figure is through its stride, in radians.</summary>
    float phase;

    /// <summary>How much the figure walks and how much it waves, from 0 to 1.</summary>
    float walking, waving;

    /// <summary>What the figure looks like, to be set before it is first drawn.</summary>
    public FigureLook Look { get; set; } = FigureLook.Amber;

    public bool Waves { get; set; }

    protected override void OnCreate()
    {
        var solid = Node.AddChild("Solid");
        solid.LocalPosition = new(0, Height / 2, 0);
        solid.Add<BoxCollider>().Size = new(0.36f, Height, 0.24f);
    }

    protected override void OnEnable()
    {
        lastPlace = null;
        walking = 0;
        waving = 0;
    }

    protected override void OnUpdate(float seconds)
    {
        float way = Vector3.Distance(Node.LocalPosition, lastPlace ?? Node.LocalPosition);
        lastPlace = Node.LocalPosition;
        phase = (phase + way / Stride * MathF.Tau) % MathF.Tau;
        walking = float.Lerp(walking, Math.Min(1, way / seconds / WalkingSpeed), BlendRate * seconds);
        waving = float.Lerp(waving, Waves ? 1 : 0, BlendRate * seconds);
    }

    public void Show(Sight sight)
    {
        if (!sight.Sees(Node.WorldPosition + new Vector3(0, Height / 2, 0), 1.1f)) return;
        shape ??= new(Look);
        var (swing, lift) = MathF.SinCos(phase);
        // The hips sink while the legs are apart, which keeps the feet on the floor
        var root = At(0, -0.03f * walking * swing * swing, 0) * Node.World;
        Draw(sight, shape.Trunk, root);
        for (int side = -1; side <= 1; side += 2)
        {
            var thigh = At(side * FigureShape.HipSide, FigureShape.HipHeight, 0, tilt: -17 * side * swing * walking) * root;
            Draw(sight, shape.Thigh, thigh);
            Draw(sight, shape.Shin, At(0, -FigureShape.ThighLength, 0, tilt: 30 * Math.Max(0, side * lift) * walking) * thigh);
            ShowArm(sight, shape, root, side, 20 * side * swing * walking, raised: side < 0 ? waving : 0);
        }
        sight.Effects.Soft(At(0, 0.006f, 0.02f) * Node.World, 0.26f, 0.18f, 0.2f, Color.Light(default, 0.5f));
    }

    void ShowArm(Sight sight, FigureShape shape, in Matrix4x4 root, int side, float swing, float raised)
    {
        float wave = 45 + 22 * (float)Math.Sin(Scene.Time * 8);
        var upper = At(side * FigureShape.ShoulderSide, FigureShape.ShoulderHeight, 0,
            tilt: swing, lean: side * float.Lerp(7, 112, raised)) * root;
        Draw(sight, shape.UpperArm, upper);
        Draw(sight, shape.Forearm, At(0, -FigureShape.UpperArmLength, 0, tilt: -14 * (1 - raised), lean: side * wave * raised) * upper);
    }

    static void Draw(Sight sight, Mesh mesh, in Matrix4x4 place) => sight.Bodies.Add(mesh, place, sight.Camera.Light, sight.Eye);
}
