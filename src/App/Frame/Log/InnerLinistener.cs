using Engine;

namespace Wheelhouse.Frame;

/// <summary>Hears four quick taps on the lower edge of the screen, right of its middle.</summary>
public sealed class InnerLinistener : Component
{
    readonly TapGesture gesture = new(0);

    public event Action? Tapped;

    protected override void OnUpdate(float seconds)
    {
        if (gesture.Update(Scene)) Tapped?.Invoke();
    }
}
