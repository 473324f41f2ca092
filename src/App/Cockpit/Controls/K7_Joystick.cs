using System.Numerics;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>Tells the robot in each frame how both sticks stand. It hides while the controls are locked.</summary>
public sealed class K7_Joystick : SceneSingleton<K7_Joystick>
{
    /// <summary>Left stick to the right and forward, right stick to the right and up, as they stood in the last frame.</summary>
    public Vector4 JoystickValue { get; private set; }

    /// <summary>How much of each of the four reaches the robot.</summary>
    public Vector4 JoystickSize { get; set; } = Vector4.One;
}
