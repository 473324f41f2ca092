/*
 * Gives tests of the robot's vision a linked robot and quick access to what it last reported. The
 * constructor listens to the three status keys before the link is up; each report replaces the
 * last one of its key and raises Reports. Derived tests set up markers, choose what to look for or
 * place the robot, and then read Markers, People or Tracking.
 */
using System.Numerics;
using Wheelhouse.Bridge;
using Wheelhouse.World;
using static Wheelhouse.Bridge.ZylKeys;

namespace App.Tests.Virtual;

/// <summary>A linked robot whose vision is used through its keys.</summary>
public abstract class VisionTest : RobotTest
{
    /// <summary>
    /// Filled only by the listeners, so reading Markers, People or Tracking before the first report
    /// of that key throws KeyNotFoundException.
    /// </summary>
    readonly Dictionary<ZylKeys, ZylVisionRunningStatusParamValue> last = [];

    protected VisionTest()
    {
        foreach (var key in (ZylKeys[])[ZylVisionMarkerRunningStatus, ZylVisionTrackingRunningStatus, ZylVisionHumanDetectionRunningStatus])
        {
            Keys.StartListeningOnKey(key, this, result =>
            {
                last[key] = (ZylVisionRunningStatusParamValue)result.Value!;
                Reports++;
            });
        }
        Headless.Seconds(1);
    }

    protected int Reports { get; set; }
    protected List<ZylVisionRect> Markers => last[ZylVisionMarkerRunningStatus].Rects;
    protected List<ZylVisionRect> People => last[ZylVisionHumanDetectionRunningStatus].Rects;
    protected ZylVisionRunningStatusParamValue Tracking => last[ZylVisionTrackingRunningStatus];
    protected Vector3 Place => Robot.Body.Node.WorldPosition;
    protected Arena Arena => Robot.Body.Scene.Root.Get<Arena>("Arena");

    protected void SetUp(MarkerLayout layout, int count = 0) => ((IDeviceLibrary)Robot).SetUpMarkers(layout, count);

    /// <summary>
    /// Runs five frames after the change, so that callers read reports made under the new type.
    /// </summary>
    protected void LookFor(ZylDetectionType type)
    {
        Keys.SetValueForKey(ZylVisionDetectionEnable, new ZylDetectionEnableParamValue { type = type });
        Headless.Run(5);
    }

    /// <summary>Puts the robot down and waits for a report from there.</summary>
    protected void Stand(float x, float z, float turn)
    {
        Robot.Body.PlaceAt(new("", x, z, turn));
        Headless.Run(5);
    }
}
