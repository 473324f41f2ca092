/*
 * Wraps one TestApp and the RealController in its scene, so that a test can drive several
 * applications side by side. The constructor adds the bridge components and subscribes to the
 * reports: the noted ones pile up as text in one list until Reports empties it, while both vision
 * keys overwrite Seen. App and Control enter the application on each access, and Robot, Body,
 * Place and Floor come through App, so a test can switch between robots without entering anything
 * itself.
 */
using System.Numerics;
using Wheelhouse;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Virtual;
using static Wheelhouse.Bridge.ZylKeys;

namespace App.Tests.Virtual;

/// <summary>One virtual robot of a match, used through its controller, with notes of what it reports.</summary>
public sealed class Duellist
{
    readonly TestApp app;
    readonly RealController control;
    readonly List<string> heard = [];

    /// <summary>For an application that has just been started.</summary>
    public Duellist(TestApp app)
    {
        this.app = app;
        app.Scene.Root.Add<ZylDeviceBridge>();
        app.Scene.Root.Add<ZylCommandController>();
        app.Scene.Root.Add<ZylConnectionController>();
        app.Scene.Root.Add<ZylControllerManager>();
        control = app.Scene.Root.Add<RealController>();
        Note(ZylArmorUnderAttack, "hit");
        Note(ZylVyrmekSystemCurrentHP, "health");
        Note(ZylVyrmekSystemBuffs, "buff");
        Note(ZylVyrmekSystemUnderAbilitiesAttack, "beamed");
        Note(ZylVyrmekSystemSkillStatus, "launched");
        control.AddListener(ZylVisionAimbotRunningStatus, (List<ZylVisionRect> boxes) => Seen = boxes);
        control.AddListener(ZylVisionMarkerRunningStatus, (List<ZylVisionRect> boxes) => Seen = boxes);
    }

    public TestApp App => app.Enter();
    public VirtualDevice Robot => App.Robot;
    public SimulatedRobot Body => Robot.Body;
    public Vector3 Place => Body.Node.WorldPosition;
    public SimulatedRobot[] Others => [.. Robot.Get<FloorModule>().Others];
    public IFloor Floor => Robot.Get<FloorModule>();

    /// <summary>The last report of its vision.</summary>
    public List<ZylVisionRect> Seen { get; private set; } = [];

    public IControl Control
    {
        get
        {
            app.Enter();
            return control;
        }
    }

    /// <summary>What it reported since the last look.</summary>
    public string Reports()
    {
        string all = string.Join(", ", heard);
        heard.Clear();
        return all;
    }

    /// <summary>
    /// Places the robot at once, without driving; frames must run before the other applications can
    /// learn of it.
    /// </summary>
    public void Stand(float x, float z, float turn) => Body.PlaceAt(new("", x, z, turn));

    /// <summary>Puts the middle of the picture on a point.</summary>
    public void AimAt(Vector3 point)
    {
        // For a unit vector the arcsine of Y is its elevation, so both angles are differences
        // between the wanted and the present view, added to the gimbal's present attitude. The
        // remainder takes the short way round: from 170 to -170 degrees the difference is -340,
        // which becomes 20.
        var (eye, view) = RobotEye.View(Body.Model);
        var way = Vector3.Normalize(point - eye);
        float up = MathF.Asin(way.Y) - MathF.Asin(view.Y), right = MathF.Atan2(way.X, way.Z) - MathF.Atan2(view.X, view.Z);
        Body.SetGimbal(Body.Attitude.Pitch + float.RadiansToDegrees(up),
            Body.Attitude.YawOpposite + MathF.IEEERemainder(float.RadiansToDegrees(right), 360));
    }

    /// <summary>
    /// Joins name and values with spaces, as in "hit 2 100 0 Bullet"; the tests compare these
    /// strings literally.
    /// </summary>
    void Note(ZylKeys key, string name) => control.AddListener(key, values => heard.Add($"{name} {string.Join(' ', values)}"));
}
