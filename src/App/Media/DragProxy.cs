using Engine;

namespace Wheelhouse.Media;

/// <summary>Hands press, drag and release on its surface to somebody else, also a drag that begins on a button inside.</summary>
public sealed class DragProxy : Component, IPress, IDrag
{
    bool isDown;

    public Action<PointerEvent>? OnPointerDownAction { get; set; }
    public Action<PointerEvent>? OnDragAction { get; set; }
    public Action<PointerEvent>? OnPointerUpAction { get; set; }

    public void PointerDown(PointerEvent e)
    {
        if (isDown || OnPointerDownAction is null) return;
        isDown = true;
        OnPointerDownAction(e);
    }

    public void DragBegin(PointerEvent e) => PointerDown(e);

    public void Drag(PointerEvent e)
    {
        if (isDown) OnDragAction?.Invoke(e);
    }

    public void DragEnd(PointerEvent e) => PointerUp(e);

    public void PointerUp(PointerEvent e)
    {
        if (!isDown) return;
        isDown = false;
        OnPointerUpAction?.Invoke(e);
    }

    protected override void OnDisable() => isDown = false;
}
