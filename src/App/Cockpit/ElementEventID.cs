namespace Wheelhouse.Cockpit;

/// <summary>What the cockpit's controls tell each other and the pages around them.</summary>
public enum ElementEventID
{
    /// <summary>[Vector4]: left and right stick before any scaling, each frame</summary>
    Event_JoystickValue,

    /// <summary>[bool down, Vector2 place on the screen]</summary>
    Event_RightJoystickTouch,

    /// <summary>[bool down, Vector2 place on the screen]</summary>
    Event_LeftJoystickTouch,

    /// <summary>[bool]: whether the barrel points too high to fire beads</summary>
    Event_SafeModeLock,
}
