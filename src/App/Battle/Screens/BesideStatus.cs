using Engine;

namespace Wheelhouse.Battle;

/// <summary>Keeps its node left of the robot's status, whose width changes. Both have their pivots on their right edges.</summary>
public sealed class BesideStatus : Component
{
    const float Gap = 24;

    Node status = null!;

    protected override void OnCreate() => status = Node.GetInParents<ViewBattle>()!.Status.Node;

    protected override void OnLateUpdate(float seconds) => Node.Pos = Node.Pos with { X = status.Pos.X - status.Width - Gap };
}
