using Engine;

namespace Wheelhouse.Frame;

/// <summary>Passes each new state of the toggle beside it to an action.</summary>
public sealed class OnToggleChangeBase : Component
{
    public Action<bool>? SelecgtAction { get; set; }

    protected override void OnCreate()
    {
        if (Node.Get<Toggle>() is { } toggle) toggle.Changed += on => SelecgtAction?.Invoke(on);
        else Debuger.LogError("OnToggleChangeColor _toggle null");
    }
}
