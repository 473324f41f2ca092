using Engine;
using Wheelhouse.World;

namespace Wheelhouse.Settings;

/// <summary>Turns the robot on the stage beside it: slowly by itself, or by a degree for each pixel that it is dragged.</summary>
public sealed class Turntable : Component, IDrag
{
    const float DegreesPerSecond = 2, RestSeconds = 2, FollowRate = 5;

    [At(".")] readonly RobotStage stage = null!;
    [At("Hint")] readonly CanvasGroup hint = null!;
    float targetYaw, lockClock;

    public void DragBegin(PointerEvent e) => Scene.Tweens.Fade(hint, 0, 0.3f);

    public void Drag(PointerEvent e) => (lockClock, targetYaw) = (RestSeconds, targetYaw - e.Delta.X);

    public void DragEnd(PointerEvent e) { }

    protected override void OnUpdate(float seconds)
    {
        if (lockClock > 0) lockClock -= seconds;
        else targetYaw += DegreesPerSecond * seconds;
        stage.Turn = float.Lerp(stage.Turn, targetYaw, Math.Min(1, FollowRate * seconds));
    }
}
