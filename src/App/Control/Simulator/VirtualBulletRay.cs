using System.Numerics;
using Engine;

namespace Wheelhouse.Control;

/// <summary>The infrared shot from the muzzle above. It hits at once what lies in the middle of the camera's picture.</summary>
public sealed class VirtualBulletRay : VirtualBulletBase
{
    /// <summary>Metres. What is nearer than the least is shot at as if it were that far, so that the beam never turns aside.</summary>
    const float Nearest = 0.5f, Reach = 12;

    static readonly Vector3 color = new(1, 0.24f, 0.16f);

    Vector3 end;

    public void Shoot(SimulatedRobot shooter)
    {
        var (eye, view) = RobotEye.View(shooter.Model);
        float seen = Scene.Physics.Ray(eye, view, Reach, except: shooter.Body)?.Distance ?? Reach;
        Vector3 from = shooter.Breech, way = eye + view * Math.Max(Nearest, seen) - from;
        var hit = Scene.Physics.Ray(from, way, Reach, except: shooter.Body);
        end = hit?.Point ?? from + way;
        Play();
        if (hit is { } landed) VirtualTargetBase.Under(landed, shooter)?.HitByBeam(shooter);
    }

    protected override void Show(Sight sight, float part)
    {
        var effects = sight.Effects;
        var from = Node.WorldPosition;
        // Thin near the eye, where it would hide what it hits
        float fade = 1 - part, near = Size(from), far = Size(end);
        effects.Line(from, end, 0.03f * near, 0.03f * far, Color.Light(color * 0.7f * fade), Color.Light(color * 0.5f * fade));
        effects.Line(from, end, 0.01f * near, 0.01f * far, Color.Light(new(0.8f * fade)), Color.Light(new(0.5f * fade)));
        effects.Glow(from, 0.10f * near, color * fade);
        effects.Glow(end, 0.14f * far, color * fade);
        effects.Glow(end, 0.045f * far, new(fade));

        float Size(Vector3 at) => Math.Min(1, Vector3.Distance(effects.Eye, at));
    }
}
