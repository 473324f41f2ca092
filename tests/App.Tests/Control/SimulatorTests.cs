/*
 * Plays the simulator through the app's own controller, as its pages would, without a window. The
 * constructor starts the app at its screens and fetches the controller; Enter then connects to the
 * simulated robot, which takes some frames. After that, tests send orders through control or
 * directly to robots made with Add, let time pass with Headless or Each, and compare what
 * listeners wrote to heard with what the robot did. Orders take effect only as frames run, so
 * checks come after them.
 */
using System.Numerics;
using App.Tests.Frame;
using Engine;
using Wheelhouse;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.World;
using static Wheelhouse.Bridge.ZylKeys;

namespace App.Tests.Control;

public sealed class SimulatorTests : FrameTest
{
    readonly UnRealController control;
    readonly List<string> heard = [];

    public SimulatorTests()
    {
        Start(Wired.Screens);
        Headless.Seconds(2);
        control = (UnRealController)ControllerFactory.GetControl(ConnectMode.UnReal)!;
    }

    /// <summary>
    /// Asked anew each time, because connecting to another robot changes the answer.
    /// </summary>
    VirtualRobot Robot => control.GetVirtualRobot()!;

    /// <summary>
    /// Connecting drops the old connection at once and makes the new one only in later frames, so
    /// IsConnect is false right after the call and true ten frames on.
    /// </summary>
    void Enter()
    {
        control.CreateConnect("VirtualRobot", "Simulator");
        Assert.False(control.IsConnect);
        Headless.Run(10);
        Assert.True(control.IsConnect);
    }

    /// <summary>
    /// Writes one entry for each message with its values parted by spaces, so three values read
    /// like "3 15 -1".
    /// </summary>
    void Hear(object?[] values) => heard.Add(string.Join(" ", values));

    VirtualRobot Add(string name, Vector3 place, float turn = 0)
    {
        var node = Scene.Root.AddChild(name);
        (node.LocalPosition, node.Rotation) = (place, Node.Turned(0, turn));
        return node.Add<VirtualRobot>();
    }

    [Fact]
    public void It_is_found_and_kept_until_another_one_is_found()
    {
        Assert.True(control.IsConnect);
        control.AddListener(ZylVyrmekSystemCurrentHP, Hear);
        control.SendPose(1, 0, 0, 0, true, false);
        control.CreateConnect("Nobody", "Simulator");
        Enter();
        control.CreateConnect("VirtualRobot", "Simulator");
        Headless.Run(10);
        // Entering the simulator a second time must not leave two arenas in the scene.
        Assert.Single(Scene.All<Arena>());
        var first = Robot;
        // No robot has this name, so the search finds nothing and the robot at hand stays
        // connected.
        control.CreateConnect("Robot", "none");
        Headless.Seconds(1);
        Assert.Same(first, Robot);
        Assert.True(control.IsConnect);
        control.CreateConnect("Robot-3", "none");
        // The search for Robot-3 is still open when this robot appears under another name.
        // BattleBegin(2, 3) leaves it as Robot-3 with role 3, and the controller goes over to it
        // without a new call.
        Add("Other", new(2, 0, -4)).BattleBegin(2, 3);
        Headless.Seconds(0.2f);
        Assert.Equal((3, 0, "Robot-3"), (Robot.RoleID, Robot.TeamID, Robot.Node.Name));
    }

    [Fact]
    public void It_tells_what_a_real_robot_would()
    {
        Enter();
        foreach (var key in (ZylKeys[])[ZylVyrmekSystemCurrentHP, ZylVyrmekSystemTotalHP, ZylArmorUnderAttack, ZylCameraDigitalZoomFactor])
            control.AddListener(key, Hear);
        object?[] attitude = [];
        // Keeps a copy of the newest values, so the check doesn't depend on what the sender does
        // with its array.
        control.AddListener(ZylGimbalAttitude, values => attitude = [.. values]);
        int shots = 0;
        control.AddListener(ZylVyrmekWaterGunWaterGunFire, _ => shots++);
        control.SendGimbalAnglePose(20, 0, 0.5f);
        control.SendWaterGunFire(4);
        control.SendCameraDigitalZoom(200, isSmooth: true);
        Headless.Seconds(1);
        Assert.Equal(4, shots);
        Assert.Equal([20, 2, 0], attitude.Select(value => MathF.Round((float)value!)));
        control.SendKill();
        control.SetRobotState(RobotState.BadInjured);
        Robot.Node["Armor3"].Get<VirtualArmor>()!.Hit(15.7f, null);
        // In order: the zoom, told once although it's smooth; no health after the kill; then 800
        // and, after the hit, 750. The last entry is plate 3, the force 15.7 cut to 15, and -1 for
        // having no shooter.
        Assert.Equal(["200", "0", "800", "750", "3 15 -1"], heard);
        // Asks for the present value instead of waiting for a change, and the answer comes to the
        // same listener.
        control.GetAvailableValue(ZylVyrmekSystemCurrentHP, Hear);
        Assert.Equal("750", heard[^1]);
    }

