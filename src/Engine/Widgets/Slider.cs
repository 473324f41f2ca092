using System.Numerics;

namespace Engine;

public enum SliderDirection { LeftToRight, RightToLeft, BottomToTop, TopToBottom }

/// <summary>Sets a number between two others. The knob and the fill are nodes below, stretched or placed by their anchors.</summary>
public class Slider : Widget, IPress, IDrag
{
    /// <summary>The parts of the slider's way. Coming into another one is heard.</summary>
    const int SoundingParts = 6;

    float min, max = 1, value;

    /// <summary>The pointer that moves it.</summary>
    PointerEvent? holder;

    public event Action<float>? Changed;

    /// <summary>A pointer went down on it, and is about to move it.</summary>
    public event Action? Pressed;

    /// <summary>The pointer let go, wherever it was; or a key has moved it by a step.</summary>
    public event Action? Released;

    /// <summary>New limits move a value that lies beyond them, which raises the change event.</summary>
    public float Min { get => min; set => SetRange(value, max); }
    public float Max { get => max; set => SetRange(min, value); }

    /// <summary>Whether the value is always a whole number; halves go to the even one.</summary>
    public bool Whole
    {
        get;
        set
        {
            field = value;
            SetRange(min, max);
        }
    }

    public SliderDirection Direction { get; set; }

    /// <summary>Whether the fill begins at 0, where that lies within the range.</summary>
    public bool FromZero { get; set; }

    /// <summary>Paths of the nodes that show the value.</summary>
    public string Fill { get; set; } = "Fill";
    public string Knob { get; set; } = "Knob";

    /// <summary>Kept within the range; setting another value raises the change event, as dragging does.</summary>
    public float Value { get => value; set => Set(value, tell: true); }

    public void SetSilently(float value) => Set(value, tell: false);

    int SoundingPart => max > min ? Math.Min((int)((value - min) / (max - min) * SoundingParts), SoundingParts - 1) : 0;
    bool Upright => Direction is SliderDirection.BottomToTop or SliderDirection.TopToBottom;
    int Across => Upright ? 0 : 1;
    bool Reversed => Direction is SliderDirection.RightToLeft or SliderDirection.TopToBottom;

    /// <summary>A finger in a list may only want to scroll, so it takes hold when it is lifted, or moves along the slider.</summary>
    public void PointerDown(PointerEvent e)
    {
        if (ListAcross(e) is null) Hold(e);
    }

    public void PointerUp(PointerEvent e)
    {
        if (!e.Dragging && ListAcross(e) is not null) Hold(e);
        if (holder != e) return;
        holder = null;
        ShowState("pressed", false);
        Released?.Invoke();
    }

    public void DragBegin(PointerEvent e)
    {
        var way = Vector2.Abs(e.Delta);
        if (way[Across] > way[1 - Across] && ListAcross(e) is { } list)
        {
            e.Dragged = list;
            list.DragBegin(e);
        }
        else
        {
            Hold(e);
        }
    }

    public void Drag(PointerEvent e)
    {
        if (holder == e) Follow(e);
    }

    public void DragEnd(PointerEvent e) { }

    public override bool Take(Command command)
    {
        int step = command switch
        {
            Command.Left when !Upright => -1,
            Command.Right when !Upright => 1,
            Command.Down when Upright => -1,
            Command.Up when Upright => 1,
            _ => 0,
        };
        if (step == 0) return false;
        Move(value + (Reversed ? -step : step) * (Whole ? 1 : (max - min) / 10));
        Released?.Invoke();
        return true;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Show();
    }

    /// <summary>The nearest list that a finger scrolls by moving across the slider.</summary>
    ScrollRect? ListAcross(PointerEvent e)
    {
        if (e.Id == InputState.Mouse) return null;
        var list = Node.GetInParents<ScrollRect>();
        while (list is not null && list.Furthest[Across] == 0) list = list.Node.Parent?.GetInParents<ScrollRect>();
        return list;
    }

    void Hold(PointerEvent e)
    {
        if (!Usable || holder is not null) return;
        holder = e;
        ShowState("pressed", true);
        Pressed?.Invoke();
        Follow(e);
    }

    void Follow(PointerEvent e)
    {
        if (!Usable) return;
        // The knob stays inside the rail, so its middle travels a little less than the whole width.
        int axis = 1 - Across;
        float knob = Node.Find(Knob)?.Size[axis] ?? 0, room = Node.Size[axis] - knob;
        float part = room > 0 ? ((Node.ToLocal(e.Position) - Node.Corner)[axis] - knob / 2) / room : 0;
        Move(float.Lerp(min, max, Math.Clamp(Reversed ? 1 - part : part, 0, 1)));
    }

    /// <summary>Sets the value as the user wants it.</summary>
    void Move(float wanted)
    {
        int before = SoundingPart;
        Value = wanted;
        if (SoundingPart != before) Scene.PlayStep((SoundingPart + 0.5f) / SoundingParts);
    }

    void SetRange(float min, float max)
    {
        this.min = min;
        this.max = max;
        Set(value, tell: Created);   // not while a template is still setting it up
        if (Node is not null) Show();
    }

    void Set(float wanted, bool tell)
    {
        if (Whole) wanted = MathF.Round(wanted, MidpointRounding.ToEven);
        wanted = Math.Max(min, Math.Min(max, wanted));
        if (wanted == value || float.IsNaN(wanted)) return;
        value = wanted;
        if (Node is null) return;
        Show();
        if (tell) Changed?.Invoke(value);
    }

    float PartOf(float number)
    {
        float part = max > min ? (number - min) / (max - min) : 0;
        return Reversed ? 1 - part : part;
    }

    void Show()
    {
        float part = PartOf(value);
        var along = Upright ? Vector2.UnitY : Vector2.UnitX;
        var across = Vector2.One - along;
        if (Node.Find(Knob) is { } knob)
        {
            float inset = Vector2.Dot(knob.Size, along) / 2;
            knob.AnchorMin = across * knob.AnchorMin + along * part;
            knob.AnchorMax = across * knob.AnchorMax + along * part;
            knob.Pos = across * knob.Pos + along * inset * (1 - 2 * part);
        }
        if (Node.Find(Fill) is { } fill)
        {
            float origin = PartOf(FromZero ? Math.Max(min, Math.Min(max, 0)) : min);
            fill.AnchorMin = across * fill.AnchorMin + along * Math.Min(origin, part);
            fill.AnchorMax = across * fill.AnchorMax + along * Math.Max(origin, part);
        }
    }
}
