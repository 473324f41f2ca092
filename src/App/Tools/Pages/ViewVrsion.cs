/*
 * Turns button clicks into requests to the robot and draws the page from what the robot reports
 * back. A click never changes the labels itself: Switch sends the wanted detection, and the
 * listener on ZylVisionDetectionEnable stores the reported type and redraws the four rows.
 * Confirmations and the tracking rectangle are sent without touching that state.
 */
using System.Runtime.CompilerServices;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Tools;

/// <summary>Switches one detection of the robot's vision at a time, confirms targets, and shows the rectangle that it reports.</summary>
public sealed class ViewVrsion : UITool
{
    /// <summary>
    /// The row names must match the nodes of the page. A reported type that is not listed here,
    /// such as Off, leaves all four rows reading OFF.
    /// </summary>
    static readonly (string Row, ZylDetectionType Type)[] detections =
    [
        ("VisionSafeModeNode", ZylDetectionType.HeadAndShoulder), ("VisionAutoAimNode", ZylDetectionType.Aimbot),
        ("VisionAutoFollowNode", ZylDetectionType.HumanTracking), ("VisionMarkerNode", ZylDetectionType.Marker),
    ];

    /// <summary>
    /// Holds the last reported detection, not the last one asked for. Switch depends on it to tell
    /// a second click from a first.
    /// </summary>
    ZylDetectionType m_DetectionType = ZylDetectionType.Unknown;

    public override string GetName() => "导航";

    protected override void OnStart()
    {
        In<Toggle>("VisionDebugNode").SetSilently(ToolOverlays.Find<ViewDrawRect>() is not null);
        this.Listen(ZylVisionAimbotRunningStatus, static (ZylVisionRunningStatusParamValue status) =>
        {
            Debuger.Log($"Vision: Recv Detection info: {status.Rects.Count}");
            // An empty list logs only its count; otherwise the first box alone is written out.
            if (status.Rects is [var box, ..])
                Debuger.Log(FormattableString.Invariant($"Vision: Recv {{{box.X}, {box.Y}, {box.Width}, {box.Height}}}"));
        });
        this.Listen(ZylVisionDetectionEnable, (ZylDetectionEnableParamValue detection) =>
        {
            m_DetectionType = detection.type;
            foreach (var (row, type) in detections)
            {
                Show($"{row}/Button", type == m_DetectionType ? "ON" : "OFF");
                Row($"{row}/Button").Get<States>()!.Set("primary", type == m_DetectionType);
            }
        });
    }

    void OnSafeModeButtonClicked() => Switch(ZylDetectionType.HeadAndShoulder, Told());
    void OnAutoAimButtonClicked() => Switch(ZylDetectionType.Aimbot, Told());
    void OnAutoFollowButtonClicked() => Switch(ZylDetectionType.HumanTracking, Told("OnAutoFollowClicked"));
    void OnMarkerButtonClicked() => Switch(ZylDetectionType.Marker, Told());

    void OnAimConfirmButtonClicked() => Perform(ZylVisionUserConfirm, new ZylLongParamValue((long)ZylDetectionType.Aimbot), Told());

    void OnTrackingConfirmButtonClicked() =>
        Perform(ZylVisionUserConfirm, new ZylLongParamValue((long)ZylDetectionType.HumanTracking), Told());

    void OnTrackingRectButtonClicked() =>
        Set(ZylVisionUserTrackingRect, new ZylTrackingRectParamValue { X = 0.4f, Y = 0.4f, Width = 0.4f, Height = 0.4f }, Told());

    /// <summary>The robot has no key for the choice of a plate.</summary>
    void OnPreciseStrikeSelectionChanged(int plate) { }

    /// <summary>Shows what the vision sees; where there is no live picture the switch falls back.</summary>
    void OnSwitchVisionDebug(bool on)
    {
        ToolOverlays.SwitchInPicture<ViewDrawRect>(on);
        // Read back from the overlay instead of trusting the argument, because the switch may not
        // have opened it.
        In<Toggle>("VisionDebugNode").SetSilently(ToolOverlays.Find<ViewDrawRect>() is not null);
    }

    /// <summary>
    /// Clicking the detection that is already reported sends Off. With Marker reported, the Marker
    /// button sends Off and the auto aim button sends Aimbot.
    /// </summary>
    void Switch(ZylDetectionType type, Action<ZylResult> done) =>
        Set(ZylVisionDetectionEnable,
            new ZylDetectionEnableParamValue { type = type == m_DetectionType ? ZylDetectionType.Off : type }, done);

    /// <summary>
    /// The compiler fills in the calling handler's name, so call this directly from the handler or
    /// pass a name, as OnAutoFollowButtonClicked does.
    /// </summary>
    static Action<ZylResult> Told([CallerMemberName] string button = "") =>
        Logs($"Vision: {button} Succeeded", $"Vision: {button} Failed ", withError: true);
}
