using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>Lets the scales follow the gimbal: its pitch at both sides, its yaw above. A display setting shows and hides them.</summary>
public sealed class GimbalInfo : Component
{
    [At("Left/Image")] readonly MovingScale left = null!;
    [At("Right/Image")] readonly MovingScale right = null!;
    [At("Top/Image")] readonly MovingScale top = null!;
    Subscriptions subscriptions = null!;

    protected override void OnCreate()
    {
        var shown = SettingManager.GetSettingData("Display", "FPVGimbalScaleEnable")!;
        subscriptions = new(ControllerFactory.Current);
        subscriptions.Robot(ZylKeys.ZylGimbalAttitude, OnGimbalAttitude);
        subscriptions.Value(shown, OnFPVGimbalScaleEnable);
        Node.Active = shown.GetValue<bool>();
    }

    protected override void OnDestroy() => subscriptions.Dispose();

    void OnGimbalAttitude(object?[] args) => (left.Value, right.Value, top.Value) = ((float)args[0]!, (float)args[0]!, (float)args[1]!);

    void OnFPVGimbalScaleEnable(object? value)
    {
        Debuger.Log($"OnFPVGimbalScaleEnable:{value}");
        Node.Active = (bool)value!;
    }
}
