namespace Wheelhouse.Play;

/// <summary>What the shooting demo tells itself.</summary>
public enum ChallengerEvent
{
    /// <summary>[int]: the id of the marker whose card is hit</summary>
    ChallengerEventID_Target,
}
