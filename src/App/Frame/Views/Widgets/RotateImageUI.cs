using Engine;

namespace Wheelhouse.Frame;

/// <summary>Shows that something goes on: its node spins clockwise.</summary>
public sealed class RotateImageUI : Component
{
    const float DegreesPerSecond = -250;

    protected override void OnUpdate(float seconds) => Node.Turn += DegreesPerSecond * seconds;
}
