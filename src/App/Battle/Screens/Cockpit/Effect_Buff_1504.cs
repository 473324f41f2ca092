using System.Numerics;
using Engine;

namespace Wheelhouse.Battle;

/// <summary>Lets the rays of the speed-up flicker: it mirrors them round both axes, at two sizes each.</summary>
public sealed class Effect_Buff_1504 : Component
{
    const double StepSeconds = 0.04;

    static readonly Vector2 scale1 = new(1, 1), scale2 = 1.5f * scale1, scale3 = new(-1, 1), scale4 = 1.5f * scale3;
    static readonly Vector2 scale5 = -scale1, scale6 = -scale2, scale7 = -scale3, scale8 = -scale4;
    static readonly Vector2[] scales = [scale1, scale2, scale3, scale4, scale5, scale6, scale7, scale8];

    protected override void OnEnable() => Run(AutoRot());

    /// <summary>Mirrors the rays in turn. It goes by the clock, because waits of 40 ms would each last 50.</summary>
    IEnumerator<Wait> AutoRot()
    {
        for (double began = Scene.Time; ;)
        {
            Node.Scale = new(scales[(int)((Scene.Time - began) / StepSeconds) % scales.Length], 1);
            yield return Wait.Frame;
        }
    }
}
