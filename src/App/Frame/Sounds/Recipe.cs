using Engine;
using Engine.Synthesis;

namespace Wheelhouse.Frame;

/// <summary>How something that sounds is made.</summary>
public abstract record Recipe(string Name, SoundGroup Group)
{
    /// <summary>Makes its samples, as loud as its group wants them.</summary>
    public abstract double[] Make();

    protected double[] Level(double[] samples, double loudness)
    {
        double gain = Decibels.ToFactor(Group.Loudness - loudness);
        foreach (ref double sample in samples.AsSpan()) sample *= gain;
        return samples;
    }
}

/// <summary>A sound that is played once, and the rules of when it may.</summary>
public sealed record Sound(string Name, SoundGroup Group, Note[] Notes, Echo? Echo) : Recipe(Name, Group)
{
    /// <summary>The sound's importance, 1 first: a more important one may interrupt others. Null leaves other groups alone.</summary>
    public int? Order { get; init; }

    /// <summary>How many seconds pass before the sound may come again.</summary>
    public double Again { get; init; }

    /// <summary>The sound that this one always ends.</summary>
    public string? Opposite { get; init; }

    /// <summary>The groups of sounds that this one ends.</summary>
    public string[] Ends { get; init; } = [];

    /// <summary>The sound's volume where a more important one would keep it out; null leaves it out.</summary>
    public float? Behind { get; init; }

    /// <summary>
    /// The sounds that keep this one out. It isn't heard where one of them, or with "any" any other, comes in the same frame.
    /// </summary>
    public string[] Unless { get; init; } = [];

    /// <summary>By how many semitones up or down the pitch differs each time.</summary>
    public float Vary { get; init; }

    /// <summary>By how many decibels at most the sound is quieter each time.</summary>
    public float Soften { get; init; }

    public float Pan { get; init; }

    public override double[] Make()
    {
        var samples = Synthesiser.Once(Notes, Echo);
        return Level(samples, Loudness.OfSound(samples));
    }
}

/// <summary>A sound that goes on as long as something moves.</summary>
public sealed record Hum(string Name, SoundGroup Group, Drone[] Drones) : Recipe(Name, Group)
{
    public override double[] Make()
    {
        var samples = Synthesiser.Loop(Drones, 2000);
        return Level(samples, Loudness.OfLoop(samples));
    }
}

/// <summary>A piece of music.</summary>
/// <param name="Resumes">It goes on where it stopped; otherwise it begins anew.</param>
public sealed record Tune(string Name, SoundGroup Group, Piece Piece, Echo Echo, bool Resumes) : Recipe(Name, Group)
{
    public override double[] Make()
    {
        var samples = Synthesiser.Loop([.. Piece.Notes], Piece.Length, Echo);
        return Level(samples, Loudness.OfLoop(samples));
    }
}
