using Engine;

namespace Wheelhouse.Frame;

/// <summary>A panel that waits hidden over its page. Shown, it gives the focus to its first button; "Hide" puts it away again.</summary>
public sealed class Overlay : Component
{
    public event Action? Hidden;

    public void Hide()
    {
        Node.Active = false;
        Hidden?.Invoke();
    }

    protected override void OnEnable()
    {
        if (Node.GetAll<Button>().FirstOrDefault(static button => button.First) is { } first) Scene.Focus.Offer(first);
    }
}
