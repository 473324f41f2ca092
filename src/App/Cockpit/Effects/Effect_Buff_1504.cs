using System.Numerics;
using Engine;

namespace Wheelhouse.Cockpit;

/// <summary>Lets the rays of the speed-up flicker: it mirrors them round both axes, at two sizes each.</summary>
public sealed class Effect_Buff_1504 : Component
{
    const double StepSeconds = 0.04;

    static readonly Vector2[] scales =
        [new(1, 1), new(1.5f, 1.5f), new(-1, 1), new(-1.5f, 1.5f), new(-1, -1), new(-1.5f, -1.5f), new(1, -1), new(1.5f, -1.5f)];

    double born;

    protected override void OnCreate() => born = Scene.Time;

    protected override void OnUpdate(float seconds) =>
        Node.Scale = new(scales[(int)((Scene.Time - born) / StepSeconds) % scales.Length], 1);
}
