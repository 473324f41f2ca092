namespace Wheelhouse.Battle;

/// <summary>What the team battle's logic and its screens tell each other. Team 0 is red, team 1 blue.</summary>
public enum BattleTeamEventID
{
    /// <summary>[int player, int marker], on the host: a stronghold was seen</summary>
    EventID_CatchStrongholdMarker,

    /// <summary>[int player, int marker, int state]: 1 when that player may hold it</summary>
    EventID_StrongholdMarkerState,

    /// <summary>[int player, int team, int marker, float seconds], on the host</summary>
    EventID_HoldStronghold,

    /// <summary>
    /// [int player, int team, string name, int marker, float progress (-100 red to 100 blue), int result (1 moved, 0 full, -1 unknown)]
    /// </summary>
    EventID_HoldStrongholdResult,

    /// <summary>[ZylVisionRect reviver]</summary>
    EventID_RobotRevive,

    /// <summary>[int a, int b, int c, int d]: 1 for each stronghold that is played for</summary>
    EventID_InitStrongholdStatus,

    /// <summary>This machine's robot went down.</summary>
    EventID_RobotDead,

    /// <summary>[string netId]</summary>
    EventID_PlayerExitRoom,

    /// <summary>[int marker, float secondsSinceLastReport]</summary>
    EventID_UI2HoldStronghold,

    /// <summary>[int gun]: 0 beads, 1 infrared</summary>
    EventID_UI2ChangeGunTyp,

    /// <summary>[int minutes]</summary>
    EventID_UI2ChangeGameTime,

    /// <summary>[int hundreds]</summary>
    EventID_UI2ChangeMaxHp,

    /// <summary>[int]: 0 or 1</summary>
    EventID_UI2ChangeReviveEnable,

    /// <summary>[int mask]: A 1, B 2, C 4, D 8</summary>
    EventID_UI2ChangeStronghold,
    EventID_UI2RoomChangeIndex,

    /// <summary>[int team, int slot]</summary>
    EventID_UI2RoomRequestChangeIndex,

    /// <summary>[string netId, int team, int slot], on the host: granted</summary>
    EventID_RoomRequestChangeIndexResult,

    /// <summary>[string netId, int team, int slot], on the host: asked for</summary>
    EventID_RequestHostJudgeChangeIndex,

    /// <summary>[the seat]</summary>
    EventID_UpdateLobbyPlayerInfo,

    /// <summary>[bool isOwnSeat, int gun, int minutes, int healthInHundreds, int revival, int strongholds]</summary>
    EventID_UpdateLobbyJudgeInfo,
    EventID_UpdateTips,

    /// <summary>[int marker, ZylVisionRect]: this machine's robot sees a stronghold</summary>
    EventID_GetStrongholdMaker,
    EventID_InvincibleCD,

    /// <summary>[int elapsedSeconds, int seconds] until the robot may limp to a reviver</summary>
    EventID_BadInjuredCD,
}
