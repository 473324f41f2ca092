using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.World;

namespace Wheelhouse.Workbench;

/// <summary>Views of the robot and its arena, set up to judge their look.</summary>
sealed class WorldPages : IPageList
{
    public IEnumerable<Page> Pages =>
    [
        new("Drive", LivePicture) { Walk = Walk.Once, InShortBench = true },
        Picture("Duel", Duel) with { InShortBench = true },
        Picture("DriveForward", (use, picture) => Drive(use, picture, forward: 1)),
        Picture("DriveSideways", (use, picture) => Drive(use, picture, right: -1)),
        Picture("DriveTurn", (use, picture) => Drive(use, picture, turn: 0.25f)),
        Picture("Beam", Beam),
        Picture("Robots", Robots),
        Picture("ArenaTop", ArenaTop) with { InShortBench = true },
        Picture("Chase", Chase),
        Picture("Skills", Skills),
        Picture("DuelSide", DuelSide),
    ];

    /// <summary>A page that is one picture over the whole window, with no text or widget for the walk to check.</summary>
    public static Page Picture(string name, Action<Headless, Image> fill) => new(name, use =>
    {
        var picture = use.ToEmptyCanvas().AddChild("Picture");
        picture.Fill();
        fill(use, picture.Add<Image>());
    })
    { Walk = Walk.Never };

    static void LivePicture(Headless use)
    {
        use.Scene.Open("LivePicture", use.ToEmptyCanvas());
        AllowMoving();
        for (int i = 0; i < 80; i++)
        {
            ControllerFactory.Current.SendPose(0.8f, 0.6f, 0, -0.08f, true, true);
            use.Run();
        }
    }

    /// <summary>The simulated robot's own view of an opponent, with a hundred beads in the air.</summary>
    static void Duel(Headless use, Image picture)
    {
        UnRealController.Instance!.CreateConnect("VirtualRobot", "Simulator");
        use.Seconds(1);
        VirtualCamera.Instance!.Camera.Screen = picture;
        var robot = UnRealController.Instance.GetVirtualRobot()!;
        var other = robot.Node.Parent!.AddChild("Opponent").Add<VirtualRobot>();
        other.Node.LocalPosition = robot.Node.WorldPosition + new Vector3(0.5f, 0, 1.6f);
        other.Node.Rotation = Node.Turned(0, 200);
        robot.Machine.Model.Paint = RobotPaint.Red;
        other.Machine.Model.Paint = RobotPaint.Blue;
        robot.Node.Parent.Add<Volley>();
        foreach (var fighter in (VirtualRobot[])[robot, other])
        {
            fighter.HP = fighter.MaxHP = 1e6f;
            fighter.Node.Add<AIController>().Type = AIController.ControlType.AI;
        }
        use.Seconds(1.5f);
    }

    /// <summary>Red with its claw, blue from the side, blue with a player's lights, and the shape for far away.</summary>
    static void Robots(Headless use, Image picture)
    {
        RobotModel Stage(int column, int row, RobotPaint paint, float turn)
        {
            var node = picture.Node.AddChild("Stage");
            var size = Canvas.Reference / 2;
            node.Place(column * size.X, row * size.Y, size.X, size.Y);
            node.Add<Image>();
            var stage = node.Add<RobotStage>();
            stage.View = StageView.CalibrationSide;
            stage.Turn = turn;
            stage.Robot.Paint = paint;
            return stage.Robot;
        }
        Stage(0, 0, RobotPaint.Red, -75).Claw = true;
        Stage(1, 0, RobotPaint.Blue, 35);
        Stage(0, 1, RobotPaint.Blue, -10).Lights.Set(LightTint.Players[2]);
        Stage(1, 1, RobotPaint.Red, -65).FarAway = 0;
        use.Run(2);
    }

    /// <summary>The arena as a spectator sees it, without the hall.</summary>
    static void ArenaTop(Headless use, Image picture)
    {
        var world = Build(use);
        world["Arena/Hall"].Active = false;
        foreach (var start in ArenaPlan.Starts.Take(16).Where((_, i) => i % 2 == 0))
            Robot(world, start.Z < 0 ? RobotPaint.Red : RobotPaint.Blue, start.X, start.Z, start.Turn);
        Look(world, picture, new(5.2f, 11.5f, 0), new(0.28f, 0, 0), 38).Fog = WorldLight.Haze with { End = 60 };
        use.Seconds(0.5f);
    }

