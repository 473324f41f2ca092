using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>A mark on the floor ahead, seen in perspective: the higher the head looks, the flatter it is.</summary>
public sealed class skill_Angle : Component
{
    const float FollowRate = 20;

    float angle = -20;
    float? currangle;

    /// <summary>The mark's height for a pitch in degrees, as a part of the node's.</summary>
    public static float HeightAt(float pitch) => Math.Clamp(0.3f - pitch / 100, 0, 0.5f);

    protected override void OnCreate()
    {
        ControllerFactory.Current.PullValue(ZylKeys.ZylGimbalAttitude, OnAttitude);
        this.Robot(ZylKeys.ZylGimbalAttitude, OnAttitude);
    }

    protected override void OnUpdate(float seconds)
    {
        currangle = float.Lerp(currangle ?? angle, angle, Math.Min(1, seconds * FollowRate));
        float height = HeightAt(currangle.Value);
        Node.Scale = height > 0 ? new Vector3(1, height, 1) : Vector3.Zero;
    }

    void OnAttitude(float pitch) => angle = pitch;
}
