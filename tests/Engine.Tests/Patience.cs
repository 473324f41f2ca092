namespace Engine.Tests;

/// <summary>How long a test waits in real time for what happens outside it, before it fails. A busy machine needs most of it.</summary>
public static class Patience
{
    public const int Milliseconds = 60_000;
}
