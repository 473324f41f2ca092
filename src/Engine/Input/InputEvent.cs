using System.Numerics;

namespace Engine;

/// <summary>What can happen at a pointer.</summary>
public enum PointerPhase { Down, Move, Up, Cancel }

enum InputKind
{
    Pointer, Scroll, Turn, KeyDown, KeyUp, Type, Compose, PadFound, PadLost, PadAxis, PadDown, PadUp, FocusGained, FocusLost,
}

/// <summary>One thing that a person did, in the order it happened.</summary>
readonly record struct InputEvent(InputKind Kind)
{
    /// <summary>Which pointer or gamepad it is.</summary>
    public int Id { get; init; }

    public PointerPhase Phase { get; init; }
    public int Clicks { get; init; }

    /// <summary>The pointer's place, or how far mouse or wheel turned.</summary>
    public Vector2 Position { get; init; }

    /// <summary>The pointer's pressure, or how far the axis is pushed.</summary>
    public float Value { get; init; }

    public Key Key { get; init; }
    public Modifiers With { get; init; }

    /// <summary>Whether the key was down already: it is held, and the system types on.</summary>
    public bool Repeats { get; init; }

    public PadButton Button { get; init; }
    public PadAxis Axis { get; init; }

    /// <summary>What was typed or composed, or the gamepad's name.</summary>
    public string? Text { get; init; }
}
