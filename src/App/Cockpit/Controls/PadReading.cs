using System.Numerics;
using Engine;

namespace Wheelhouse.Cockpit;

/// <summary>What the gamepads at this machine ask for in this frame. One that is unplugged asks for nothing.</summary>
public sealed class PadReading
{
    /// <summary>Worn sticks come to rest this far from the middle.</summary>
    const float DeadZone = 0.15f;

    /// <summary>How far the trigger is pulled to fire, and how much further anything is pushed to show that somebody is there.</summary>
    const float Trigger = 0.3f, Push = 0.1f;

    float leastPush;
    int buttons;

    /// <summary>The left stick, to the right and up, inside the unit circle.</summary>
    public Vector2 Move { get; private set; }

    /// <summary>The right stick as it stands, once it has left the dead zone.</summary>
    public Vector2 Aim { get; private set; }

    public bool Fire { get; private set; }
    public bool IsHeld => Move != default || Aim != default || Fire;

    /// <summary>A button went down or something was pushed further. A stick that lies pressed in a drawer is not taken up.</summary>
    public bool TakenUp { get; private set; }

    public void Read(Items<Gamepad> pads)
    {
        Vector2 move = default, aim = default;
        int before = buttons;
        Fire = false;
        buttons = 0;
        foreach (var pad in pads)
        {
            move += Stick(pad[PadAxis.LeftX], pad[PadAxis.LeftY]);
            aim += Stick(pad[PadAxis.RightX], pad[PadAxis.RightY]);
            Fire |= pad[PadAxis.RightTrigger] > Trigger;
            buttons |= pad.Buttons;
        }
        move = LeftJoystick.Limit(move);
        aim = LeftJoystick.Limit(aim);
        Move = move;
        Aim = aim == default ? default : Vector2.Normalize(aim) * float.Lerp(DeadZone, 1, aim.Length());

        float push = move.Length() + aim.Length() + (Fire ? 1 : 0);
        TakenUp = push > leastPush + Push || (buttons & ~before) != 0;
        leastPush = TakenUp ? push : Math.Min(leastPush, push);
    }

    static Vector2 Stick(float x, float y)
    {
        float length = new Vector2(x, y).Length();
        return length <= DeadZone ? default : new Vector2(x, y) / length * ((length - DeadZone) / (1 - DeadZone));
    }
}
