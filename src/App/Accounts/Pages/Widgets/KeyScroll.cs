using System.Numerics;
using Engine;

namespace Wheelhouse.Accounts;

/// <summary>Lets up and down scroll a long text, on a page whose buttons stand side by side.</summary>
public sealed class KeyScroll : Component
{
    /// <summary>Units a second, and the part of a stick's way that doesn't count.</summary>
    const float Speed = 700, Slack = 0.3f;

    [At(".")] readonly ScrollRect scroll = null!;

    protected override void OnUpdate(float seconds)
    {
        var input = Scene.Input;
        float down = (IsDown(Key.Down) - IsDown(Key.Up)) * Speed * seconds;
        foreach (var pad in input.Gamepads)
        {
            float stick = MathF.Abs(pad[PadAxis.LeftY]) > Slack ? -pad[PadAxis.LeftY] : 0;
            down += (pad[PadButton.Down] ? 1 : pad[PadButton.Up] ? -1 : stick) * Speed * seconds;
        }
        if (input.WentDown(Key.PageDown)) down += Node.Height * 0.8f;
        if (input.WentDown(Key.PageUp)) down -= Node.Height * 0.8f;
        if (down != 0) scroll.Offset += new Vector2(0, down);

        int IsDown(Key key) => input.IsHeld(key) || input.WentDown(key) ? 1 : 0;
    }
}
