using System.Numerics;
using Engine;

namespace Wheelhouse.Cockpit;

/// <summary>What keys and mouse ask for in this frame. Behind another window, and while a text is typed, they ask for nothing.</summary>
public sealed class KeyReading
{
    /// <summary>
    /// Pixels that the mouse moves for one unit. At the usual sensitivity a pixel then turns the view by 0.08 degrees: about a pixel of
    /// the picture.
    /// </summary>
    const float PixelsPerUnit = 30;

    /// <summary>The keys at the places of W, A, S and D, to the right and forward: half way, and all the way with Shift.</summary>
    public Vector2 Move { get; private set; }

    public bool IsShift { get; private set; }

    /// <summary>Whether any of the four keys that drive is held, also when two cancel each other.</summary>
    public bool Moves { get; private set; }

    /// <summary>The arrow keys, to the right and up.</summary>
    public Vector2 Arrows { get; private set; }

    /// <summary>The movement of the mouse, to the right and up.</summary>
    public Vector2 Mouse { get; private set; }

    public bool PointerHidden { get; private set; }

    /// <summary>The left button, however short the click. One that was pressed while the pointer showed was meant for the page.</summary>
    public bool Fire { get; private set; }

    internal void Read(Scene scene, bool pointerHidden, bool ignored)
    {
        var input = scene.Input;
        bool listens = !ignored && input.Focused && scene.Focus.Current is not ITyping;
        PointerHidden = pointerHidden;
        IsShift = Held(Key.LeftShift);
        Move = Way(Key.A, Key.D, Key.S, Key.W) * (IsShift ? 1 : 0.5f);
        Moves = Held(Key.A) || Held(Key.D) || Held(Key.S) || Held(Key.W);
        Arrows = Way(Key.Left, Key.Right, Key.Down, Key.Up);
        Mouse = listens ? input.MouseMovement / PixelsPerUnit : default;
        Fire = listens && pointerHidden && input.Touches.Count == 0 && (input.WentDown(Key.MouseLeft) || Fire && Held(Key.MouseLeft));

        bool Held(Key key) => listens && input.IsHeld(input.KeyAt(key));
        int Count(Key key) => Held(key) ? 1 : 0;
        Vector2 Way(Key left, Key right, Key down, Key up) => new(Count(right) - Count(left), Count(up) - Count(down));
    }
}
