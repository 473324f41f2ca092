/*
 * Turns driving orders into commands to the robot: sticks, fire, gimbal, chassis and camera zoom.
 * What is sent frame by frame goes through Stream, which brings no reply, while Act and Write can
 * tell a callback how the robot answered. The chassis methods share underpanMode, which picks the
 * key for their packets, so SendUnderpanMode has to come before the moves meant for that mode. A
 * position move raises isUnderpanPositionMove, which SendUnderpanStop reads and the task reports
 * in OnValue lower.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Control;

public sealed partial class RealController
{
    /// <summary>Seconds from one shot to the next while fire is held.</summary>
    const float mFireClock = 0.12f;

    readonly EasedZoom mZoom = new();
    UnderpanMode underpanMode = UnderpanMode.UnderpanModeAngularVelocity;
    bool isUnderpanPositionMove;
    float mFireTime = mFireClock;
    FrameTask? mEasing;

    ZylKeys ChassisKey =>
        underpanMode == UnderpanMode.UnderpanModeYawFollow ? ZylMainControllerChassisFollowMode : ZylMainControllerChassisSpeedMode;

    public override void SendPose(
        float lv, float lh, float rv, float rh, bool isLeftCtl, bool isRightCtl, ulong ctrlMode = 0, ulong reserved = 0)
    {
        if (IgnoresControls) return;
        if (ControlLock)
        {
            lv = 0;
            lh = 0;
            rv = 0;
            rh = 0;
        }
        // Setting the property streams 0 as well, so each stick packet goes out with the chassis
        // following the gimbal, whatever was set before.
        GimbalControlMode = 0;
        Stream(ZylMainControllerVirtualStick, new StickPacket(lv, lh, rv, rh, isLeftCtl, isRightCtl, ctrlMode).Pack());
    }

    public override void SendFire(long id, int isFromRecorder = 0)
    {
        if (IgnoresControls) return;
        // A lock does not end the stream: the robot still gets id 0, which also resets mFireTime
        // below.
        if (ControlLock || GunLock || GunLockCoundown > 0) id = 0;
        Stream(ZylVyrmekWaterGunWaterGunFire, (ulong)id);
        // The exact comparison of floats holds because a new cycle assigns mFireClock itself, not
        // a computed value.
        if (id == 1 && mFireTime == mFireClock) Listener.Send(ZylVyrmekWaterGunWaterGunFire);
        // With frames of 0.05 s the calls find 0.12, 0.07, 0.02 and -0.03, then 0.12 again, so
        // handlers hear of a shot on every fourth call.
        mFireTime = id == 1 && mFireTime > 0 ? mFireTime - Scene.FrameSeconds : mFireClock;
    }

    public override void SendWaterGunFire(int times) => Act(ZylVyrmekWaterGunWaterGunFireWithTimes, times);

    /// <summary>Who follows whom: 0 and 2 have the chassis follow the gimbal, 1 the gimbal the chassis.</summary>
    public override int GimbalControlMode
    {
        get;
        set
        {
            field = value;
            // 2 is kept as 2 but sent as 0; a number outside the three is only stored.
            if (value is 0 or 1 or 2) Stream(ZylGimbalControlMode, value == 1 ? 1u : 0);
        }
    }

    public override void SendGimbalReset() => Act(ZylGimbalResetPosition);

    public override void SendGimbalSpeedPose(int speed, int axis)
    {
        Act(ZylGimbalSpeedRotationEnabled, new ZylBoolParamValue(true));
        Act(ZylGimbalSpeedRotation,
            new ZylGimbalSpeedRotationParamValue { pitch = Tenths(speed, axis == 0), yaw = Tenths(speed, axis == 1) });
    }

    public override void SendStopGimbal()
    {
        Act(ZylGimbalSpeedRotation, new ZylGimbalSpeedRotationParamValue());
        Act(ZylGimbalSpeedRotationEnabled, new ZylBoolParamValue(false));
    }

    public override void SendGimbalAnglePose(int angle, int axis, float duration) =>
        Act(ZylGimbalAngleIncrementRotation, Turn(angle, axis == 0, axis == 1, duration));

    /// <summary>
    /// Any axis but 1 counts as pitch here, whereas the increment above turns neither way for an
    /// axis other than 0 and 1.
    /// </summary>
    public override void SendGimbalAbsoluteAnglePose(int angle, int axis, float duration) =>
        Act(axis == 1 ? ZylGimbalAngleFrontYawRotation : ZylGimbalAngleFrontPitchRotation, Turn(angle, axis != 1, axis == 1, duration));

    public override void SendUnderpanControlMode(ControlMode mode, Action? callback = null) =>
        Write(ZylMainControllerChassisCarControlMode, (long)mode, agrees =>
        {
            if (agrees) callback?.Invoke();
        });

    public override void SendUnderpanMode(UnderpanMode mode)
    {
        underpanMode = mode;
        // ChassisKey depends on the mode set just above, so the standing packet already goes to
        // the new mode's key.
        Stream(ChassisKey, ChassisPacket.Standing);
        Scene.Tweens.Delay(this, 0.3f, ReleaseChassis);
    }

    public override void SendUnderpanMove(float speedX, float speedY, float speedZ) =>
        Stream(ChassisKey, new ChassisPacket(speedX, speedY, speedZ).Pack());

    public override void SendUnderpanPosition(float pX, float pY, float pYaw)
    {
        isUnderpanPositionMove = true;
        Act(ZylMainControllerChassisPosition, Place(new() { taskId = 1, positionX = pX, positionY = pY, positionYaw = pYaw }));
    }

    public override void SendUnderpanStop()
    {
        ReleaseChassis();
        // The cancel goes out only while a position move is under way; the flag stays up until the
        // robot reports the task as no longer running.
        if (isUnderpanPositionMove) Act(ZylMainControllerChassisPosition, Place(new() { isCancel = 1 }));
    }

    public override void SendCameraDigitalZoom(long zoom, bool isSmooth)
    {
        if (isSmooth && IsConnect)   // each step towards a robot that is gone would log a warning
        {
            mZoom.mTargetZoom = zoom;
            // An easing that still runs is kept and heads for the new target; a second one would
            // step the same mZoom twice a frame.
            if (mEasing is not { Done: false }) mEasing = Run(EaseZoom());
            return;
        }
        mZoom.Jump(zoom);
        Write(ZylCameraDigitalZoomFactor, zoom);
    }

    IEnumerator<Wait> EaseZoom()
    {
        while (IsConnect && mZoom.Step())
        {
            if (mZoom.mCurrZoom == mZoom.mTargetZoom) Debuger.Log($"LerpCameraDigitalZoom:{mZoom.mCurrZoom}");
            Write(ZylCameraDigitalZoomFactor, mZoom.mCurrZoom);
            yield return Wait.Frame;
        }
    }

    void ReleaseChassis() => Stream(ChassisKey, ChassisPacket.Released);

    ZylChassisPositionParamValue Place(ZylChassisPositionParamValue place)
    {
        place.controlMode = underpanMode == UnderpanMode.UnderpanModeYawFollow ? 1 : 0;
        return place;
    }

    /// <summary>
    /// Seconds become whole milliseconds within a short: 1.5 gives 1500, a negative time 0, and 40
    /// s is held at 32767.
    /// </summary>
    static ZylGimbalAngleRotationParamValue Turn(int angle, bool pitch, bool yaw, float seconds) =>
        new() { pitch = Tenths(angle, pitch), yaw = Tenths(angle, yaw), time = (short)Math.Clamp(seconds * 1000, 0, short.MaxValue) };

    /// <summary>
    /// An angle of 30 is sent as 300, and 4000 is held at 32767 rather than wrapping round in the
    /// cast; an axis that does not turn gets 0.
    /// </summary>
    static short Tenths(int angle, bool turns) => (short)(turns ? Math.Clamp(angle * 10, short.MinValue, short.MaxValue) : 0);
}
