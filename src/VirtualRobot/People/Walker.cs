using System.Numerics;
using Engine;
using Wheelhouse.World;

namespace Wheelhouse.Virtual;

/// <summary>Walks one figure from place to place of a tour, round everything and everybody in its way.</summary>
sealed class Walker(FigureModel figure, Vector2[] home)
{
    const float TurnSpeed = 200, PauseSeconds = 2.5f, PatienceSeconds = 0.5f;

    /// <summary>Metres that it keeps from things and from others.</summary>
    const float Radius = 0.22f, PersonalSpace = 0.52f;

    readonly Footpath path = new();
    Vector2[] tour = [];
    int goal, detours;
    float heading, pause, blockedSeconds;
    bool leads;

    /// <summary>Metres that a leading figure lets the robot fall behind before it waits.</summary>
    public float LongestLead { get; set; }

    public FigureModel Figure => figure;
    public Vector2 Place => figure.Node.LocalPosition.OnFloor();

    /// <summary>Comes into the arena at the first place of its stroll that is free, and looks at the robot.</summary>
    public void Appear(FloorMap map, Vector2 robot)
    {
        Stroll();
        goal = Math.Max(0, Array.FindIndex(home, place => Vector2.Distance(place, robot) > PersonalSpace && map.Clearance(place) > Radius));
        figure.Node.LocalPosition = home[goal].AtHeight(0);
        heading = Floor.Heading(robot - home[goal]);
        pause = PauseSeconds;
        figure.Node.Rotation = Node.Turned(0, heading);
        NextGoal();
    }

    /// <summary>Walks about near where it appeared, and rests now and then.</summary>
    public void Stroll() => Begin(home, leading: false);

    public void StopAndWave() => figure.Waves = true;

    /// <summary>Walks round the arena for the robot to follow.</summary>
    public void Lead(Vector2 robot) => Begin(Tours.Leading(Place, robot), leading: true);

    public void Step(FloorMap map, Vector2 robot, Vector2 other)
    {
        pause -= Scene.FrameSeconds;
        if (figure.Waves || pause > 0)
        {
            TurnTo(robot - Place);
        }
        else if (Vector2.Distance(Place, tour[goal]) < (leads ? 0.5f : 0.15f))
        {
            pause = leads ? 0 : PauseSeconds;
            NextGoal();
        }
        else if (Vector2.Distance(Place, robot) < LongestLead || !leads)
        {
            Walk(map, robot, other);
        }
    }

    void Walk(FloorMap map, Vector2 robot, Vector2 other)
    {
        if (path.IsEmpty) map.FindWay(Place, tour[goal], [robot, other], path);
        var way = Place.Toward(path.Ahead(Place));
        TurnTo(way);
        if (Place.RunsInto(way, robot, PersonalSpace) || Place.RunsInto(way, other, PersonalSpace) || map.Blocks(Place, way, Radius))
        {
            blockedSeconds += Scene.FrameSeconds;
            if (blockedSeconds > PatienceSeconds) TakeDetour(robot);
            return;
        }
        // It turns before it walks, and never sideways
        float speed = FigureModel.WalkingSpeed * Math.Max(0, Vector2.Dot(way, Floor.Direction(heading)));
        figure.Node.LocalPosition += (way * speed * Scene.FrameSeconds).AtHeight(0);
    }

    /// <summary>Where detours don't help, somebody blocks the goal or the only way there: it walks away from the robot.</summary>
    void TakeDetour(Vector2 robot)
    {
        blockedSeconds = 0;
        path.Clear();
        if (++detours < 2) return;
        if (leads) NextGoal();
        else Begin(Tours.Leading(Place, robot)[..1], leading: false);
    }

    void TurnTo(Vector2 way)
    {
        const float most = TurnSpeed * Scene.FrameSeconds;
        float missing = MathF.IEEERemainder(Floor.Heading(way) - heading, 360);
        if (Math.Abs(missing) < 0.5f) return;
        heading += Math.Clamp(missing / 8, -most, most);
        figure.Node.Rotation = Node.Turned(0, heading);
    }

    void Begin(Vector2[] places, bool leading)
    {
        tour = places;
        leads = leading;
        goal = 0;
        detours = 0;
        pause = 0;
        figure.Waves = false;
        path.Clear();
    }

    void NextGoal()
    {
        if (!leads) tour = home;
        goal = (goal + 1) % tour.Length;
        detours = 0;
        path.Clear();
    }
}
