using System.Numerics;
using Engine;

namespace Wheelhouse.Control;

/// <summary>
/// The robot on its stage, shown in the image beside this component. Camera and light stand still while the robot turns,
/// so it is always well lit.
/// </summary>
public sealed class RobotStage : Component
{
    const float SwingSeconds = 16, SwingAngle = 30;

    /// <summary>Full-screen views show the same width on every screen; taller ones show more above and below.</summary>
    const float Wide = 16 / 9f;

    Node stage = null!;

    public StageView View { get; set => Change(ref field, value); }

    /// <summary>What the robot lies on.</summary>
    public StageSide Down { get; set => Change(ref field, value); }

    /// <summary>Degrees that the robot is turned from its pose.</summary>
    public float Turn { get; set; }

    public RobotModel Robot { get; private set; } = null!;
    public Camera Camera { get; private set; } = null!;

    protected override void OnCreate()
    {
        // Outside the canvas, in a space of its own, for as long as there is a picture of it
        stage = Scene.Root.AddChild("RobotStage");
        stage.Survive();
        var background = stage.AddChild("Background").Add<StaticMesh>();
        (background.Triangles, background.Surface) = (StageFloor.Background(), Surface.Flat);
        var floor = stage.AddChild("Floor").Add<StaticMesh>();
        (floor.Triangles, floor.Surface) = (StageFloor.Build(), Surface.Glow);
        Robot = stage.AddChild("Robot").Add<RobotModel>();
        Robot.Glances = true;
        // A little way on, so that the bright rollers show
        foreach (var wheel in Robot.Node["Wheels"].Children) wheel["Model"].Rotation = Node.Turned(25, 0);
        Camera = stage.AddChild("Camera").Add<Camera>();
        (Camera.Subject, Camera.Screen, Camera.Light, Camera.Samples) = (stage, Node.Get<Image>(), WorldLight.Stage, 4);
        Pose();
    }

    protected override void OnEnable() => stage.Active = true;
    protected override void OnDisable() => stage.Active = false;
    protected override void OnDestroy() => stage.Destroy();
    protected override void OnUpdate(float seconds) => Place();

    void Change<T>(ref T field, T value)
    {
        field = value;
        if (stage is not null) Pose();
    }

    void Pose()
    {
        var pose = StagePose.Of(View);
        Camera.Node.LocalPosition = pose.Camera;
        Camera.LookAt(pose.Target);
        Camera.FieldOfView = pose.Opening;
        Camera.KeepWidthBelow = View <= StageView.Result ? Wide : 0;
        Robot.Node["Gimbal"].Rotation = Node.Turned(0, pose.Wheelhouse + StageLie.Of(Down).Wheelhouse);
        Robot.Node["Gimbal/Node"].Rotation = Node.Turned(-pose.Barrel, 0);
        Place();
    }

    void Place()
    {
        var lie = StageLie.Of(Down);
        float swing = View == StageView.Menu ? SwingAngle * MathF.Sin((float)(Scene.Time / SwingSeconds % 1) * MathF.Tau) : 0;
        lie.Place(Robot.Node, (Down == StageSide.Wheels ? StagePose.Of(View).Turn : lie.Turn) + Turn + swing);
    }
}
