using Engine;
using Wheelhouse.Bridge;
using static Wheelhouse.Frame.BaseEventMachine;

namespace Wheelhouse.Control;

/// <summary>Lets a component listen to the robot that is driven now, until the component is destroyed.</summary>
public static class RobotListening
{
    /// <summary>Hears a key, mostly with its last value at once: <c>this.Robot(ZylGimbalAttitude, (float pitch) => …)</c>.</summary>
    public static void Robot(this Component owner, ZylKeys key, Delegate handler) =>
        owner.Own(new Subscriptions(ControllerFactory.Current, owner)).Robot(key, handler);

    public static void Robot(this Component owner, ZylKeys key, OnEvent handler) => owner.Robot(key, (Delegate)handler);
}
