using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Frame.BaseEventMachine;

namespace Wheelhouse.Control;

/// <summary>Lets a component listen to the robot that is driven now, until the component is destroyed.</summary>
public static class RobotListening
{
    /// <summary>Hears a key, mostly with its last value at once: <c>this.Robot(ZylGimbalAttitude, (float pitch) => …)</c>.</summary>
    public static void Robot(this Component owner, ZylKeys key, Delegate handler) =>
        owner.Own(new Subscriptions(ControllerFactory.Current, owner)).Robot(key, handler);

    public static void Robot(this Component owner, ZylKeys key, OnEvent handler) => owner.Robot(key, (Delegate)handler);

    /// <summary>
    /// Hears whether the robot that is driven now is linked, at each change and whenever a cockpit opens. A simulated one always is,
    /// whatever becomes of the real robot meanwhile.
    /// </summary>
    public static void RobotLink(this Component owner, Action<bool> handler)
    {
        if (ControllerFactory.IsSimulated) handler(true);
        else owner.Bus(CommonEventID.Event_RobotIsConnect, handler);
    }
}
