using Engine;

namespace Wheelhouse.Accounts;

/// <summary>Lies over a page and is sent away by a press beside what it offers, by Escape or by the gamepad's B.</summary>
public sealed class Sheet : Component, IClick, ICancel
{
    public event Action? Dismissed;

    public void Click(PointerEvent e) => Cancel();
    public void Cancel() => Dismissed?.Invoke();
}
