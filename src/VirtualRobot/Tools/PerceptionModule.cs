/*
 * Turns what the vision module sees into two developer reports, made on every second frame and
 * only for keys that someone listens to. The frame report follows the kinds of thing that
 * detection is switched on for, while the corner report has its own switch and looks for markers
 * alone. Both search through Nearest, which shares one list between them.
 */
using System.Numerics;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>Lets a developer see what the robot sees: the corners of the nearest marker, and a frame around the nearest thing.</summary>
public sealed class PerceptionModule : RobotModule
{
    const int FramesPerReport = 2;

    static readonly Vector2 picture = new(VideoModule.Width, VideoModule.Height);
    /// <summary>
    /// In the marker's own plane. Their order sets the reported numbers: (-1, 1) becomes x1 and y1,
    /// (-1, -1) becomes x4 and y4.
    /// </summary>
    static readonly Vector2[] corners = [new(-1, 1), new(1, 1), new(1, -1), new(-1, -1)];

    readonly List<Sighting> seen = [];
    bool findsMarkers;

    VisionModule Vision => field ??= Get<VisionModule>();

    /// <summary>
    /// Combines flags, so markers and people together give Marker | Person, and 0 means that no
    /// kind is looked for.
    /// </summary>
    ThingKind Detected => (Vision.LooksFor(ZylDetectionType.Marker) ? ThingKind.Marker : 0)
        | (Vision.LooksFor(ZylDetectionType.Aimbot) ? ThingKind.Robot : 0)
        | (Vision.LooksFor(PeopleModule.Detections) ? ThingKind.Person : 0);

    internal override void OnCreate()
    {
        Keys.DeclareMoments(ZylVisionDebugRect, ZylPerceptionMarkerResult);
        On<ZylLongParamValue>(ZylPerceptionMarkerEnable, enable => findsMarkers = enable.value == 1);
    }

    internal override void OnLateUpdate()
    {
        if (Scene.Frame % FramesPerReport != 0) return;
        // With nothing in sight an empty box is still pushed, so a listener learns that the last
        // frame is out of date.
        if (Keys.IsListened(ZylVisionDebugRect)) ReportFrame(Nearest(Detected)?.Box ?? default);
        if (findsMarkers && Keys.IsListened(ZylPerceptionMarkerResult)) ReportCorners(Nearest(ThingKind.Marker)?.Thing);
    }

    Sighting? Nearest(ThingKind kinds)
    {
        // Relies on See putting the nearest sighting first.
        Vision.See(kinds, seen);
        return seen is [var nearest, ..] ? nearest : null;
    }

    /// <summary>One without a size says that nothing is seen.</summary>
    void ReportFrame(PictureBox box) => Keys.Push(ZylVisionDebugRect, new ZylVisionDebugRectParamValue
    {
        X = box.Center.X,
        Y = box.Center.Y,
        Width = box.Size.X,
        Height = box.Size.Y,
        R = byte.MaxValue,
        A = byte.MaxValue,
    });

    /// <summary>Reports a marker's corners. Without a marker its health is 0, and all its corners lie at the origin.</summary>
    void ReportCorners(Thing? marker)
    {
        var view = Vision.View;
        // The identity is named because a default quaternion is all zeros, which is no rotation.
        var (place, turn) = marker is { } board ? view.PoseOf(board) : (default, Quaternion.Identity);
        JObject result = new()
        {
            ["timestamp"] = (int)(Scene.Time * 1000),
            ["health"] = marker is null ? 0 : 1,
            ["marker_id"] = marker?.Id ?? 0,
            ["t_x"] = place.X,
            ["t_y"] = place.Y,
            ["t_z"] = place.Z,
            ["q_w"] = turn.W,
            ["q_x"] = turn.X,
            ["q_y"] = turn.Y,
            ["q_z"] = turn.Z,
        };
        foreach (var (i, corner) in corners.Index())
        {
            // Rounding comes before the casts below, which would cut 99.7 down to 99.
            var pixel = marker is { } thing ? Vector2.Round(view.Project(thing.Point(corner.X, corner.Y, 0)) * picture) : default;
            result[$"x{i + 1}"] = (int)pixel.X;
            result[$"y{i + 1}"] = (int)pixel.Y;
        }
        // The result is serialised twice: "value" holds JSON as a string, which a reader must
        // parse again.
        Keys.Push(ZylPerceptionMarkerResult, new JObject { ["value"] = result.ToString(Formatting.None) }.ToString(Formatting.None));
    }
}
