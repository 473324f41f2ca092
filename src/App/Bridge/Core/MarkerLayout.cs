namespace Wheelhouse.Bridge;

/// <summary>Where the marker boards stand: as usual, or for a game. The lab has the usual ones, with the robot on its start.</summary>
public enum MarkerLayout { Usual, Shooting, Race, Arena, BattleRace, Lab }
