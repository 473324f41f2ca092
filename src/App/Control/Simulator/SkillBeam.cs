using Engine;
using Wheelhouse.World;

namespace Wheelhouse.Control;

/// <summary>The narrow beam that carries a skill from a robot's muzzle to the first robot in its way.</summary>
public static class SkillBeam
{
    /// <summary>Metres.</summary>
    const float Reach = 10, Radius = 0.2f;

    public static void Show(SimulatedRobot sender) => Emitter(sender).Get<NarrowBeam>()!.Play();

    /// <summary>Null when the beam meets nothing, or cover first.</summary>
    public static SimulatedRobot? FirstRobot(SimulatedRobot sender)
    {
        var (physics, muzzle, way) = (sender.Scene.Physics, sender.Muzzle.WorldPosition, Emitter(sender).Forward);
        // A sweep passes over what it touches at its start, so a ray looks for a robot or cover right before the barrel
        var hit = physics.Ray(muzzle - way * Blaster.Length, way, Blaster.Length + Radius, except: sender.Body)
            ?? physics.Sweep(muzzle, Radius, way, Reach, except: sender.Body);
        return hit?.Collider.Node.GetInParents<SimulatedRobot>();
    }

    /// <summary>
    /// Turned down toward the middle of the picture, as far as the beam stays level. With the reticle on a far robot the barrel
    /// points over it, and along the reticle the wide beam would meet the floor first.
    /// </summary>
    static Node Emitter(SimulatedRobot sender)
    {
        var emitter = sender.Node["Gimbal/Node/Gun/InfraredRay1"];
        emitter.Rotation = Node.Turned(Math.Clamp(sender.Attitude.Pitch, 0, RobotEye.Tilt), 0);
        return emitter;
    }
}
