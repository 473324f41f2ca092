using System.Numerics;
using Wheelhouse.Bridge;
using Wheelhouse.Cockpit;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;

namespace Wheelhouse.Battle;

/// <summary>Passes the user's orders from the cockpit to the own player's robot, and ends the robot's aiming when the user aims.</summary>
sealed class CockpitOrders(BattlePlayer player)
{
    /// <summary>How far the user has aimed by hand while the robot aims.</summary>
    Vector2 mMouseOffset;
    bool mIsAutoAimed;

    IControl mController => player.mController;

    public void Take()
    {
        player.Bus(EventID_UI2Control, OnRobotControl);
        player.Bus(ElementEventID.Event_JoystickValue, (Vector4 sticks) => OnAimedByHand(new(sticks.Z, sticks.W)));
        player.Bus(EventID_UI2RobotCustomSkill, OnRobotCustomSkill);
        player.Bus(EventID_MarkerEnable, OnMarkerEnable);
        player.Bus(EventID_UI2RobotInfraredRay, OnRobotInfraredRay);
        player.Bus(EventID_UI2RobotCameraDigitalZoom, OnRobotCameraDigitalZoom);
        player.Bus(EventID_UI2RobotAutoAimed, OnRobotEnableAimbot);
        player.Bus(EventID_UI2PublicScreenInfo, OnUI2PublicScreenInfo);
        player.Own(new Subscriptions(mController)).Robot(ZylKeys.ZylVisionAimbotRunningStatus, OnVisionAimbotRunningStatus);
    }

    /// <summary>Steers the robot for a page that brings sticks of its own. Those of the cockpit speak to the robot themselves.</summary>
    void OnRobotControl(object?[] args)
    {
        if (args is not [bool fire, float lv, float lh, float rv, float rh, bool leftTouched, byte rightTouched])
        {
            Debuger.LogError($"battle----->OnRobotControl: {string.Join(' ', args)} are no orders");
            return;
        }
        mController.SendPose(lv, lh, rv, rh, leftTouched, rightTouched != 0);
        mController.SendFire(fire ? 1 : 0);
        OnAimedByHand(new(rv, rh));
    }

    /// <summary>A user who keeps aiming by hand ends the robot's own aiming. A pause begins the count anew.</summary>
    void OnAimedByHand(Vector2 stick)
    {
        if (!mIsAutoAimed || stick == default)
        {
            mMouseOffset = default;
            return;
        }
        mMouseOffset += stick;
        if (mMouseOffset.Length() > 1) EventMachine.SendEvent(EventID_MarkerEnable, true, null);   // the cockpit's button hears it too
    }

    void OnRobotCustomSkill(bool start, Action<bool>? answer)
    {
        if (start) mController.SendCustomSkill(answer);
        else mController.StopCustomSkill(answer);
    }

    void OnMarkerEnable(bool enable, Action<bool>? answer)
    {
        Debuger.Log($"battle----->OnMarkerEnable:{enable}");
        mIsAutoAimed = false;   // the robot looks for markers or for other robots, never for both
        mController.SendDetectionEnable(enable ? ZylDetectionType.Marker : ZylDetectionType.Off, answer);
    }

    void OnRobotInfraredRay(int slot)
    {
        switch (slot)
        {
            case 0: mController.SendInfraredRay(player.SkillAID); break;
            case 1: mController.SendInfraredRay(player.SkillBID); break;
            default: Debuger.LogWarning($"battle----->OnRobotInfraredRay: there is no skill {slot}"); break;
        }
    }

    void OnRobotCameraDigitalZoom(int percent, bool? smooth) => mController.SendCameraDigitalZoom(percent, smooth ?? true);

    void OnRobotEnableAimbot(bool on)
    {
        mIsAutoAimed = on;
        mController.SendDetectionEnable(on ? ZylDetectionType.Aimbot : ZylDetectionType.Marker);
    }

    void OnVisionAimbotRunningStatus(List<ZylVisionRect> robots) =>
        EventMachine.SendEvent(CommonEventID.Event_UIView_Drawrect, robots, mIsAutoAimed ? 3 : 2);

    void OnUI2PublicScreenInfo(BattlePublicScreenInfoType kind, int who, int? other)
    {
        if (kind < BattlePublicScreenInfoType.SkillAHit) player.CmdSycnPublicScreenInfo_One(kind, who);
        else player.CmdSycnPublicScreenInfo_Two(kind, who, other ?? -1);
    }
}
