namespace Wheelhouse.Maintenance;

/// <summary>What the first-run wizard and its page tell each other.</summary>
public enum GuidanceEventID
{
    /// <summary>[int]: the <see cref="GuidancePage"/> to show</summary>
    EventID_GuidanceStartStep,
    EventID_GuidanceFailure,

    /// <summary>[<see cref="SystemGuidance.state"/>]: the step whose work the user wants to begin</summary>
    EventID_UI2GuidanceActive,

    /// <summary>[<see cref="SystemGuidance.state"/>]: the state to change to</summary>
    EventID_UI2GuidanceState,
}

/// <summary>The numbers of the wizard's pages.</summary>
public static class GuidancePage
{
    public const int Connect = 0, Motors = 2, Armor = 3, Finish = 5, Failure = 6;
}
