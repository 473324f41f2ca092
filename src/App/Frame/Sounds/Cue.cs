namespace Wheelhouse.Frame;

/// <summary>A sound that was asked for, and how.</summary>
readonly record struct Cue(Sound Sound, float Volume, float Pan, float Semitones);
