namespace Wheelhouse.Play;

/// <summary>What the challenges tell the cockpit that they are played in.</summary>
public enum ChallengerEventID
{
    StartChallengerMode,
    EndChallengerMode,

    /// <summary>The countdown before a game is over.</summary>
    ReadyAnimaEnd = 5,
}