    [Fact]
    public void Sticks_speeds_and_locks_reach_it()
    {
        Enter();
        Each(1, () => control.SendPose(1, 0, 0, 0, true, false));
        Assert.Equal(1.5f, Robot.Machine.Body.Velocity.Length(), 0.05f);
        // The lock stops the sticks only: the same pose now brings it to a stand, while the
        // underpan orders below still move it.
        control.ControlLock = true;
        Each(1, () => control.SendPose(1, 0, 0, 0, true, false));
        Assert.Equal(0, Robot.Machine.Body.Velocity.Length(), 0.05f);
        var start = Robot.Node.WorldPosition;
        control.SendUnderpanMove(0, 0.5f, 0);
        Headless.Seconds(1);
        control.SendUnderpanStop();
        Headless.Seconds(1);
        // Half a unit a second for one second, to the right, which is +X while it faces +Z.
        Assert.Equal(0.5f, Vector3.Distance(start, Robot.Node.WorldPosition), 0.05f);
        Assert.True(Robot.Node.WorldPosition.X > start.X);

        // A cockpit's idle sticks don't keep a program from turning it
        control.SendUnderpanMove(0, 0, 90);
        Each(0.5f, () => control.SendPose(0, 0, 0, 0, false, false));
        // A positive turn goes towards -X here. At least 18 degrees of the 45 asked for in half a
        // second must have been turned.
        Assert.True(Robot.Node.Forward.X < -0.3f);
    }

    [Fact]
    public void Skills_reach_others_and_wear_off()
    {
        Enter();
        // The second robot stands right ahead of the first, in the way of its infrared ray.
        var (one, other) = (Add("Robot-1", new(6, 0, 0)), Add("Robot-2", new(6, 0, 1.2f)));
        one.RoleID = 1;
        other.Listener.Add(ZylVyrmekSystemUnderAbilitiesAttack, Hear);
        Headless.Seconds(0.5f);
        one.SendInfraredRay((int)SkillType.ReverseOperation, 1);
        one.SendInfraredRay((int)SkillType.MagneticStorm, 6);
        // Each entry is the sender's role, the skill's number and the second value sent. Being hit
        // only tells the listener; the skill starts with SendBuffActive.
        Assert.Equal(["1 2 1", "1 1 6"], heard);

        void Forward() => other.Move(50, 0, 0, 0, UnderpanMode.UnderpanModeYawFollow);
        other.SendBuffActive(1, (int)SkillType.ReverseOperation);
        Each(0.3f, Forward);
        // Driving forward from z = 1.2 takes it back below 1.15 while the skill is on.
        Assert.True(other.Node.WorldPosition.Z < 1.15f);
        other.SendBuffActive(1, (int)SkillType.MagneticStorm);
        other.SendBuffActive(1, (int)SkillType.BulletInvalid);
        // Counts from before the blocked time to the end, so shots fired despite BulletInvalid
        // would push the sum over its limit.
        int shots = 0;
        other.Machine.Shot += _ => shots++;
        float heading = other.Machine.Attitude.Yaw;
        Each(0.2f, () =>
        {
            Forward();
            other.Fire(1);
        });
        // The order has no turn in it, so the 100 to 130 degrees within 0.2 s come from the
        // magnetic storm.
        Assert.InRange(other.Machine.Attitude.Yaw - heading, 100, 130);
        // Waits until the skills have worn off; half a second of fire then gives 3 to 5 shots
        // again.
        Headless.Seconds(5);
        Each(0.5f, () => other.Fire(1));
        Assert.InRange(shots, 3, 5);
    }

    /// <summary>The one that stands still may stand any way round.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(45)]
    [InlineData(130)]
    public void An_opponent_finds_a_robot_and_wins(float turn)
    {
        Enter();
        var hunter = Add("Hunter", new(6.3f, 0, 0), 90);
        var driver = hunter.Node.Add<AIController>();
        driver.Type = AIController.ControlType.AI;
        var prey = Add("Prey", new(6, 0, 2.2f), turn);
        Headless.Seconds(10);
        // The prey does nothing, so full health for the hunter also means that it ran into nothing
        // on the way.
        Assert.Equal((0, 800), (prey.HP, hunter.HP));
    }

