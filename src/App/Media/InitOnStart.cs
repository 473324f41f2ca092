using Engine;

namespace Wheelhouse.Media;

/// <summary>Has the grid on its node fill itself before its first frame.</summary>
public sealed class InitOnStart : Component
{
    [At(".")] readonly MediaGrid grid = null!;

    protected override void OnStart() => grid.Show();
}
