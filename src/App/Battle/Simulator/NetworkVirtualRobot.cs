/*
 * Keeps a player's simulated robot alike on all machines. Prepare fills the synced id, team count
 * and pose, which Spawned then reads to place and start the robot. From there the ways part: the
 * owner listens to its robot's shots and abilities and tells its pose at intervals, all by
 * commands, while the other machines add a RobotCopy that follows the synced pose.
 */
using System.Numerics;
using Engine;
using Wheelhouse.Control;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Battle;

/// <summary>A player's simulated robot. The owner's copy drives, is hit and reports; the others follow it.</summary>
public sealed class NetworkVirtualRobot : NetObject
{
    internal const string TemplateName = "Zozivedov/NetworkVirtualRobot";

    const float PoseSeconds = 0.05f;

    /// <summary>The most beads that a robot may have in the air: twice as many as it can shoot.</summary>
    const int MostBullets = 30;

    /// <summary>
    /// Both start at -1, for a robot that Prepare has not yet given its values.
    /// </summary>
    readonly Synced<int> mID, mTeamNum;
    readonly Synced<RobotPose> mPose;
    readonly Action<RobotPose> CmdMove;
    readonly Action<Vector3, Quaternion> CmdSpawnBullet;
    readonly Action<int, int> CmdRobotInfraredRay, CmdBuffActive;
    RobotCopy? mCopy;

    public NetworkVirtualRobot()
    {
        mID = Sync(-1, SetID, BattleValues.IsPlayerOrNone);
        mTeamNum = Sync(-1, SetTeamNum, BattleValues.IsTeamCount);
        // mCopy stays null on the owner's machine, so its own pose coming back does not move the
        // robot that it drives.
        mPose = Sync(default(RobotPose), pose => mCopy?.Follow(pose));
        CmdMove = Command<RobotPose>(pose => mPose.Value = pose);
        CmdSpawnBullet = Command<Vector3, Quaternion>(SpawnBullet);
        var RpcRobotInfraredRay = HostCall<int, int>((ability, device) => Robot.InfraredRayTrigger(ability, device));
        // The command's body is the host call itself: the owner's two numbers go to the host,
        // which passes them on unchanged to the robot on the machines. The buff below takes the
        // same way.
        CmdRobotInfraredRay = Command(RpcRobotInfraredRay);
        var RpcBuffActive = HostCall<int, int>((sender, ability) => Robot.SendBuffActive(sender, ability));
        CmdBuffActive = Command(RpcBuffActive);
    }

    public VirtualRobot Robot => field ??= Node.Get<VirtualRobot>()!;

    internal void Prepare(int id, int teamCount, Node start)
    {
        mID.Value = id;
        mTeamNum.Value = teamCount;
        mPose.Value = new() { Position = start.WorldPosition, Rotation = start.WorldRotation };
    }

    protected internal override void Spawned()
    {
        Node.WorldPosition = mPose.Value.Position;
        Node.WorldRotation = mPose.Value.Rotation;
        Robot.BattleBegin(mTeamNum.Value, mID.Value);
        Robot.SendRobotColor(Teams.LightOf(Robot.TeamID));
        Robot.Machine.Gun = null;   // the host spawns its beads
        if (!IsMine)
        {
            // Only the owner's robot feels hits; otherwise one hit would be felt on several
            // machines.
            Robot.FeelsHits = false;
            mCopy = Node.Add<RobotCopy>();
            mCopy.Follow(mPose.Value);
            return;
        }
        Robot.Listener.Add(ZylVyrmekWaterGunWaterGunFire, OnGunWaterGunFire);
        Robot.Listener.Add(ZylVyrmekSystemAbilitiesAttack, OnRobotInfraredRay);
        Robot.Listener.Add(ZylVyrmekSystemUnderAbilitiesAttack, OnBuffActive);
        Run(TellPose());
    }

    void SetID(int id) => Robot.RoleID = id;

    void SetTeamNum(int count) => Robot.TeamNum = count;

    void SpawnBullet(Vector3 position, Quaternion rotation)
    {
        // Counts the beads in the room by their shooter. With 29 in the air one more is spawned;
        // with 30 the shot is dropped silently.
        if (Room.All<NetworkVirtualBullet>().Count(bullet => bullet.Shooter == NetId) >= MostBullets) return;
        Room.Spawn<NetworkVirtualBullet>(NetworkVirtualBullet.TemplateName, prepare: bullet => bullet.Prepare(this, position, rotation));
    }

    void OnGunWaterGunFire(Vector3 position, Quaternion rotation) => CmdSpawnBullet(position, rotation);

    void OnRobotInfraredRay(int ability, int device) => CmdRobotInfraredRay(ability, device);

    void OnBuffActive(int sender, int ability) => CmdBuffActive(sender, ability);

    IEnumerator<Wait> TellPose()
    {
        while (true)
        {
            // The wait comes first, so the first report follows 0.05 seconds after the spawn, then
            // at most some twenty a second.
            yield return Wait.Seconds(PoseSeconds);
            CmdMove(RobotPose.Of(Robot.Machine));
        }
    }
}