    static void Chase(Headless use, Image picture)
    {
        var world = Build(use);
        Robot(world, RobotPaint.Red, -0.4f, -3.9f, 8);
        Robot(world, RobotPaint.Blue, 1.1f, -1.4f, 210);
        var camera = world.AddChild("Camera").Add<VirtualCamera>();
        camera.Mode = CameraMode.TPV;
        camera.Camera.Screen = picture;
        use.Seconds(0.5f);
    }

    /// <summary>Beads, the flash at the muzzle and the one of a hit.</summary>
    static void DuelSide(Headless use, Image picture)
    {
        var world = Build(use);
        var red = Robot(world, RobotPaint.Red, -0.3f, -2.75f, 62);
        var blue = Robot(world, RobotPaint.Blue, 0.85f, -2.2f, 250);
        Look(world, picture, new(0.2f, 0.3f, -3.75f), new(0.25f, 0.2f, -2.4f), 50);
        red.Machine.TurnGimbal(-8, 0, seconds: 1);
        blue.Machine.TurnGimbal(10, 35, seconds: 1);
        use.Seconds(1.2f);
        for (int frame = 0; frame < 7; frame++)
        {
            foreach (var robot in (VirtualRobot[])[red, blue])
                if (frame % 2 == 0 && (robot == red || frame < 4)) robot.Machine.Burst(1);
            use.Run();
        }
    }

    /// <summary>The narrow beam, the pulse, a robot that is knocked out, and the arc that shows where beads fly.</summary>
    static void Skills(Headless use, Image picture)
    {
        var world = Build(use);
        var beaming = Robot(world, RobotPaint.Red, -0.3f, -3.1f, 30);
        var pulsing = Robot(world, RobotPaint.Blue, 0.1f, -1.9f, 200);
        Robot(world, RobotPaint.Red, 1.15f, -1.9f, 140).HP = 0;
        Robot(world, RobotPaint.Red, 1.3f, -2.7f, -42).Machine.ShowsAim = true;
        Look(world, picture, new(0.2f, 0.95f, -4.1f), new(0.35f, 0, -2.1f), 50);
        use.Seconds(1);
        pulsing.SendInfraredRay((int)SkillType.MagneticStorm, 6);
        use.Run(9);
        beaming.SendInfraredRay((int)SkillType.SkillDazzled, 1);
        use.Run(4);
    }

    /// <summary>The live picture after the sticks of the real controller were held for a second.</summary>
    static void Drive(Headless use, Image picture, float forward = 0, float right = 0, float turn = 0)
    {
        Watch(picture);
        AllowMoving();
        for (int i = 0; i < 60; i++)
        {
            ControllerFactory.Current.SendPose(forward, right, 0, turn, true, true);
            use.Run();
        }
    }

    /// <summary>The live picture, zoomed in on a target that the infrared beam hits.</summary>
    static void Beam(Headless use, Image picture)
    {
        var control = ControllerFactory.Current;
        Watch(picture);
        control.SendJudgeConfiguration($"1,1002,{(int)ZylGunType.Infrared},");
        control.SendCameraDigitalZoom(200, isSmooth: true);
        control.SendGimbalAbsoluteAnglePose(-9, 1, 0.5f);
        use.Seconds(1);
        control.SendGimbalAbsoluteAnglePose(6, 0, 0.5f);
        use.Seconds(1);
        control.SendWaterGunFire(1);
        use.Run(2);
    }

    /// <summary>The menu beneath the picture has put the robot to rest.</summary>
    static void AllowMoving() => ControllerFactory.Current.SendFunctionEnable(ZylQxEnableFunctionType.MovementControl, true);

    static void Watch(Image picture)
    {
        picture.Node.Add<ZylCamera>();
        // Within a frame, since the texture must be made on the window's thread
        picture.Scene.Post(() => ZylVideoController.Instance.startListenVideo((texture, _, _) => picture.Texture = texture));
    }

    static Node Build(Headless use)
    {
        var world = use.Scene.Root.AddChild("World");
        world.AddChild("Arena").Add<Arena>();
        return world;
    }

    static VirtualRobot Robot(Node world, RobotPaint paint, float x, float z, float turn)
    {
        var node = world.AddChild("Robot");
        node.LocalPosition = new(x, 0, z);
        node.Rotation = Node.Turned(0, turn);
        var robot = node.Add<VirtualRobot>();
        robot.Machine.Model.Paint = paint;
        return robot;
    }

    static Camera Look(Node world, Image picture, Vector3 from, Vector3 at, float fieldOfView)
    {
        var camera = WorldLight.AddCamera(world.AddChild("Camera"));
        camera.Node.LocalPosition = from;
        camera.FieldOfView = fieldOfView;
        camera.Screen = picture;
        camera.LookAt(at);
        return camera;
    }
}
