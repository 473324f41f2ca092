using Engine;

namespace Wheelhouse.Frame;

/// <summary>Keeps an overlay in front of the views that open after it.</summary>
public sealed class KeepOnTop : Component
{
    /// <summary>The one view that may cover it.</summary>
    public ModuleType? Under { get; set; }

    /// <summary>Whether it stays in front of the other overlays, too.</summary>
    public bool Foremost { get; set; }

    protected override void OnCreate() => this.Bus(CommonEventID.Event_UIView_Open, OnOpen);

    public void Raise()
    {
        Node.ToFront();
        foreach (var other in Node.Parent!.Children.ToArray())
            if (other.Get<KeepOnTop>() is { Foremost: true }) other.ToFront();
    }

    void OnOpen(ModuleType view)
    {
        if (view != Under) Raise();
    }
}
