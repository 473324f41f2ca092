using System.Numerics;
using Wheelhouse.Bridge;
using Wheelhouse.World;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>Sets up the marker boards, as the user of a real robot would, and reports those that the robot reads.</summary>
public sealed class BoardsModule : RobotModule
{
    /// <summary>Metres from the robot's middle within which a post touches it.</summary>
    const float RobotReach = 0.35f;

    readonly List<Sighting> seen = [];
    readonly VisionReport report = new();

    VisionModule Vision => Get<VisionModule>();

    internal override void OnCreate()
    {
        Vision.Collecting += Collect;
        Vision.ReportDue += Report;
        Vision.DetectionChanged += () => Keys[ZylVisionMarkerRunningStatus] = VisionReport.Empty;
    }

    internal void SetUp(MarkerLayout layout, int count)
    {
        var spots = BoardLayouts.Of(layout, count);
        bool isInTheWay = Array.Exists(spots, WouldStandInRobot);
        // In a match each robot has a world of its own, and the boards must be the same in all
        World.Arena.SetBoards(spots, tipOver: layout is not (MarkerLayout.Arena or MarkerLayout.BattleRace));
        if (layout != MarkerLayout.Usual || isInTheWay) Body.PlaceAt(ArenaPlan.Alone);
    }

    /// <summary>A post that appears inside the robot would press it into the floor. One that is there already can't.</summary>
    bool WouldStandInRobot(BoardSpot spot) =>
        Vector3.Distance(Body.Node.WorldPosition, new(spot.X, 0, spot.Z)) < RobotReach
        && !World.Arena.Layout.Any(standing => (standing.X, standing.Z) == (spot.X, spot.Z));

    void Collect(List<Thing> things)
    {
        var boards = World.Arena.Boards;
        for (int i = 0; i < boards.Count; i++)
        {
            if (boards[i] is { IsStanding: true } board)
                things.Add(new(ThingKind.Marker, board.Id, board.Node.World, board.Size, board.Node));
        }
    }

    void Report()
    {
        if (!Vision.LooksFor(ZylDetectionType.Marker)) return;
        Vision.See(ThingKind.Marker, seen);
        // The id in the low half, centimetres in the high one
        foreach (var marker in seen) report.Add(marker.Box, marker.Thing.Id | (int)MathF.Round(marker.Distance * 100) << 16);
        Keys.Push(ZylVisionMarkerRunningStatus, report.Finish());
    }
}
