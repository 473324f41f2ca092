using Engine;

namespace Wheelhouse.Cockpit;

/// <summary>A tip that stays hidden until somebody shows it.</summary>
public sealed class WinTipShow : Component
{
    protected override void OnCreate() => Node.Active = false;
}
