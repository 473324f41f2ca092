using System.Numerics;

namespace Engine;

/// <summary>
/// Marks the widget in focus while someone uses keyboard or gamepad, and travels from one to the next.
/// It stands on a canvas of its own above all others.
/// </summary>
public sealed class FocusRing : Component
{
    const float TravelSeconds = 0.12f;

    [At("Mark")] readonly Image mark = null!;
    IFocus? shown;
    (Vector2 Low, Vector2 High, float Radius) from, now;
    float travelled, radius;

    /// <summary>The way from the widget's edge to the outside of the ring.</summary>
    public float Margin { get; set; } = 10;

    protected override void OnCreate() => Node.Survive();

    protected override void OnLateUpdate(float seconds)
    {
        var focus = Scene.Focus;
        mark.Node.Active = focus is { Visible: true, Answers: true, Current.HasRing: true };
        if (!mark.Node.Active)
        {
            shown = null;
            return;
        }
        if (focus.Current != shown)
        {
            from = now;
            travelled = shown is null ? 1 : 0;
            shown = focus.Current;
            radius = shown!.Node.GetAll<Image>().FirstOrDefault()?.Radius ?? 0;
        }
        travelled = Math.Min(1, travelled + seconds / TravelSeconds);
        float t = Eases.Out(travelled);
        var to = Around(shown!.Node);
        now = (Vector2.Lerp(from.Low, to.Low, t), Vector2.Lerp(from.High, to.High, t), float.Lerp(from.Radius, to.Radius, t));
        var node = mark.Node;
        node.Size = now.High - now.Low;
        node.LocalPosition = new((now.Low + now.High) / 2, 0);
        mark.Radius = now.Radius;
    }

    /// <summary>The ring around a widget, in this canvas's own space. Its corners follow those of the widget's face.</summary>
    (Vector2 Low, Vector2 High, float Radius) Around(Node widget)
    {
        var (low, high) = widget.ScreenBounds;
        var margin = new Vector2(Margin);
        return (Node.ToLocal(low) - margin, Node.ToLocal(high) + margin, radius + Margin);
    }
}
