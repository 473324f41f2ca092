using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>
/// Fits a piece of a page to what the robot is driven with. <c>ByDevice.shows="Keys, Gamepad"</c> hides its node for the other devices;
/// and the node's states "touch", "gamepad", "keys" and "robotpad" hold while that device is in use.
/// </summary>
public sealed class ByDevice : Component
{
    /// <summary>One bit for each <see cref="ControllerType"/>, in its order.</summary>
    [Flags]
    public enum Devices { Touch = 1, Gamepad = 2, Keys = 4, RobotPad = 8 }

    static readonly string[] states = ["touch", "gamepad", "keys", "robotpad"];

    /// <summary>The devices with which the node shows; null leaves that to others.</summary>
    public Devices? Shows { get; set; }

    protected override void OnCreate()
    {
        this.Watch(UserSettings.Controller, Follow);
        Follow(UserSettings.Controller.Value);
    }

    void Follow(ControllerType device)
    {
        for (int i = 0; i < states.Length; i++) Node.Get<States>()?.Set(states[i], i == (int)device);
        if (Shows is { } shows) Node.Active = shows.HasFlag((Devices)(1 << (int)device));
    }
}
