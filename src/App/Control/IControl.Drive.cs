namespace Wheelhouse.Control;

/// <summary>Driving, aiming, firing.</summary>
public abstract partial class IControl
{
    /// <summary>Tells the robot in every frame how both sticks stand, each way from -1 to 1, and whether they are touched.</summary>
    public abstract void SendPose(
        float lv, float lh, float rv, float rh, bool isLeftCtl, bool isRightCtl, ulong ctrlMode = 0, ulong reserved = 0);

    /// <summary>Tells the robot in every frame whether to fire: 1 fires, 0 holds.</summary>
    public abstract void SendFire(long id, int isFromRecorder = 0);

    /// <summary>Fires so many shots.</summary>
    public abstract void SendWaterGunFire(int times);

    public abstract GimbalAttitude GetGimbalAttitude();
    public virtual int GimbalControlMode { get; set; }

    /// <summary>Turns the gimbal to the front.</summary>
    public abstract void SendGimbalReset();

    /// <summary>Turns the gimbal until it is stopped, in degrees a second.</summary>
    /// <param name="axis">0 for pitch, 1 for yaw.</param>
    public abstract void SendGimbalSpeedPose(int speed, int axis);

    /// <summary>Turns the gimbal by an angle, within some seconds.</summary>
    public abstract void SendGimbalAnglePose(int angle, int axis, float duration);

    /// <summary>Turns the gimbal to an angle from the front, within some seconds.</summary>
    public abstract void SendGimbalAbsoluteAnglePose(int angle, int axis, float duration);
    public abstract void SendStopGimbal();

    /// <summary>Says who drives; the callback tells that the robot agrees.</summary>
    public abstract void SendUnderpanControlMode(ControlMode mode, Action? callback = null);
    public abstract void SendUnderpanMode(UnderpanMode mode);

    /// <summary>Drives on at a speed: metres a second forward and to the right, degrees a second to the left.</summary>
    public abstract void SendUnderpanMove(float speedX, float speedY, float speedZ);

    /// <summary>Drives to a place, counted from here; the key of the task status tells when it is there.</summary>
    public abstract void SendUnderpanPosition(float pX, float pY, float pYaw);
    public abstract void SendUnderpanStop();

    /// <param name="zoom">100 shows the whole picture, 400 a quarter of its width.</param>
    public abstract void SendCameraDigitalZoom(long zoom, bool isSmooth);
}
