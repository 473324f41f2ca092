using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine.Desktop;

enum SdlEventType : uint
{
    Window = 0x200,
    KeyDown = 0x300, KeyUp, TextEditing, TextInput, KeymapChanged, TextEditingLong,
    MouseMotion = 0x400, MouseDown, MouseUp, MouseWheel,
    PadAxis = 0x650, PadButtonDown, PadButtonUp, PadAdded, PadRemoved,
    FingerDown = 0x700, FingerUp, FingerMotion,
}

enum SdlWindowChange : byte { Exposed = 3, Leave = 11, FocusGained = 12, FocusLost = 13 }

/// <summary>An event as SDL2 lays it out in memory: a type, a time, then what belongs to the type.</summary>
[StructLayout(LayoutKind.Explicit, Size = 56)]
struct SdlEvent
{
    [FieldOffset(0)] public SdlEventType Type;
    [FieldOffset(8)] public WindowPart Window;
    [FieldOffset(8)] public KeyPart Key;
    [FieldOffset(8)] public TextPart Text;
    [FieldOffset(8)] public LongTextPart LongText;
    [FieldOffset(8)] public MotionPart Motion;
    [FieldOffset(8)] public ButtonPart Button;
    [FieldOffset(8)] public WheelPart Wheel;
    [FieldOffset(8)] public PadPart Pad;
    [FieldOffset(8)] public FingerPart Finger;

    public readonly record struct WindowPart(uint Window, SdlWindowChange Change);
    public readonly record struct KeyPart(uint Window, byte State, byte Repeated, int Scancode, int Keycode);
    public readonly record struct TextPart(uint Window, Utf8 Text);
    public readonly record struct LongTextPart(uint Window, nint Text);
    public readonly record struct MotionPart(uint Window, uint Mouse, uint Buttons, int X, int Y, int MovedX, int MovedY);
    public readonly record struct ButtonPart(uint Window, uint Mouse, byte Button, byte State, byte Clicks, int X, int Y);
    public readonly record struct WheelPart(uint Window, uint Mouse, int X, int Y, int Direction, float ExactX, float ExactY);

    /// <summary>Device is a number for as long as the pad is plugged in; for a new pad it is a place in SDL's list.</summary>
    public readonly record struct PadPart(int Device, byte Control, byte State, short Unused, short Value);
    public readonly record struct FingerPart(long Screen, long Finger, float X, float Y, float MovedX, float MovedY, float Pressure);

    [InlineArray(32)]
    public struct Utf8 { byte first; }
}
