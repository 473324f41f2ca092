namespace Wheelhouse.Bridge;

/// <summary>Where the marker boards stand: as usual, or for a game.</summary>
public enum MarkerLayout { Usual, Shooting, Race, Arena, BattleRace }
