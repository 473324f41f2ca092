using System.Numerics;

namespace Engine;

/// <summary>What can happen at a pointer.</summary>
public enum PointerPhase { Down, Move, Up, Cancel }

enum InputKind { Pointer, Scroll, Turn, Key, Type, Compose, PadFound, PadLost, PadAxis, PadButton, Focus }

/// <summary>One thing that a person did, in the order it happened. The value of a key is 1 when it only repeats.</summary>
readonly record struct InputEvent(
    InputKind Kind, int Id = 0, int Code = 0, Vector2 Position = default, float Value = 0, string? Text = null, int Clicks = 1,
    Modifiers With = default);
