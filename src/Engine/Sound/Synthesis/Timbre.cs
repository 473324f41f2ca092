namespace Engine.Synthesis;

/// <summary>The colour of a note: one or two sources that sound together.</summary>
public sealed record Timbre(string Name, Source[] Sources);

/// <summary>A tone or a noise within a timbre. Times are per cent of the note's length and may add up to more than 100.</summary>
public sealed record Source(bool IsNoise)
{
    /// <summary>Times the pitch of the note.</summary>
    public double Factor { get; init; } = 1;

    /// <summary>Tone: pitch of the second sine that bends it, times its own. Noise: how narrow its band is.</summary>
    public double Ratio { get; init; } = 1;

    /// <summary>How far a tone of 440 Hz is bent; 0 is a pure sine.</summary>
    public double Bend { get; init; }

    public double Rise { get; init; }
    public double Hold { get; init; }
    public double Fall { get; init; }

    /// <summary>How long a sliding pitch takes to arrive.</summary>
    public double Slide { get; init; } = 100;

    /// <summary>The level in decibels.</summary>
    public double Level { get; init; }
}
