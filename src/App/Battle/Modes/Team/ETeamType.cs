namespace Wheelhouse.Battle;

/// <summary>The two sides of a Team match, by their team ids.</summary>
public enum ETeamType { ERed, EBlue }
