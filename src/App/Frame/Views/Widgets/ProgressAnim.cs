/*
 * A coroutine started on enabling moves the light one place further every 0.2 seconds, from the
 * last place back to the first.
 */
using System.Numerics;
using Engine;

namespace Wheelhouse.Frame;

/// <summary>Shows that something goes on: a light that steps along six places.</summary>
public sealed class ProgressAnim : Component
{
    /// <summary>
    /// Places -3 to 2 give x from -78 to 52 in steps of 26.
    /// </summary>
    static readonly Vector3[] mLightPos = [.. Enumerable.Range(-3, 6).Select(static place => new Vector3(26 * place, -20, 0))];

    [At("Light")] readonly Node light = null!;
    int index;

    protected override void OnEnable() => Run(Steps());

    IEnumerator<Wait> Steps()
    {
        while (true)
        {
            yield return Wait.Seconds(0.2f);
            index = (index + 1) % mLightPos.Length;
            light.LocalPosition = mLightPos[index];
        }
    }
}