    [Fact]
    public void Keys_and_mouse_drive_it_without_a_cockpit()
    {
        Enter();
        Robot.Node.Add<AIController>().Type = AIController.ControlType.Control;
        var start = Robot.Node.WorldPosition;
        int shots = 0;
        Robot.Machine.Shot += _ => shots++;
        // Pressed once and never released, so the keys stay down for the whole second; the held
        // mouse button gives 7 shots.
        foreach (var key in (Key[])[Key.W, Key.S, Key.D, Key.MouseLeft]) Scene.Input.Press(key);
        Each(1, () => Scene.Input.Turn(new(2, 0)));
        var way = Robot.Node.WorldPosition - start;
        Assert.True(way.X > 0.1f && way.Z < -0.1f, $"{way}");   // S wins over W
        Assert.Equal(7, shots);
        Assert.InRange(Robot.Machine.Attitude.Yaw, 12, 20);
    }

    [Fact]
    public void The_camera_follows_a_robot_from_each_side()
    {
        Enter();
        Headless.Seconds(1);
        var camera = VirtualCamera.Instance!;
        // In the first view the camera hangs on the gimbal, so it moves and turns along with the
        // head.
        Assert.Equal(Robot.Node["Gimbal/Node"], camera.Node.Parent);
        Assert.Equal(0.29f, camera.Node.WorldPosition.Y, 0.01f);
        Assert.Equal(50.5f, camera.Camera.FieldOfView, 0.1f);
        control.SendCameraDigitalZoom(400, isSmooth: false);
        Headless.Run();
        Assert.Equal(11.3f, camera.Camera.FieldOfView, 0.1f);
        camera.Mode = CameraMode.TPV;
        // No frame has run since the mode was set, so the change must move the camera at once.
        Assert.Equal(0.57f, camera.Node.WorldPosition.Y, 0.02f);
        foreach (var (mode, zoom, angle) in new[] { (CameraMode.TPV, 400, 20), (CameraMode.None, 100, 80) })
        {
            camera.Mode = mode;
            control.SendCameraDigitalZoom(zoom, isSmooth: false);
            Headless.Run();
            Assert.Equal(angle, camera.Camera.FieldOfView);
        }
        camera.Mode = CameraMode.Fix;
        // Sliding sideways changes the direction to the robot, and a fixed camera has to keep
        // turning to have it in the middle.
        Each(1, () => control.SendPose(0, 1, 0, 0, true, false));
        var way = Vector3.Normalize(Robot.Node.WorldPosition - camera.Node.WorldPosition);
        Assert.Equal(1, Vector3.Dot(way, camera.Node.Forward), 0.001f);
    }

    [Fact]
    public void Its_camera_shows_the_arena_without_what_pictures_on_pages_are_made_of()
    {
        Enter();
        var root = Scene.Root["UIViewRoot"];
        var sketch = new Sketch();
        VirtualCamera.Instance!.Camera.Screen = root.AddChild("Live").Add<Image>();
        // Lets the arena settle first, since the two pictures are compared by their exact number
        // of triangles.
        Headless.Seconds(1);
        // Draws straight into a target of its own. This clears the sketch's Draws, so the sum
        // covers this picture alone.
        VirtualCamera.Instance.Camera.Draw(sketch, new Sketch.Paper(640, 360));
        int alone = sketch.Draws.Sum(draw => draw.Geometry.Triangles);
        root.AddChild("Card").Add<Image>().Node.Add<ArenaPicture>();
        // Gives the page's picture time to build its own models, which the second drawing must
        // leave out.
        Headless.Run(2);
        VirtualCamera.Instance.Camera.Draw(sketch, new Sketch.Paper(640, 360));
        Assert.Equal(alone, sketch.Draws.Sum(draw => draw.Geometry.Triangles));
    }

    [Fact]
    public void Each_photo_is_kept_once_in_the_album()
    {
        Enter();
        var screen = Scene.Root["UIViewRoot"].AddChild("Picture");
        screen.Width = 1280;
        screen.Height = 720;
        VirtualCamera.Instance!.Camera.Screen = screen.Add<Image>();
        // The camera needs a drawn picture before it can be photographed, so one step is made with
        // a graphics card.
        Scene.Step(new Sketch());
        control.TakePhoto();
        // Taken without a frame in between, so two photos of the same moment must still become two
        // files.
        control.TakePhoto();
        Headless.Run(3);
        var album = ZylControllerManager.Instance.GetLocalAlbumController();
        var photos = album.LoadAlbumFiles().ToList();
        Assert.Equal(2, photos.Count);
        album.DeleteFiles(photos);
        // Looks into subfolders too, so deleting a photo may leave nothing else of it behind.
        Assert.Empty(Directory.GetFiles(PathOf("Media"), "*", SearchOption.AllDirectories));
    }
}
