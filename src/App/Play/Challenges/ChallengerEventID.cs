namespace Wheelhouse.Play;

/// <summary>What cards, judges and their host tell each other and the cockpit that they are played in.</summary>
public enum ChallengerEventID
{
    /// <summary>The cards have opened. The mode lasts until they are closed, or until the game that they start is stopped.</summary>
    StartChallengerMode,
    EndChallengerMode,

    /// <summary>[string]: the template of the game</summary>
    StartGame,

    /// <summary>[string]: the template of the game that the user wants to leave</summary>
    EndGame,

    /// <summary>A judge asks for the countdown.</summary>
    PlayReadyAnima,

    /// <summary>The countdown before a game is over.</summary>
    ReadyAnimaEnd,
}
