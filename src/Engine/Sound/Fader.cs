namespace Engine;

/// <summary>One volume for several voices.</summary>
public sealed class Fader
{
    volatile float volume = 1;

    public float Volume { get => volume; set => volume = value; }
}
