namespace Wheelhouse.Battle;

/// <summary>How the host's <see cref="BattleParamEntity"/> reaches the room.</summary>
public enum BattleParamEventID
{
    /// <summary>[string]: on the host, sends these parameters to everybody</summary>
    UI2SyncBattleParamData,

    /// <summary>[string]: the host's parameters have arrived</summary>
    SyncBattleParamData,
}
