using Wheelhouse.Bridge;
using Wheelhouse.World;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>Lists what the robot sees, and paces the reports of whatever the application has it look for.</summary>
public sealed class VisionModule : RobotModule
{
    public const float UsualMarkerRange = 3;
    public const int UsualReportsPerSecond = 30;

    readonly List<Thing> things = [];

    /// <summary>Metres up to which each kind is recognised; letters always from the usual range.</summary>
    public float MarkerRange { get; set; } = UsualMarkerRange;
    public float PersonRange { get; set; } = 7;
    public float RobotRange { get; set; } = 12;

    public int ReportsPerSecond { get; set; } = UsualReportsPerSecond;

    /// <summary>What the application has the robot look for.</summary>
    public ZylDetectionType Detection { get; private set; }

    /// <summary>Blinds the robot.</summary>
    internal Interlock Interlock { get; } = new();

    internal CameraView View => new(Body, Get<CameraModule>().Zoom);

    /// <summary>Asks the modules to add the things that they have put into the world.</summary>
    internal event Action<List<Thing>>? Collecting;

    internal event Action? DetectionChanged;

    /// <summary>Time for the reports; raised also when nothing has changed, since overlays act only on a report.</summary>
    internal event Action? ReportDue;

    internal override void OnCreate()
    {
        Keys.DeclareMoments(ZylVisionARParameters, ZylVisionLaserPosition);
        On<ZylDetectionEnableParamValue>(ZylVisionDetectionEnable, detection => Detect(detection.type));
    }

    internal override void OnLink(bool up)
    {
        if (up || Detection == ZylDetectionType.Off) return;
        Keys.Set(ZylVisionDetectionEnable, new ZylDetectionEnableParamValue());
        Detect(ZylDetectionType.Off);
    }

    internal override void OnLateUpdate()
    {
        if (Detection != ZylDetectionType.Off && Scene.Frame * ReportsPerSecond % 60 < ReportsPerSecond) ReportDue?.Invoke();
    }

    /// <summary>Whether the application has the robot look for any of these.</summary>
    public bool LooksFor(ZylDetectionType types) => (Detection & types) != 0;

    /// <summary>Fills a list with the things of these kinds that are seen now, nearest first, whatever is being looked for.</summary>
    public void See(ThingKind kinds, List<Sighting> seen)
    {
        seen.Clear();
        if (Interlock.IsBlocked) return;
        things.Clear();
        Collecting?.Invoke(things);
        var view = View;
        foreach (var thing in things)
            if ((thing.Kind & kinds) != 0 && view.Recognise(thing, Range(thing)) is { } sighting) seen.Add(sighting);
        seen.Sort(static (one, other) => one.Distance.CompareTo(other.Distance));
    }

    float Range(in Thing thing) => thing.Kind switch
    {
        ThingKind.Person => PersonRange,
        ThingKind.Robot => RobotRange,
        _ when MarkerIds.IsLetter(thing.Id) => UsualMarkerRange,   // they mark strongholds, which are held from afar
        _ => MarkerRange,
    };

    void Detect(ZylDetectionType types)
    {
        if (types == Detection) return;
        Detection = types;
        DetectionChanged?.Invoke();
    }
}
