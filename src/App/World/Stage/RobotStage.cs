using System.Numerics;
using Engine;

namespace Wheelhouse.World;

/// <summary>
/// The robot on its stage, shown in the image beside this component. Cameras and light stand still while the robot turns,
/// so it is always well lit.
/// </summary>
public sealed class RobotStage : Component
{
    const float SwingSeconds = 16, SwingAngle = 30;

    /// <summary>Full-screen views show the same width on every screen; taller ones show more above and below.</summary>
    const float Wide = 16 / 9f;

    /// <summary>Pictures on the lab's cards show the same width from this shape on; taller ones show more above and below.</summary>
    const float Card = 1.3f;

    /// <summary>Metres that the robot takes with shadow and lights, however it lies and turns: radii on the floor and up there.</summary>
    const float Foot = 0.28f, Head = 0.20f, High = 0.40f;

    /// <summary>Turns of the wheels while the robot turns once on the spot. A whole number, so that they stand as before then.</summary>
    const float Rolling = 4;

    /// <summary>A little way on, so that the bright rollers show.</summary>
    const float WheelsAtRest = 20;

    const string FadeToEllipse = """
        gl_FragColor = texture2D(picture, place) * color * (1.0 - smoothstep(0.55, 1.0, length(2.0 * place - vec2(1.0, 1.0))));
        """;

    [At(".")] readonly Image picture = null!;
    Node stage = null!, gimbal = null!, head = null!, gun = null!;
    Node frontLeft = null!, frontRight = null!, backLeft = null!, backRight = null!;
    Camera floorCamera = null!;
    (Vector2 Size, float Unit) framed;
    double began;

    public StageView View { get; set => Change(ref field, value); }

    /// <summary>
    /// Whether the stage is inside a page: then it has no background, and its floor fades out to an ellipse. Set before it is shown.
    /// </summary>
    public bool Fades { get; set; }

    /// <summary>What the robot lies on.</summary>
    public StageSide Down { get; set => Change(ref field, value); }

    /// <summary>Degrees that the robot is turned from its pose.</summary>
    public float Turn { get; set; }

    /// <summary>A photograph: drawn once, and then costs nothing. Set it before the stage shows.</summary>
    public bool Frozen { get; set; }

    public RobotGesture Gesture { get; set; }

    public RobotModel Robot { get; private set; } = null!;

    /// <summary>Lies over the floor. Where nothing covers the robot it can stand in front of all, which then needs no drawing.</summary>
    public Image RobotPicture { get; private set; } = null!;

    public Camera Camera { get; private set; } = null!;

    /// <summary>Tints the part that a page speaks of, or gives it its own colours back.</summary>
    public void Point(RobotPart part, bool isMeant) => Robot.Mark(part, isMeant ? Scene.Templates.Theme.Color("accent.high") : null);

    protected override void OnCreate()
    {
        // Outside the canvas, in a space of its own, for as long as there is a picture of it
        stage = Scene.Root.AddChild("RobotStage");
        stage.Survive();
        var set = stage.AddChild("Set");
        var background = set.AddChild("Background").Add<StaticMesh>();
        background.Triangles = StageFloor.Background();
        background.Surface = Surface.Flat;
        var floor = set.AddChild("Floor").Add<StaticMesh>();
        floor.Triangles = StageFloor.Build();
        floor.Surface = Surface.Glow;
        Robot = stage.AddChild("Robot").Add<RobotModel>();
        Robot.Glances = !Frozen;
        gimbal = Robot.Node["Gimbal"];
        head = Robot.Node["Gimbal/Node"];
        gun = Robot.Node["Gimbal/Node/Gun"];
        frontLeft = Robot.Node["Wheels/Wheel_FL/Model"];
        frontRight = Robot.Node["Wheels/Wheel_FR/Model"];
        backLeft = Robot.Node["Wheels/Wheel_BL/Model"];
        backRight = Robot.Node["Wheels/Wheel_BR/Model"];

        // Only the robot is drawn in each frame, and only as much of the picture as it takes
        RobotPicture = Node.AddChild("Robot").Add<Image>();
        RobotPicture.Hit = false;
        RobotPicture.Radius = picture.Radius;
        floorCamera = AddCamera("FloorCamera", set, picture);
        floorCamera.Still = floorCamera.Flat = true;
        if (Fades)
        {
            background.Enabled = false;
            floorCamera.Background = Color.Clear;
        }
        Camera = AddCamera("Camera", Robot.Node, RobotPicture);
        Camera.Whole = picture;
        Camera.Light = WorldLight.Stage;
        Camera.Background = Color.Clear;
        Camera.Still = Frozen;
        Camera.Samples = 4;   // the floor's lines have soft edges of their own
        Pose();
    }

