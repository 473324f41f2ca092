using System.Numerics;
using Engine;

namespace Wheelhouse.World;

/// <summary>Fills the image beside it with a still of the arena, in which a template may put up boards and robots.</summary>
public sealed class ArenaPicture : Component
{
    const float BoardHeight = 0.5f, WayWidth = 0.045f, WayHeight = 0.008f;

    /// <summary>Width over height. Narrower pictures show more above and below, so that no board is cut off.</summary>
    const float Narrowest = 1.25f;

    /// <summary>Built once for all pictures.</summary>
    sealed class Scenery
    {
        public readonly Triangles Ground = new(), Shadows = ArenaShadows.Build(ArenaPlan.Solids);

        public Scenery()
        {
            ArenaFloor.Build(Ground);
            ArenaThings.Build(Ground);
            foreach (var target in ArenaPlan.Targets) TargetDisc.AddStill(Ground, target);
        }
    }

    [At(".")] readonly Image picture = null!;

    /// <summary>Where the camera stands, and what it looks at.</summary>
    public Vector3 From { get; set; } = new(0, 0.3f, -4);
    public Vector3 To { get; set; } = new(0, 0.3f, 0);

    /// <summary>Degrees across the picture's height.</summary>
    public float Opening { get; set; } = 45;

    /// <summary>The signs of the boards, and the x and z of each. They face the camera.</summary>
    public string Signs { get; set; } = "";
    public Vector2[] Spots { get; set; } = [];

    /// <summary>The robot's x, z and turn; null for none.</summary>
    public Vector3? Robot { get; set; }

    /// <summary>The x and z of robots in the two teams' paint. Each faces the first of the other team.</summary>
    public Vector2[] Reds { get; set; } = [];
    public Vector2[] Blues { get; set; } = [];

    /// <summary>The colour of the robot's lights; null for its usual one.</summary>
    public Color? Lights { get; set; }

    /// <summary>The x and z of the corners of a way that is drawn on the floor, in <see cref="WayColor"/>.</summary>
    public Vector2[] Way { get; set; } = [];
    public Color WayColor { get; set; }

    /// <summary>The height of what the robot stands on.</summary>
    public float Floor { get; set; }

    protected override void OnCreate()
    {
        // Outside the canvas, and seen by no other camera than its own
        var set = Scene.Root.AddChild(nameof(ArenaPicture));
        set.Survive();
        AtEnd(set.Destroy);
        var scenery = Application.Current.Part<Scenery>();
        set.AddChild("Ground").Add<StaticMesh>().Triangles = scenery.Ground;
        var shadows = set.AddChild("Shadows").Add<StaticMesh>();
        shadows.Triangles = scenery.Shadows;
        shadows.Surface = Surface.Glow;
        set.AddChild("Hall").Add<Hall>();
        set.AddChild("Boards").Add<StaticMesh>().Triangles = BuildBoards();
        if (Robot is { } at)
        {
            var robot = AddRobot(set, new(at.X, at.Y), at.Z);
            robot.Node.LocalPosition += new Vector3(0, Floor, 0);
            if (Lights is { } color) robot.Lights.Set(color);
        }
        if (Way.Length > 1) set.AddChild("Way").Add<StaticMesh>().Triangles = BuildWay();
        AddTeam(set, RobotPaint.Red, Reds, Blues);
        AddTeam(set, RobotPaint.Blue, Blues, Reds);

        var camera = WorldLight.AddCamera(set.AddChild("Camera"));
        camera.Subject = set;
        camera.Still = true;
        camera.Samples = 4;
        camera.FieldOfView = Opening;
        camera.Screen = picture;
        camera.KeepWidthBelow = Narrowest;
        camera.Node.LocalPosition = From;
        camera.LookAt(To);
    }

    static RobotModel AddRobot(Node set, Vector2 at, float turn)
    {
        var robot = set.AddChild("Robot").Add<RobotModel>();
        robot.Node.LocalPosition = new(at.X, 0, at.Y);
        robot.Node.Rotation = Node.Turned(0, turn);
        return robot;
    }

    static void AddTeam(Node set, RobotPaint paint, Vector2[] spots, Vector2[] opponents)
    {
        foreach (var spot in spots)
        {
            var way = opponents.FirstOrDefault() - spot;
            var robot = AddRobot(set, spot, float.RadiansToDegrees(MathF.Atan2(way.X, way.Y)));
            robot.Paint = paint;
            robot.Lights.Set(Color.From(paint.TeamColor));
        }
    }

    Triangles BuildWay()
    {
        var mesh = new MeshBuilder();
        foreach (var (from, to) in Way.Zip(Way.Skip(1)))
        {
            Vector2 middle = (from + to) / 2, along = to - from;
            var place = Pose.At(middle.X, WayHeight, middle.Y, turn: float.RadiansToDegrees(MathF.Atan2(along.X, along.Y)));
            mesh.Box(place, WayWidth, WayHeight, along.Length() + WayWidth, WayColor.Rgb);
        }
        var way = new Triangles();
        way.Add(mesh.Build(), Matrix4x4.Identity, Light.None);
        return way;
    }

    Triangles BuildBoards()
    {
        var boards = new Triangles();
        float turn = float.RadiansToDegrees(MathF.Atan2(To.X - From.X, To.Z - From.Z));
        foreach (var (sign, spot) in Signs.Zip(Spots))
            BoardShape.Add(boards, new(MarkerIds.Of(sign), spot.X, spot.Y, turn, BoardHeight));
        return boards;
    }
}
