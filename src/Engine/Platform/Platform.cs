namespace Engine;

/// <summary>What a scene gets from outside. Without a window there is no graphics card, and nothing else changes.</summary>
public sealed record Platform
{
    public required IFonts Fonts { get; init; }
    public Templates Templates { get; init; } = new();
    public IWindow? Window { get; init; }

    /// <summary>Runs the pages of web views. Null on systems where that can't be done, however much is installed.</summary>
    public IBrowser? Browser { get; init; }

    /// <summary>Where the time of day comes from.</summary>
    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>The source of all random numbers.</summary>
    public Random Random { get; init; } = new(1);

    /// <summary>Told of every failure that was caught so that the program could go on.</summary>
    public Action<Exception> Report { get; init; } = error => Console.Error.WriteLine(error);
}
