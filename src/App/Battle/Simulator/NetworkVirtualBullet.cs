using System.Numerics;
using Engine;
using Wheelhouse.Control;

namespace Wheelhouse.Battle;

/// <summary>A bead of a simulated robot. It flies on every machine by itself, and counts where it hits that machine's own robot.</summary>
public sealed class NetworkVirtualBullet : NetObject
{
    internal const string TemplateName = "Zozivedov/NetworkVirtualBullet";

    const float LifeSeconds = 2;

    /// <summary>Metres from the arena's middle, well beyond its hall.</summary>
    const float Farthest = 100;

    readonly Synced<uint> mShooter;
    readonly Synced<Vector3> mPosition;
    readonly Synced<Quaternion> mRotation;

    public NetworkVirtualBullet()
    {
        mShooter = Sync(0u);
        mPosition = Sync(Vector3.Zero, isValid: static position => position.Length() < Farthest);
        mRotation = Sync(Quaternion.Identity, isValid: static rotation => Math.Abs(rotation.Length() - 1) < 0.01f);
    }

    /// <summary>The object of the robot that shot it.</summary>
    internal uint Shooter => mShooter.Value;

    internal void Prepare(NetworkVirtualRobot shooter, Vector3 position, Quaternion rotation)
    {
        mShooter.Value = shooter.NetId;
        mPosition.Value = position;
        mRotation.Value = rotation;
    }

    protected internal override void Spawned()
    {
        var bead = Node["Bead"];
        bead.WorldPosition = mPosition.Value;
        bead.WorldRotation = mRotation.Value;
        bead.Get<VirtualBullet>()!.Shooter = (Room.Find(Shooter) as NetworkVirtualRobot)?.Robot.Machine;
        bead.Active = true;
        if (IsOnHost) Run(Expire());
    }

    IEnumerator<Wait> Expire()
    {
        yield return Wait.Seconds(LifeSeconds);
        Room.Destroy(this);
    }
}
