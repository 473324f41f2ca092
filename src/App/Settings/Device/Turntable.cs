using Engine;
using Wheelhouse.World;

namespace Wheelhouse.Settings;

/// <summary>Turns the robot on the stage beside it: slowly by itself, or by a degree for each pixel that it is dragged.</summary>
public sealed class Turntable : Component, IDrag
{
    const float DegreesPerSecond = 2, RestSeconds = 2, FollowRate = 5;

    [At(".")] readonly RobotStage mRobot = null!;
    [At("Hint")] readonly CanvasGroup mHint = null!;
    float mTargetYaw, mLockClock;

    float mCurrYaw { get => mRobot.Turn; set => mRobot.Turn = value; }

    public void DragBegin(PointerEvent e) => Scene.Tweens.Fade(mHint, 0, 0.3f);

    public void Drag(PointerEvent e)
    {
        mLockClock = RestSeconds;
        mTargetYaw -= e.Delta.X;
    }

    public void DragEnd(PointerEvent e) { }

    protected override void OnUpdate(float seconds)
    {
        if (mLockClock > 0) mLockClock -= seconds;
        else mTargetYaw += DegreesPerSecond * seconds;
        mCurrYaw = float.Lerp(mCurrYaw, mTargetYaw, Math.Min(1, FollowRate * seconds));
    }
}
