/*
 * Keeps the skills that act on this robot and carries its own to others. SendBuffActive notes when
 * a skill ends, and Suffers compares that with the scene's clock, for Move as well.
 * InfraredRayTrigger gathers the robots it reaches and tells their listeners, but starts no skill
 * on them itself.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.World;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Control;

/// <summary>What simulated robots do to each other.</summary>
public sealed partial class VirtualRobot
{
    /// <summary>Metres that the pulse goes round.</summary>
    const float PulseRadius = 1.5f;

    const float SkillSeconds = 5;

    readonly List<Collider> mNear = [];
    readonly HashSet<VirtualRobot> mReached = [];

    /// <summary>When the last effect of each skill ends.</summary>
    readonly Dictionary<SkillType, double> mSkills = [];

    bool Suffers(SkillType skill) => mSkills.GetValueOrDefault(skill) > Scene.Time;

    public void SendBuffActive(int senderID, int abilities)
    {
        // The same skill again starts its five seconds anew; they do not add up.
        mSkills[(SkillType)abilities] = Scene.Time + SkillSeconds;
        Jam();
    }

    /// <summary>
    /// Checked in each frame because nothing else lifts the jam when its time is over.
    /// </summary>
    protected override void OnUpdate(float seconds) => Jam();

    void Jam() => Machine.Jammed = Suffers(SkillType.BulletInvalid);

    public void SendInfraredRay(int abilities, int device)
    {
        Listener.Send(ZylVyrmekSystemAbilitiesAttack, abilities, device);
        InfraredRayTrigger(abilities, device);
    }

    public void InfraredRayTrigger(int abilities, int device)
    {
        // A set, so a robot with several colliders in the pulse is told once.
        mReached.Clear();
        if (device == (int)ZylAbilitiesSendDevice.MidInfrared)
        {
            Machine.InfraredRay.Show();
            Reach(Machine.InfraredRay.FirstRobot());
        }
        else if (device == (int)(ZylAbilitiesSendDevice.LeftInfrared | ZylAbilitiesSendDevice.RightInfrared))
        {
            Node.Get<AreaPulse>("Gimbal/Node/Gun/InfraredRay2").Play();
            mNear.Clear();
            Scene.Physics.Overlap(Node.WorldPosition, PulseRadius, mNear);
            foreach (var collider in mNear) Reach(collider);
        }
        foreach (var robot in mReached) robot.Listener.Send(ZylVyrmekSystemUnderAbilitiesAttack, RoleID, abilities, device);
    }

    void Reach(Component? part)
    {
        // Null stands for a beam that met nothing. The pulse is centred on this robot, so it has
        // to leave itself out.
        if (part?.Node.GetInParents<VirtualRobot>() is { } robot && robot != this) mReached.Add(robot);
    }
}
