using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.World;

namespace Wheelhouse.Virtual;

/// <summary>What a program learns of the robot at the start of each turn. Time, place and heading count from where the run began.</summary>
sealed class ProgramSenses : IDisposable
{
    const int MostHits = 100;

    readonly RobotCore robot;
    readonly SimulatedRobot body;
    readonly double began;
    readonly Vector3 origin;
    readonly float firstHeading;
    readonly List<string> hits = [];
    readonly List<Sighting> seen = [];
    bool looksForPeople;

    public ProgramSenses(RobotCore robot)
    {
        (this.robot, body, began) = (robot, robot.World.Body, robot.World.Scene.Time);
        (origin, firstHeading, ReadAt) = (body.Node.WorldPosition, Heading, began);
        body.Struck += OnStruck;
    }

    /// <summary>The engine time of the last turn, from which a wait counts.</summary>
    public double ReadAt { get; private set; }

    float Heading => body.Attitude.Yaw - body.Attitude.YawOpposite;

    /// <summary>Has the figures appear until the run ends. A battle's arena is shared, so none come there.</summary>
    public void LookForPeople()
    {
        looksForPeople = true;
        robot.Get<PeopleModule>().Wanted = !robot.Get<SwitchesModule>().IsOnMatchPage;
    }

    /// <param name="result">What the call that waited gives back.</param>
    public object Read(bool? result)
    {
        ReadAt = robot.World.Scene.Time;
        var way = Vector3.Transform(body.Node.WorldPosition - origin, Node.Turned(0, -firstHeading));
        string[] newHits = [.. hits];
        hits.Clear();
        return new
        {
            result,
            time = Round(ReadAt - began),
            now = robot.AppScene.Platform.Clock.GetUtcNow().ToUnixTimeMilliseconds() / 1000.0,
            position = (double[])[Round(way.Z), Round(way.X)],
            heading = Round(Math.IEEERemainder(Heading - firstHeading, 360)),
            gimbal = (double[])[Round(body.Attitude.YawOpposite), Round(body.Attitude.Pitch)],
            health = robot.Keys.Get<ZylFloatParamValue>(ZylKeys.ZylVyrmekSystemCurrentHP).FloatValue,
            hits = newHits,
            markers = See(ThingKind.Marker),
            people = looksForPeople ? See(ThingKind.Person) : null,
        };
    }

    public void Dispose()
    {
        body.Struck -= OnStruck;
        if (looksForPeople) robot.Get<PeopleModule>().Wanted = false;
    }

    object[] See(ThingKind kind)
    {
        robot.Get<VisionModule>().See(kind, seen);
        return [.. seen.Select(static sighting => new
        {
            name = Name(sighting.Thing),
            x = Round(sighting.Box.Center.X),
            y = Round(sighting.Box.Center.Y),
            distance = Round(sighting.Distance),
            place = (float[])[sighting.Thing.Center.X, sighting.Thing.Center.Y, sighting.Thing.Center.Z],
        })];
    }

    static string Name(Thing thing) => thing switch
    {
        { Kind: ThingKind.Person } => "person",
        { Id: MarkerIds.Heart } => "heart",
        _ => $"{MarkerIds.Sign(thing.Id)}",
    };

    static double Round(double value) => Math.Round(value, 3) + 0;   // adding 0 turns -0 into 0

    void OnStruck(ArmorHit hit)
    {
        if (hits.Count < MostHits) hits.Add(hit.Plate switch { 1 => "back", 2 => "front", 3 => "left", 4 => "right", _ => "head" });
    }
}