    protected override void OnEnable()
    {
        stage.Active = true;
        began = Scene.Time;
    }

    protected override void OnDisable() => stage.Active = false;
    protected override void OnDestroy() => stage.Destroy();
    protected override void OnUpdate(float seconds) => Place();

    protected override void OnLateUpdate(float seconds)
    {
        RobotPicture.Color = picture.Color;
        if (framed != (Node.Size, Node.Canvas!.Unit)) Frame();
    }

    protected override void OnDraw(IGraphics graphics)
    {
        if (Fades) picture.Look ??= Own(graphics.CreateLook(FadeToEllipse));
    }

    Camera AddCamera(string name, Node subject, Image screen)
    {
        var camera = stage.AddChild(name).Add<Camera>();
        camera.Subject = subject;
        camera.Screen = screen;
        return camera;
    }

    void Change<T>(ref T field, T value)
    {
        field = value;
        if (stage is not null) Pose();
    }

    void Pose()
    {
        var pose = StagePose.Of(View);
        foreach (var camera in (ReadOnlySpan<Camera>)[floorCamera, Camera])
        {
            camera.Node.LocalPosition = pose.Camera;
            camera.LookAt(pose.Target);
            camera.FieldOfView = pose.Opening;
            camera.KeepWidthBelow = View is <= StageView.Result or StageView.Armour or StageView.Calibration ? Wide
                : View <= StageView.Introduction ? Card : 0;
        }
        Place();
        Frame();
    }

    void Place()
    {
        var (pose, lie) = (StagePose.Of(View), StageLie.Of(Down));
        // Begins with a look at whoever has come
        float swing = View == StageView.Menu ? -SwingAngle * MathF.Cos((float)((Scene.Time - began) / SwingSeconds % 1) * MathF.Tau) : 0;
        float moved = swing + Gesture.Turn, turn = (Down == StageSide.Wheels ? pose.Turn : lie.Turn) + Turn + moved;
        lie.Place(Robot.Node, turn);
        Robot.Node.LocalPosition += new Vector3(0, Gesture.Hop, 0);
        float roll = Rolling * moved;
        frontLeft.Rotation = backLeft.Rotation = Node.Turned(WheelsAtRest + roll, 0);
        frontRight.Rotation = backRight.Rotation = Node.Turned(WheelsAtRest - roll, 0);

        float usual = pose.Head + lie.Head, camera = float.RadiansToDegrees(MathF.Atan2(pose.Camera.X, pose.Camera.Z));
        float toWatcher = MathF.IEEERemainder(camera - turn - usual, 360);   // the shorter way round
        gimbal.Rotation = Node.Turned(0, usual + Gesture.Look * toWatcher + Gesture.Aside);
        head.Rotation = Node.Turned(Gesture.Nod - pose.Barrel, 0);
        gun.Rotation = Node.Turned(-Gesture.Salute, 0);
        Robot.EyesOpen = 1 - Gesture.Sleep;
        Robot.Lights.Dark = Gesture.Dark;
    }

    /// <summary>Puts the robot's picture round the place where the robot is, on whole pixels.</summary>
    void Frame()
    {
        framed = (Node.Size, Node.Canvas!.Unit);
        Vector2 low = Vector2.One, high = default;
        // To be calibrated it lies on its side, where mast and shadow reach further out.
        float foot = View == StageView.Calibration ? 1.3f * Foot : Foot;
        for (int i = 0; i < 32; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 16);
            var at = Camera.Locate(i < 16 ? new(foot * sin, 0, foot * cos) : new(Head * sin, High, Head * cos));
            low = Vector2.Min(low, at);
            high = Vector2.Max(high, at);
        }
        var pixels = framed.Size * framed.Unit;
        low = Floor(Vector2.Max(low, Vector2.Zero) * pixels) / framed.Unit;
        high = Floor(Vector2.Min(high, Vector2.One) * pixels) / framed.Unit;
        RobotPicture.Node.Place(low.X, framed.Size.Y - high.Y, high.X - low.X, high.Y - low.Y);
    }

    static Vector2 Floor(Vector2 at) => new(MathF.Floor(at.X), MathF.Floor(at.Y));
}
