namespace Wheelhouse.Maintenance;

/// <summary>What the tips and their view are told.</summary>
public enum TutorialEventID
{
    /// <summary>[<see cref="Frame.StatisticType"/>]: the tip to show</summary>
    TutorialViewOpen,

    /// <summary>A tip was closed.</summary>
    CloseButtonClick,
}
