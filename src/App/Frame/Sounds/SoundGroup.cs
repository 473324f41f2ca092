namespace Wheelhouse.Frame;

/// <summary>Sounds that are equally loud and share a place in the mix.</summary>
/// <param name="Loudness">In LUFS.</param>
/// <param name="Together">How many of them sound at once; one more ends the oldest.</param>
/// <param name="Again">How many seconds pass before the same sound may come again.</param>
/// <param name="Music">The level in decibels to which the music steps back meanwhile.</param>
/// <param name="Loops">The level to which the motors do.</param>
public sealed record SoundGroup(string Name, double Loudness, int Together, double Again, float Music, float Loops);
