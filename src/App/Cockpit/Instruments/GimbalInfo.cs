using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>Lets the scales follow the gimbal: its pitch at both sides, its yaw above. A display setting shows and hides them.</summary>
public sealed class GimbalInfo : Component
{
    [At("Left/Image")] readonly MovingScale mLeft = null!;
    [At("Right/Image")] readonly MovingScale mRight = null!;
    [At("Top/Image")] readonly MovingScale mTop = null!;

    protected override void OnCreate()
    {
        this.Robot(ZylKeys.ZylGimbalAttitude, OnGimbalAttitude);
        this.Watch(UserSettings.FPVGimbalScaleEnable, OnFPVGimbalScaleEnable);
        Node.Active = UserSettings.FPVGimbalScaleEnable.Value;
    }

    void OnGimbalAttitude(float pitch, float yaw)
    {
        mLeft.Value = pitch;
        mRight.Value = pitch;
        mTop.Value = yaw;
    }

    void OnFPVGimbalScaleEnable(bool value)
    {
        Debuger.Log($"OnFPVGimbalScaleEnable:{value}");
        Node.Active = value;
    }
}
