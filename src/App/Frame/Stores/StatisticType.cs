namespace Wheelhouse.Frame;

/// <summary>What the application remembers to have happened: how often, or once.</summary>
public enum StatisticType
{
    /// <summary>How far the first-run wizard got: 0 not begun, 1 started, 3 motors, 4 armour, 5 finished.</summary>
    GuidanceStep,
    EnterSinglePlayer,
    SinglePlayerNotConnected,
    SinglePlayerConnected,
    SingleMoveAndControl,
    SingleShootInfrared,
    SingleShootWaterGun,
    SingleTracking,
    SingleCustomSkill,
    SingleChallengeShootGuide,
    SingleChallengeRaceGuide,
    BattleRaceGuide,
    BattleArenaGuide,
    GamePadConnect,
    EnterBattle,
    EnterLab,
    EnterMenu,
    PrivacyRequest,

    /// <summary>Whether the lab has to show its tips again: 1 from the moment the user wants that until the lab has seen it.</summary>
    ResetNoviceGuide,
    ResetNoviceProgram,
}
