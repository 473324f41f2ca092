using Engine;
using Wheelhouse.World;

namespace Wheelhouse.Control;

/// <summary>The narrow beam that carries a skill from a robot's muzzle to the first robot in its way.</summary>
public static class SkillBeam
{
    /// <summary>Metres.</summary>
    const float Reach = 10, Radius = 0.2f;

    public static void Show(SimulatedRobot sender) => sender.Node.Get<NarrowBeam>("Gimbal/Node/Gun/InfraredRay1").Play();

    /// <summary>Null when the beam meets nothing, or cover first.</summary>
    public static SimulatedRobot? FirstRobot(SimulatedRobot sender)
    {
        var (physics, muzzle, way) = (sender.Scene.Physics, sender.Muzzle.WorldPosition, sender.Muzzle.Forward);
        // A sweep passes over what it touches at its start, so a ray looks for a robot or cover right before the barrel
        var hit = physics.Ray(muzzle - way * Blaster.Length, way, Blaster.Length + Radius, except: sender.Body)
            ?? physics.Sweep(muzzle, Radius, way, Reach, except: sender.Body);
        return hit?.Collider.Node.GetInParents<SimulatedRobot>();
    }
}
