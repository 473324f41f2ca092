namespace Wheelhouse.Workbench;

/// <summary>What lies deep in the program. A soak that never gets there proves too little, and fails.</summary>
public enum Milestone
{
    LinkLost,
    ChallengeStarted,
    MatchOfTwoStarted,
    MatchOfTwoFinished,
    ProgramRun,
    PhotoViewed,
    VideoPlayed,
    FirmwareInstalled,
    Calibrated,
    SignedOut,
    SignedInWithoutAccount,
    SignedInWithAccount,
    QuitFromMenu,
    StartedAgain,
}
