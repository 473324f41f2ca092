using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.World;

namespace Wheelhouse.Control;

/// <summary>The simulated robot's blaster.</summary>
/// <param name="mBullet">The muzzle, where shots leave.</param>
sealed class Blaster(SimulatedRobot robot, Node mBullet)
{
    /// <summary>Metres from its root to its muzzle. It has no collider, so it pokes into what the robot leans on.</summary>
    public const float Length = 0.148f;

    readonly MuzzleFlash mFlash = mBullet.Get<MuzzleFlash>()!;
    readonly VirtualBulletRay mBeam = mBullet.AddChild("Beam").Add<VirtualBulletRay>();
    readonly List<VirtualBullet> mBeads = [];

    /// <summary>Frames until the next shot.</summary>
    int mFireSpaceTime;

    /// <summary>
    /// Tells the trigger in each frame whether it is pulled; true when a shot leaves. Whoever lets go can shoot again at once.
    /// </summary>
    public bool Pull(bool trigger)
    {
        if (trigger && mFireSpaceTime > 0)
        {
            mFireSpaceTime--;
            return false;
        }
        mFireSpaceTime = trigger ? SimulatedRobot.FramesPerShot - 1 : 0;
        return trigger;
    }

    public void Shoot(ZylGunType gun)
    {
        if (gun == ZylGunType.Infrared)
        {
            mBeam.Shoot(robot);
            return;
        }
        mFlash.Play();
        // Spent beads are reused
        var bead = mBeads.Find(static bead => !bead.Node.Active);
        if (bead is null)
        {
            bead = Make();
            mBeads.Add(bead);
        }
        bead.Node.LocalPosition = mBullet.WorldPosition;
        bead.Node.Rotation = mBullet.WorldRotation;
        bead.Node.Active = true;
    }

    /// <summary>The way that a bead would take now, down to the floor.</summary>
    public void Aim(List<Vector3> way)
    {
        var (place, velocity) = (mBullet.WorldPosition, mBullet.Forward * VirtualBullet.Speed);
        while (way.Count < 40 && place.Y > 0)
        {
            way.Add(place);
            velocity.Y -= Physics.Gravity * Scene.FrameSeconds;
            place += velocity * Scene.FrameSeconds;
        }
    }

    VirtualBullet Make()
    {
        // Beside the robot, so that they go when the arena goes
        var node = robot.Node.Parent!.AddChild("Bead");
        node.Active = false;
        var bead = node.Add<VirtualBullet>();
        bead.Shooter = robot;
        return bead;
    }
}
