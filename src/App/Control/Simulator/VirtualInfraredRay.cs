using Engine;
using Wheelhouse.World;

namespace Wheelhouse.Control;

/// <summary>The emitter of the narrow beam that carries a skill from a robot's muzzle to the first robot in its way.</summary>
public sealed class VirtualInfraredRay : Component
{
    /// <summary>How far the beam reaches and how wide it is, in metres.</summary>
    const float Reach = 10, Radius = 0.2f;

    /// <summary>A mark for whoever owns the robot; the beam works either way.</summary>
    public bool Enable { get; set; }

    SimulatedRobot Sender => field ??= Node.GetInParents<SimulatedRobot>()!;

    public void Show()
    {
        Aim();
        Node.Get<NarrowBeam>()!.Play();
    }

    /// <summary>Null when the beam meets nothing, or cover first.</summary>
    public SimulatedRobot? FirstRobot()
    {
        Aim();
        var (physics, muzzle, way) = (Scene.Physics, Sender.Muzzle.WorldPosition, Node.Forward);
        // A sweep passes over what it touches at its start, so a ray looks for a robot or cover right before the barrel
        var hit = physics.Ray(muzzle - way * Blaster.Length, way, Blaster.Length + Radius, except: Sender.Body)
            ?? physics.Sweep(muzzle, Radius, way, Reach, except: Sender.Body);
        return hit?.Collider.Node.GetInParents<SimulatedRobot>();
    }

    /// <summary>
    /// Turns down toward the middle of the picture, as far as the beam stays level. With the reticle on a far robot the barrel
    /// points over it, and along the reticle the wide beam would meet the floor first.
    /// </summary>
    void Aim() => Node.Rotation = Node.Turned(Math.Clamp(Sender.Attitude.Pitch, 0, RobotEye.Tilt), 0);
}
