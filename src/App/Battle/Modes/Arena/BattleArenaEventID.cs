namespace Wheelhouse.Battle;

/// <summary>What the Arena's logic and its screens tell each other.</summary>
public enum BattleArenaEventID
{
    /// <summary>
    /// [int minutes 1 to 10, int armor 1 to 20 (hundreds of health), int gun (0 beads, 1 infrared), int speed 0 to 2], from the host's page
    /// </summary>
    EventID_SetRoomInfo,

    /// <summary>[bool thisMachineHosts, int minutes, int armor, int gun, int speed]</summary>
    EventID_UpdateRoomUI,

    /// <summary>The room page has started, and the host tells its settings again.</summary>
    EventID_SomeOneEnterRoom,
    EventID_InitTimeUI,
    EventID_InitArmorUI,

    /// <summary>This machine's robot went down.</summary>
    EventID_RobotDead,

    /// <summary>[int elapsedSeconds, int seconds] until it may limp to a reviver</summary>
    EventID_BadInjuredCD,

    /// <summary>[ZylVisionRect reviver]</summary>
    EventID_RobotRevive,

    /// <summary>On the host: a score has changed.</summary>
    EventID_UpdateRank,

    /// <summary>[int count, string list], best first: <see cref="TaggedFieldText.Read"/> gives <see cref="ArenaRank"/>s</summary>
    EventID_UpdateRankUI,

    /// <summary>[string]: "sfx_battle_death", "sfx_battle_hit_sucess", "sfx_battle_kill_sucess" or "sfx_battle_revive"</summary>
    EventID_PlaySound,

    /// <summary>This machine's player knocked another out.</summary>
    EventID_KillUI,

    /// <summary>[int rank]: the match is over</summary>
    EventID_ShowFinalRankUI,
}
