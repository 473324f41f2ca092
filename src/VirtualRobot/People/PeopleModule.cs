using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.World;

namespace Wheelhouse.Virtual;

/// <summary>Two figures for the robot to see and follow. They are in the arena only while it looks for people.</summary>
public sealed class PeopleModule : RobotModule
{
    public const float ChestHeight = 1.11f;

    /// <summary>The detections that look for people.</summary>
    internal const ZylDetectionType Detections = ZylDetectionType.HeadAndShoulder | ZylDetectionType.Human | ZylDetectionType.HumanTracking;

    /// <summary>What is recognised of a person: head to hips.</summary>
    static readonly Vector3 upperBody = new(0.56f, 0.86f, 0.1f);

    Walker[] walkers = [];
    FloorMap? map;

    /// <summary>Keeps the figures in the arena whatever the application has the robot look for, as a running program may.</summary>
    public bool Wanted
    {
        get;
        set
        {
            field = value;
            Refresh();
        }
    }

    public bool ArePresent { get; private set; }

    /// <summary>The people by the id under which they are seen.</summary>
    internal Walker[] Walkers => walkers;

    /// <summary>Where people can walk between the boards that stand in the arena now.</summary>
    internal FloorMap Map
    {
        get
        {
            if (map?.Boards != World.Arena.Layout) map = new(World.Arena.Layout);
            return map;
        }
    }

    Vector2 RobotPlace => Body.Node.WorldPosition.OnFloor();

    internal override void OnCreate()
    {
        Get<VisionModule>().DetectionChanged += Refresh;
        Get<VisionModule>().Collecting += Collect;
        Get<BlasterModule>().Interlock.BlockWhile(() => ArePresent);
    }

    internal override void OnUpdate()
    {
        if (!ArePresent) return;
        foreach (var walker in walkers) walker.Step(Map, RobotPlace, OtherThan(walker).Place);
    }

    internal Walker OtherThan(Walker walker) => walkers[walker == walkers[0] ? 1 : 0];

    void Refresh()
    {
        bool present = Wanted || Get<VisionModule>().LooksFor(Detections);
        if (present == ArePresent) return;
        ArePresent = present;
        if (walkers is []) walkers = [new(AddFigure(FigureLook.Amber), Tours.Left), new(AddFigure(FigureLook.Teal), Tours.Right)];
        foreach (var walker in walkers)
        {
            if (present) walker.Appear(Map, RobotPlace);
            walker.Figure.Node.Active = present;
        }
    }

    FigureModel AddFigure(FigureLook look)
    {
        var node = Scene.Root.AddChild("Figure");
        node.Active = false;
        var figure = node.Add<FigureModel>();
        figure.Look = look;
        return figure;
    }

    void Collect(List<Thing> things)
    {
        for (int id = 0; ArePresent && id < walkers.Length; id++)
        {
            var place = walkers[id].Place;
            // Turned toward the robot, so that the box keeps its width while the figure turns
            var chest = Pose.At(place.X, ChestHeight, place.Y, turn: Floor.Heading(RobotPlace - place));
            things.Add(new(ThingKind.Person, id, chest, upperBody, walkers[id].Figure.Node));
        }
    }
}
