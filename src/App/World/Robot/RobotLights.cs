using System.Numerics;
using Engine;
using static Engine.Pose;

namespace Wheelhouse.World;

/// <summary>The lights on a robot.</summary>
public sealed class RobotLights
{
    /// <summary>The group of the health light. It shows health in cells, so an order that colours all lights must leave it out.</summary>
    public const int HealthGroup = 128;

    static readonly Matrix4x4 back = At(0, 0, 0, turn: 180), left = At(0, 0, 0, turn: 90), right = At(0, 0, 0, turn: -90);

    public RobotLights()
    {
        All = [.. Hull, .. Gimbal, .. Head];
        Colored = [.. All.Where(static light => light.Group is not (64 or HealthGroup))];
        SetHealth(1);
    }

    public IReadOnlyList<RobotLight> All { get; }

    /// <summary>All but the blaster's and the health light.</summary>
    public RobotLight[] Colored { get; }

    /// <summary>The groups that are switched off for a moment, whatever their colour.</summary>
    public int Dark { get; set; }

    /// <summary>The lights on the plates: back, front, left and right.</summary>
    internal RobotLight[] Hull { get; } =
    [
        new(1, LightShape.Sign, 0.46f, 0.36f, 0.58f, At(0, 0.75f, -1.84f, tilt: 10), At(0, 0.74f, -1.73f)),
        new(2, LightShape.Sign, 0.46f, 0.36f, 0.58f, back * At(0, 0.725f, 1.83f, tilt: -14), back * At(0, 0.74f, 1.86f)),
        new(4, LightShape.Sign, 0.44f, 0.34f, 0.54f, left * At(-1.385f, 0.785f, 0, lean: -6), left * At(-1.385f, 0.785f, 0)),
        new(8, LightShape.Sign, 0.44f, 0.34f, 0.54f, right * At(1.385f, 0.785f, 0, lean: 6), right * At(1.385f, 0.785f, 0)),
    ];

    internal RobotLight[] Gimbal { get; } =
    [
        new(16, LightShape.Disc, 0.28f, 0.28f, 0.38f, left * At(-0.98f, 0.86f, 0.06f)),
        new(32, LightShape.Disc, 0.28f, 0.28f, 0.38f, right * At(0.98f, 0.86f, 0.06f)),
        new(HealthGroup, LightShape.Health, 0.14f, 0.74f, 0.32f, At(0, 0.72f, -1.355f, tilt: -9)),
    ];

    internal RobotLight[] Head { get; } =
    [
        new(16, LightShape.Eye, 0.19f, 0.28f, 0.38f, back * At(-0.27f, 0.10f, 0.71f, tilt: 11), back * At(-0.25f, 0.08f, 0.72f, tilt: 11)),
        new(32, LightShape.Eye, 0.19f, 0.28f, 0.38f, back * At(0.27f, 0.10f, 0.71f, tilt: 11), back * At(0.25f, 0.08f, 0.72f, tilt: 11)),
        new(64, LightShape.Muzzle, 0.07f, 0.20f, 0.26f, At(0, 0.035f, 1.84f, tilt: 90)) { Color = Color.From(new(1, 0.8f, 0.4f)) },
    ];

    public void Set(Color color)
    {
        foreach (var light in Colored) light.Color = color;
    }

    /// <summary>Dims all lights, and each eye on top of that; all from 0 to 1.</summary>
    public void SetBrightness(float all, float leftEye, float rightEye)
    {
        foreach (var light in All) light.Brightness = all;
        Head[0].Brightness = all * leftEye;
        Head[1].Brightness = all * rightEye;
    }

    /// <summary>Shows health, 0 to 1, in lit cells from red to green.</summary>
    public void SetHealth(float health)
    {
        foreach (var light in Gimbal)
        {
            if (light.Group != HealthGroup) continue;
            light.Cells = (int)MathF.Ceiling(health * RobotLight.HealthCells);
            light.Color = Color.From(Vector3.Lerp(new(1, 0.25f, 0.15f), new(0.25f, 0.95f, 0.5f), health));
        }
    }
}
