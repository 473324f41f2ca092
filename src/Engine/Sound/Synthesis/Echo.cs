namespace Engine.Synthesis;

/// <summary>A soft echo: its time in ms, how much of it comes back once more, its level in decibels.</summary>
public sealed record Echo(double Time, double Back, double Level);
