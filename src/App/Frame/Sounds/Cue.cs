namespace Wheelhouse.Frame;

/// <summary>A sound that was asked for, and how.</summary>
/// <param name="Others">It comes from another robot.</param>
readonly record struct Cue(Sound Sound, float Volume, float Pan, float Semitones, bool Others);
