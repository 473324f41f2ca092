using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>What the robot recognises in its camera's picture.</summary>
public sealed class VisionModule : RobotModule
{
    internal override void OnCreate() =>
        Keys.DeclareMoments(ZylVisionARParameters, ZylVisionDebugRect, ZylVisionLaserPosition, ZylPerceptionMarkerResult);
}
