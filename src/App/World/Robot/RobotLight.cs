using System.Numerics;
using Engine;
using static Engine.Pose;

namespace Wheelhouse.World;

/// <summary>What a light on the robot looks like.</summary>
public enum LightShape { Sign, Eye, Disc, Muzzle, Health }

/// <summary>One light on the robot: a few flat triangles with a glow, measured in decimetres.</summary>
/// <param name="group">The number that commands name it by; some lights share one.</param>
/// <param name="place">Where it sits on its node, looking along −z.</param>
/// <param name="farPlace">Where it sits on the far shape; those without one can't be seen from there.</param>
public sealed class RobotLight(
    int group, LightShape shape, float width, float height, float glow, Matrix4x4 place, Matrix4x4? farPlace = null)
{
    public const int HealthCells = 5;

    static readonly Vector3 off = Palette.Of("#1F2930");
    static readonly Vector2[] cell = Outline.Rectangle(1, 0.16f);

    public int Group => group;

    /// <summary>The light's colour as it was asked for; opacity 0 is off.</summary>
    public Color Color { get; set; } = Color.Clear;

    /// <summary>How bright the light is, from 0, as good as off, to 1.</summary>
    public float Brightness { get; set; } = 1;

    /// <summary>How many cells of a health light shine.</summary>
    internal int Cells { get; set; } = HealthCells;

    /// <param name="open">How far the eyes are open.</param>
    /// <param name="mark">Shown in place of the light's own colour.</param>
    internal void Show(Effects effects, in Matrix4x4 node, RobotSign sign, bool far, bool dark, float open = 1, Color? mark = null)
    {
        if ((far ? farPlace : place) is not { } here) return;
        var at = here * node;
        // Lights that face away are skipped, but only from well past a right angle on: their glow is still seen round the edge
        var inward = new Vector3(at.M31, at.M32, at.M33) / RobotModel.Scale;
        if (Vector3.Dot(inward, Vector3.Normalize(effects.Eye - at.Translation)) > 0.7f) return;
        var color = mark ?? Color;
        bool shines = color.A > 0 && !dark;
        var (face, glare) = shines ? LightTint.Of(color) : (off, default);
        face = Vector3.Lerp(off, face, Brightness);
        glare *= Brightness;
        switch (shape)
        {
            case LightShape.Sign:
                foreach (var outline in sign.Outlines())
                    effects.Flat(Matrix4x4.CreateScale(width, height, 1) * at, outline, Color.Light(face, 1));
                break;
            case LightShape.Health:
                for (int i = 0; i < HealthCells; i++)
                {
                    effects.Flat(Matrix4x4.CreateScale(width, height, 1) * At(0, height * (i - 2) / HealthCells, 0) * at, cell,
                        Color.Light(shines && i < Cells ? face : off, 1));
                }
                break;
            default:
                if (shape != LightShape.Eye) open = 1;
                var right = new Vector3(at.M11, at.M12, at.M13) * width / 2;
                var up = new Vector3(at.M21, at.M22, at.M23) * height / 2 * open;
                var middle = shines ? Vector3.Lerp(face, Vector3.One, 0.35f * Brightness) : off;
                var rim = shines && shape == LightShape.Disc ? Vector3.Lerp(LightTint.Screen(color), face, 0.5f) : face;
                effects.Disc(at.Translation, right, up, Color.Light(middle, 1), Color.Light(rim, 1), 10);
                glare *= open;
                break;
        }
        if (shines) effects.Glow(at.Translation, glow * RobotModel.Scale, glare, 10);
    }
}
