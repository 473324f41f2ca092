namespace Wheelhouse.Connection;

/// <summary>What <see cref="SystemGamePadStatus"/> and its popup tell each other.</summary>
public enum GamePadEventID
{
    /// <summary>[<see cref="GamePadStatusType"/>]: what the popup that has just opened shows</summary>
    Event_UIOpenStatusType = 1,

    /// <summary>The popup has closed.</summary>
    Event_CloseAnimFinish = 10,
}
