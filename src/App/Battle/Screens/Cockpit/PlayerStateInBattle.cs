namespace Wheelhouse.Battle;

/// <summary>Whether the own robot takes part in the match, lies still, or limps.</summary>
public enum PlayerStateInBattle { ENormal, EDead, BadInjured }
