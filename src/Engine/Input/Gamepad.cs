namespace Engine;

/// <summary>Buttons of a gamepad; letters are those printed on it.</summary>
public enum PadButton { A, B, X, Y, Back, Guide, Start, LeftStick, RightStick, LeftShoulder, RightShoulder, Up, Down, Left, Right }

/// <summary>Axes of a gamepad: sticks from -1 to 1, right and up positive; triggers from 0 to 1.</summary>
public enum PadAxis { LeftX, LeftY, RightX, RightY, LeftTrigger, RightTrigger }

/// <summary>A gamepad that is plugged in, and how it is held now.</summary>
public sealed class Gamepad(int id, string name)
{
    readonly float[] axes = new float[Enum.GetValues<PadAxis>().Length];

    public int Id => id;
    public string Name => name;
    public int Buttons { get; private set; }

    public float this[PadAxis axis] => axes[(int)axis];
    public bool this[PadButton button] => (Buttons >> (int)button & 1) != 0;

    internal void Set(PadAxis axis, float value) => axes[(int)axis] = value;

    internal void Set(PadButton button, bool down) =>
        Buttons = down ? Buttons | 1 << (int)button : Buttons & ~(1 << (int)button);

    internal void Release()
    {
        Buttons = 0;
        Array.Clear(axes);
    }
}
