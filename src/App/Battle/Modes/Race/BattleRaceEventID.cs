namespace Wheelhouse.Battle;

/// <summary>What the race's logic and its screens tell each other.</summary>
public enum BattleRaceEventID
{
    /// <summary>[int checkpoints, int laps, int speed], from the host's page</summary>
    EventID_SetRoomInfo,

    /// <summary>[bool thisMachineHosts, int checkpoints, int laps, int speed]</summary>
    EventID_UpdateRoomUI,

    /// <summary>[ZylVisionRect marker (its Info is the checkpoint's number), int lap, int laps, int checkpoints]: taken</summary>
    EventID_GetChekcPointUI,

    /// <summary>[List&lt;ZylVisionRect&gt;]: checkpoints seen out of turn</summary>
    EventID_GetWrongChekcPointUI,

    /// <summary>[int lap, int laps]: another lap begins</summary>
    EventID_ShowLapNumUI,

    /// <summary>[int secondsLeft], from 10 to 0 after the first has finished</summary>
    EventID_FinalCountDown,

    /// <summary>[int rank] of this machine's player; -2 when it didn't finish</summary>
    EventID_ShowFinalRankUI,

    /// <summary>[int checkpoints]</summary>
    EventID_InitCheckPointUI,

    /// <summary>[int laps]</summary>
    EventID_InitLapNumUI,

    /// <summary>[string]: "name,checkpoints,colour,id/" for each player, in race order</summary>
    EventID_InitRealTimeRankUI,

    /// <inheritdoc cref="EventID_InitRealTimeRankUI"/>
    EventID_UpdateRealTimeRankUI,

    /// <summary>The room page has started, and the host tells its settings again.</summary>
    EventID_SomeOneEnterRoom,
}
