/*
 * Turns cockpit events into calls on the robot's controller or into notice commands. TakeControls
 * binds the handlers, and ConfigurationRobot calls it only after the robot has connected.
 * OnRobotEnableAimbot keeps mIsAutoAimed, which OnRobotControl reads to let aiming by hand take
 * over.
 */
using System.Numerics;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;

namespace Wheelhouse.Battle;

/// <summary>What the own player passes on from the cockpit.</summary>
public abstract partial class BattlePlayer
{
    /// <summary>How far the user has aimed by hand while the robot aims.</summary>
    Vector2 mMouseOffset;
    bool mIsAutoAimed;

    void TakeControls()
    {
        this.Bus(EventID_UI2Control, OnRobotControl);
        this.Bus(EventID_UI2RobotCustomSkill, OnRobotCustomSkill);
        this.Bus(EventID_MarkerEnable, OnMarkerEnable);
        this.Bus(EventID_UI2RobotInfraredRay, OnRobotInfraredRay);
        this.Bus(EventID_UI2RobotCameraDigitalZoom, OnRobotCameraDigitalZoom);
        this.Bus(EventID_UI2RobotAutoAimed, OnRobotEnableAimbot);
        this.Bus(EventID_UI2PublicScreenInfo, OnUI2PublicScreenInfo);
    }

    void OnRobotCustomSkill(bool start, Action<bool>? answer)
    {
        if (start) mController.SendCustomSkill(answer);
        else mController.StopCustomSkill(answer);
    }

    void OnMarkerEnable(bool enable, Action<bool>? answer)
    {
        Debuger.Log($"battle----->OnMarkerEnable:{enable}");
        mController.SendDetectionEnable(enable ? ZylDetectionType.Marker : ZylDetectionType.Off, answer);
    }

    void OnRobotInfraredRay(int slot)
    {
        // Any slot but 0 and 1 sends nothing.
        if (slot is 0 or 1) mController.SendInfraredRay(slot == 0 ? SkillAID : SkillBID);
    }

    void OnRobotCameraDigitalZoom(int percent, bool? smooth) => mController.SendCameraDigitalZoom(percent, smooth ?? true);

    void OnUI2PublicScreenInfo(BattlePublicScreenInfoType kind, int player, int? other)
    {
        // Both commands check this same split at SkillAHit with Require, so the two places must
        // change together.
        if (kind < BattlePublicScreenInfoType.SkillAHit) CmdSycnPublicScreenInfo_One(kind, player);
        else CmdSycnPublicScreenInfo_Two(kind, player, other ?? -1);
    }

    void OnRobotEnableAimbot(bool on)
    {
        mIsAutoAimed = on;
        // Leaving auto-aim goes back to looking for markers, not to Off.
        mController.SendDetectionEnable(on ? ZylDetectionType.Aimbot : ZylDetectionType.Marker);
    }

    void OnRobotControl(object?[] args)
    {
        // Count and exact types must match; an int in place of the byte drops the whole order.
        if (args is not [bool fire, float lv, float lh, float rv, float rh, bool leftTouched, byte rightTouched]) return;
        mController.SendPose(lv, lh, rv, rh, leftTouched, rightTouched != 0);
        mController.SendFire(fire ? 1 : 0);
        // A user who keeps aiming by hand ends the auto-aim
        mMouseOffset = mIsAutoAimed && (rv != 0 || rh != 0) ? mMouseOffset + new Vector2(rv, rh) : default;
        // The offset is a signed sum over successive orders: with rv at 0.4 the third reaches 1.2
        // and ends auto-aim, while 0.6 and then -0.6 cancel out.
        if (mMouseOffset.Length() > 1) OnRobotEnableAimbot(false);
    }
}
