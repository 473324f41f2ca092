using System.Numerics;
using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>
/// Reports the other robots in view, and turns the head toward the one nearest the middle of the picture among those that a shot can reach.
/// </summary>
public sealed class AutoAimModule : RobotModule
{
    const int SeenInfo = 4, ChosenInfo = 5, FramesPerReport = 3;

    /// <summary>Degrees a second, on top of the sticks.</summary>
    const float TurnSpeed = 30;

    readonly List<Sighting> seen = [];
    readonly VisionReport report = new();

    VisionModule Vision => field ??= Get<VisionModule>();

    internal override void OnCreate() => Vision.DetectionChanged += () => Keys[ZylVisionAimbotRunningStatus] = VisionReport.Empty;

    internal override void OnUpdate()
    {
        if (!Vision.LooksFor(ZylDetectionType.Aimbot)) return;
        Vision.See(ThingKind.Robot, seen);
        var (view, chosen, angles) = (Vision.View, -1, Vector2.Zero);
        for (int i = 0; i < seen.Count; i++)
        {
            if (view.TargetOn(seen[i].Thing) is not { } target) continue;
            var toThis = view.AnglesTo(target);
            if (chosen < 0 || toThis.Length() < angles.Length())
            {
                chosen = i;
                angles = toThis;
            }
        }
        if (Scene.Frame % FramesPerReport == 0) Report(chosen);

        var steering = Get<SteeringModule>();
        if (steering.Interlock.IsBlocked) return;
        var speed = angles / Math.Max(Engine.Scene.FrameSeconds, angles.Length() / TurnSpeed);
        steering.AddAim(speed.Y, speed.X);
    }

    void Report(int chosen)
    {
        for (int i = 0; i < seen.Count; i++) report.Add(seen[i].Box, i == chosen ? ChosenInfo : SeenInfo);
        Keys.Push(ZylVisionAimbotRunningStatus, report.Finish());
    }
}
