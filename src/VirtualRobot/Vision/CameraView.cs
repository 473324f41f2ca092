using System.Numerics;
using Engine;
using Wheelhouse.Control;

namespace Wheelhouse.Virtual;

/// <summary>The geometry of the camera at one moment: where things appear in its picture, and what hides them. Needs no window.</summary>
readonly struct CameraView
{
    /// <summary>Points nearer than this, or behind the camera, are projected as if they lay at this depth.</summary>
    const float NearestDepth = 0.02f;

    /// <summary>A marker can be read up to 70° off its face.</summary>
    const float SteepestCosine = 0.342f;

    readonly SimulatedRobot robot;
    readonly Quaternion toCamera;

    /// <summary>The picture's size at a depth of one metre.</summary>
    readonly Vector2 span;

    public CameraView(SimulatedRobot robot, long zoom)
    {
        this.robot = robot;
        (Position, var rotation) = RobotEye.Pose(robot.Model);
        toCamera = Quaternion.Conjugate(rotation);
        span = new Vector2(RobotEye.Aspect, 1) * 2 * MathF.Tan(float.DegreesToRadians(RobotEye.Opening(zoom)) / 2);
    }

    public Vector3 Position { get; }

    /// <summary>Degrees that the camera must turn to the right and up to have a point in the middle of its picture.</summary>
    public Vector2 AnglesTo(Vector3 point)
    {
        var local = Local(point);
        var radians = new Vector2(MathF.Atan2(local.X, local.Z), MathF.Atan2(local.Y, new Vector2(local.X, local.Z).Length()));
        return Vector2.RadiansToDegrees(radians);
    }

    /// <summary>What the camera sees of a thing; null if it can't be recognised from here.</summary>
    public Sighting? Recognise(in Thing thing, float range)
    {
        float distance = Vector3.Distance(Position, thing.Center);
        if (distance > range || Local(thing.Center).Z < NearestDepth) return null;
        var box = BoxOf(thing);
        // Of a person or a robot the head or the middle is enough
        bool seen = !box.IsEmpty && (thing.Kind == ThingKind.Marker ? CanRead(thing)
            : IsInSight(thing.Center, thing.Owner) || IsInSight(HeadOf(thing), thing.Owner));
        return seen ? new(thing, box, distance) : null;
    }

    /// <summary>The place to aim at on a thing that is seen; null while something lies between it and the barrel, which is lower.</summary>
    public Vector3? TargetOn(in Thing thing)
    {
        if (IsFree(robot.Breech, thing.Center, thing.Owner)) return thing.Center;
        var head = HeadOf(thing);
        return IsFree(robot.Breech, head, thing.Owner) ? head : null;
    }

    /// <summary>Where a thing is and how it is turned, as seen from the camera.</summary>
    public (Vector3 Place, Quaternion Turn) PoseOf(in Thing thing) =>
        (Local(thing.Center), toCamera * Quaternion.CreateFromRotationMatrix(thing.Place));

    public PictureBox BoxOf(in Thing thing)
    {
        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        for (int i = 0; i < 8; i++)
        {
            var corner = Project(thing.Point(Side(i, 0), Side(i, 1), Side(i, 2)));
            min = Vector2.Min(min, corner);
            max = Vector2.Max(max, corner);
        }
        return PictureBox.Clipped(min, max);
    }

    /// <summary>
    /// Whether a marker can be read: its centre is in the picture, it is turned toward the camera, and its centre and three corners are in
    /// sight.
    /// </summary>
    bool CanRead(in Thing marker)
    {
        var normal = Vector3.TransformNormal(Vector3.UnitZ, marker.Place);
        if (Project(marker.Center) is not { X: >= 0 and <= 1, Y: >= 0 and <= 1 }) return false;
        if (Math.Abs(Vector3.Dot(normal, Vector3.Normalize(marker.Center - Position))) < SteepestCosine) return false;
        int corners = 0;
        for (int i = 0; i < 4; i++)
            if (IsInSight(marker.Point(Side(i, 0), Side(i, 1), 0), marker.Owner)) corners++;
        return corners >= 3 && IsInSight(marker.Center, marker.Owner);
    }

    static Vector3 HeadOf(in Thing thing) => thing.Point(0, 0.7f, 0);

    bool IsInSight(Vector3 point, Node owner) => IsFree(Position, point, owner);

    /// <summary>Whether nothing lies between two points but what belongs to a node.</summary>
    bool IsFree(Vector3 from, Vector3 to, Node owner)
    {
        var way = to - from;
        if (robot.Scene.Physics.Ray(from, way, way.Length(), except: robot.Body) is not { } hit) return true;
        for (var node = hit.Collider.Node; node is not null; node = node.Parent)
            if (node == owner) return true;
        return false;
    }

    /// <summary>Where a point is in the picture, in fractions of it, y downward.</summary>
    public Vector2 Project(Vector3 point)
    {
        var local = Local(point);
        return new Vector2(local.X, -local.Y) / (span * Math.Max(local.Z, NearestDepth)) + new Vector2(0.5f);
    }

    Vector3 Local(Vector3 point) => Vector3.Transform(point - Position, toCamera);

    /// <summary>On which side along an axis a box's corner lies: -1 or 1.</summary>
    static int Side(int corner, int axis) => (corner >> axis & 1) * 2 - 1;
}
