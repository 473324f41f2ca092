/*
 * Drives a simulated robot through a physics scene and checks where it ends up, what it hits and
 * what it feels. The constructor builds the arena, puts the robot on free floor, records its hits
 * and lets it settle for half a second. Tests then place it, give orders through Run, which
 * repeats them before each step, and read Place, Heading and Attitude. Sticks are shares of full
 * speed or full turn, +Z is ahead at turn 0 and +X is to the right.
 */
using System.Numerics;
using Engine;
using Engine.Fonts;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.World;

namespace App.Tests.Control;

public class SimulatedRobotTests
{
    readonly Scene scene = new(new() { Fonts = new FontFolder(static _ => { }), Report = static error => throw error });
    readonly List<ArmorHit> hits = [];
    readonly SimulatedRobot robot;

    public SimulatedRobotTests()
    {
        scene.Root.AddChild("Arena").Add<Arena>();
        robot = Add(new(6.3f, 0, 0));   // on free floor, beside the arena
        // Listens before the first step, so a blow during settling would be in hits too and would
        // fail the tests that count them.
        robot.Struck += hits.Add;
        Run(0.5f);
    }

    SimulatedRobot Add(Vector3 place, float turn = 0)
    {
        var node = scene.Root.AddChild("Robot");
        (node.LocalPosition, node.Rotation) = (place, Node.Turned(0, turn));
        return node.Add<SimulatedRobot>();
    }

    /// <summary>
    /// Steps the scene at 60 steps a second and gives the order before each one, so Run(0.5f) is 30
    /// orders and 30 steps. Without an order the robot gets no sticks at all, which is not the same
    /// as steering with zeros.
    /// </summary>
    void Run(float seconds, Action? order = null)
    {
        // Rounds because a product such as seconds * 60 can come out just below a whole number,
        // where a plain cast would lose a step.
        for (int i = (int)MathF.Round(seconds * 60); i > 0; i--)
        {
            order?.Invoke();
            scene.Step();
        }
    }

    Vector3 Place => robot.Node.WorldPosition;
    /// <summary>
    /// The chassis' direction: the head's yaw in the world less its yaw against the chassis. With
    /// the head at 90 and 90 aside, the chassis still points to 0.
    /// </summary>
    float Heading => robot.Attitude.Yaw - robot.Attitude.YawOpposite;

    /// <summary>
    /// Full stick is a speed of 1.5 and both axes add as a vector: 0.7 and 0.7 have length 0.99,
    /// which gives 1.485.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 1.5f)]
    [InlineData(-1, 0, 1.5f)]
    [InlineData(0, 1, 1.5f)]
    [InlineData(0, -0.5f, 0.75f)]
    [InlineData(0.7f, 0.7f, 1.485f)]
    public void Sticks_set_a_speed_any_way_and_without_them_it_stands(float forward, float right, float speed)
    {
        var start = Place;
        Run(1, () => robot.Steer(forward, right, 0, 0));
        var way = Vector3.Normalize(new(right, 0, forward));
        Assert.Equal(way * speed, robot.Body.Velocity, (a, b) => Vector3.Distance(a, b) < 0.03f);
        // Getting up to speed costs about 0.17 s of way, so a second at 1.5 covers some 1.245
        // instead of 1.5.
        Assert.Equal(speed * 0.83f, Vector3.Dot(Place - start, way), 0.08f);
        Assert.Equal(0, Heading, 1f);

        var released = Place;
        Run(0.7f);
        // It must neither stop dead nor roll on for long; after these 0.7 s it may not creep any
        // more.
        Assert.InRange(Vector3.Distance(released, Place), 0.05f, 0.35f);
        var stopped = Place;
        Run(1);
        Assert.Equal(stopped, Place, (a, b) => Vector3.Distance(a, b) < 0.001f);
        Assert.True(scene.Physics.Resting);
    }

    [Fact]
    public void The_chassis_follows_the_head_and_turns_on_the_spot()
    {
        // Only the head is steered; the chassis turns because it follows. The second run, with
        // sticks at zero, gives it time to catch up.
        Run(1, () => robot.Steer(0, 0, 0, 0.3f));
        Run(0.7f, () => robot.Steer(0, 0, 0, 0));
        Assert.Equal(87, robot.Attitude.Yaw, 1f);
        Assert.Equal(87, Heading, 2f);

        // Told by a program it turns under its head
        Run(1, () => robot.Drive(0, 0, 90));
        Run(0.5f);
        Assert.Equal(87, robot.Attitude.Yaw, 1f);
        Assert.Equal(180, Heading, 8f);
        Assert.Equal(new(6.3f, 0, 0), Place, (a, b) => Vector3.Distance(a, b) < 0.02f);
    }

    [Fact]
    public void The_head_turns_by_an_angle_and_back_and_no_further_than_its_cable()
    {
        // 60 degrees a second for 1.5 s make 90, and as the chassis stays put both yaws show the
        // same.
        robot.TurnGimbal(0, 60, seconds: 1.5f);
        Run(2);
        Assert.Equal(90, robot.Attitude.Yaw, 0.1f);
        Assert.Equal(90, robot.Attitude.YawOpposite, 0.1f);
        robot.TurnGimbal(90, 200);
        Run(2);
        // Compared without a tolerance, because the head is held exactly at its limits: 35 up and
        // 190 aside. The lower limit, -25, is checked the same way below.
        Assert.Equal((35, 190), (robot.Attitude.Pitch, robot.Attitude.YawOpposite));
        robot.ResetGimbal();
        Run(1.5f);
        Assert.Equal(0, robot.Attitude.YawOpposite, 0.3f);
        Assert.Equal(0, robot.Attitude.Pitch, 0.3f);
        Run(1, () => robot.Aim(-90, 0));
        Assert.Equal(-25, robot.Attitude.Pitch);
    }

    [Fact]
    public void It_drives_over_the_platform()
    {
        robot.Node.LocalPosition = new(0, 0, -4);
        // 2.6 s at 1.5, less the start, cover about 3.65, so from z = -4 it is near the middle of
        // the platform, 0.16 up. Two more seconds bring it down on the far side.
        Run(2.6f, () => robot.Steer(1, 0, 0, 0));
        Assert.Equal(0.16f, Place.Y, 0.01f);
        Run(2, () => robot.Steer(1, 0, 0, 0));
        Assert.Equal(0, Place.Y, 0.01f);
        Assert.InRange(Place.Z, 2, 3.5f);
        // Climbing the platform and coming down from it must not count as a collision.
        Assert.Empty(hits);
    }

    [Fact]
    public void It_creeps_up_a_ramp_and_stays_where_it_is_let_go()
    {
        robot.Node.LocalPosition = new(0, 0, -1.8f);
        // A tenth of the stick is 0.15 a second, so 5 s lead from -1.8 to about -1.05. The 3 s
        // with zero sticks then show that it doesn't slide back down.
        Run(5, () => robot.Steer(0.1f, 0, 0, 0));
        Run(3, () => robot.Steer(0, 0, 0, 0));
        Assert.InRange(Place.Z, -1.2f, -1);
        Assert.True(scene.Physics.Resting);
    }

    [Theory]
    [InlineData(6.3f, 0.3f, 180)]   // on its roof
    [InlineData(6.3f, 0.2f, 90)]    // on its side
    [InlineData(0.7f, 0.16f, 0)]    // with its right wheels over the platform's edge
    public void It_gets_back_on_its_wheels(float x, float height, float lean)
    {
        (robot.Node.LocalPosition, robot.Node.Rotation) = (new(x, height, 0), Node.Turned(0, 0, lean));
        // On its wheels from the start it could cover 8 * 0.15 = 1.2; asking for only 0.2 leaves
        // it the time to get up first.
        Run(8, () => robot.Steer(0, 0.1f, 0, 0));
        Assert.Equal(1, robot.Node.Up.Y, 0.01f);
        Assert.Equal(0, Place.Y, 0.01f);
        Assert.True(Place.X > x + 0.2f, $"{Place}");
    }

    /// <summary>Beside the wall, between a target and the low bar; and back.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void Whoever_drives_in_behind_a_target_and_looks_round_gets_out(int side)
    {
        // The second case is the first one turned half round the arena's centre: x and z change
        // sign and the robot faces 180 instead of 0.
        var target = ArenaPlan.Targets[0];
        List<string> stuck = [];
        foreach (float look in (float[])[80, 110, 140])
        {
            foreach (float seconds in (float[])[1.2f, 1.6f, 2])
            {
                // Places the robot anew for each of the nine pairs of look and seconds, so that
                // one that got stuck doesn't spoil the next.
                robot.PlaceAt(new("", (target.X + 0.15f) * side, (target.Z - 1.3f) * side, side > 0 ? 0 : 180));
                Run(0.8f, () => robot.Steer(0, -1, 0, 0));
                Run(seconds, () => robot.Steer(1, 0, 0, 0));
                // FullTurn is the turn of a full stick in degrees a second. Half a second at look
                // * 2 degrees a second adds up to look.
                Run(0.5f, () => robot.Steer(0, 0, 0, look * 2 / SimulatedRobot.FullTurn));
                var place = Place;
                // Tries all four ways in turn; it's stuck only if together they moved it less than
                // 0.5 from where it began.
                foreach (var (forward, right) in ((int, int)[])[(1, 0), (-1, 0), (0, 1), (0, -1)])
                    Run(1, () => robot.Steer(forward, right, 0, 0));
                // Collects failures instead of stopping at the first, so that the message lists
                // each pair that fails.
                if (Vector3.Distance(place, Place) < 0.5f) stuck.Add($"{look} {seconds}: {Place}");
            }
        }
        Assert.Equal("", string.Join('\n', stuck));
    }

    [Fact]
    public void Where_it_cannot_turn_after_its_head_it_drives_out()
    {
        PutIntoGap(look: 120);
        Run(3, () => robot.Steer(0, 1, 0, 0));
        // The walls reach from z = -1.5 to 1.5, so beyond 1.7 its centre has left the gap. Either
        // end will do.
        Assert.True(Math.Abs(Place.Z) > 1.7f, $"{Place}");
    }

    [Fact]
    public void As_soon_as_it_can_it_turns_after_its_head_again()
    {
        var walls = PutIntoGap(look: 90);
        Run(0.8f, () => robot.Steer(0, 1, 0, 0));
        // Shows that the walls do hold the chassis back, without which the turn after their
        // removal would prove nothing.
        Assert.InRange(robot.Attitude.YawOpposite, 60, 120);
        foreach (var wall in walls) wall.Destroy();
        Run(1.5f, () => robot.Steer(0, 1, 0, 0));
        Assert.Equal(0, robot.Attitude.YawOpposite, 5f);
    }

    /// <summary>Between two walls where it can't turn, with its head turned aside.</summary>
    Node[] PutIntoGap(float look)
    {
        // Walls 0.5 thick at 0.44 to either side have their faces at 0.19, which leaves a gap 0.38
        // wide.
        Node[] walls = [Wall(-0.44f), Wall(0.44f)];
        Run(0.5f, () => robot.Steer(0, 0, 0, look * 2 / SimulatedRobot.FullTurn));
        return walls;

        Node Wall(float aside)
        {
            var wall = scene.Root.AddChild("Wall");
            wall.LocalPosition = new(6.3f + aside, 0.25f, 0);
            wall.Add<BoxCollider>().Size = new(0.5f, 0.5f, 3);
            return wall;
        }
    }

    [Theory]
    [InlineData(15), InlineData(45), InlineData(60)]
    public void After_a_drive_along_a_wall_it_turns_after_its_head_again(float look)
    {
        var wall = scene.Root.AddChild("Wall");
        // The wall's face is at 5.87 + 0.25 = 6.12, only 0.18 from the robot's centre, so there's
        // little room to turn beside it.
        wall.LocalPosition = new(5.87f, 0.25f, 0);
        wall.Add<BoxCollider>().Size = new(0.5f, 0.5f, 12);
        robot.PlaceAt(new("", 6.3f, -4, 0));
        // Turns the head towards the wall by look within 0.4 s while driving: 45 degrees need
        // 112.5 a second.
        Run(0.4f, () => robot.Steer(1, 0, 0, -look / 0.4f / SimulatedRobot.FullTurn));
        Run(1.5f, () => robot.Steer(1, 0, 0, 0));
        Run(2, () => robot.Steer(0, 1, 0, 0));
        Assert.True(Place.X > 7, $"{Place}");
        Assert.Equal(0, robot.Attitude.YawOpposite, 2f);
    }

    /// <summary>It lies with its wheels against the wall.</summary>
    [Theory]
    [InlineData(-3.98f, 0.15f, -90)]
    [InlineData(3.98f, 0.15f, 90)]
    public void Thrown_against_a_wall_it_gets_up_beside_it(float x, float height, float lean)
    {
        (robot.Node.LocalPosition, robot.Node.Rotation) = (new(x, height, -3.2f), Node.Turned(0, 0, lean));
        // Zero sticks are given for 3 s to get up; only then does the test ask whether it can
        // drive.
        Run(3, () => robot.Steer(0, 0, 0, 0));
        Run(1, () => robot.Steer(0.5f, 0, 0, 0));
        Assert.Equal(1, robot.Node.Up.Y, 0.01f);
        Assert.Equal(0, Place.Y, 0.02f);
        Assert.InRange(Math.Abs(Place.X), 3, 3.85f);
        // Either way along the wall counts, as the way it faces after getting up isn't fixed.
        Assert.True(Math.Abs(Place.Z + 3.2f) > 0.3f, $"{Place}");
    }

    /// <summary>Its stern is past the middle of what one sees of the wall.</summary>
    [Theory]
    [InlineData(3.9f, 2.6f, -90)]
    [InlineData(-1.22f, -5.9f, 0)]
    public void Pressed_into_a_wall_it_drives_out(float x, float z, float turn)
    {
        robot.PlaceAt(new("", x, z, turn));
        Run(2, () => robot.Steer(1, 0, 0, 0));
        // Contains is needed besides the distance, or a robot pushed through the wall to the
        // outside would pass as well.
        Assert.True(ArenaPlan.Contains(Place) && Vector3.Distance(Place, new(x, 0, z)) > 1, $"{Place}");
    }

    /// <summary>The board reaches into its hull, where it shakes.</summary>
    [Theory]
    [InlineData(1, 0)]
    [InlineData(0, -1)]
    public void Lifted_onto_a_board_it_drives_away(float forward, float right)
    {
        // Needs the arena that the constructor made; First throws if there's none.
        scene.All<Arena>().First().SetBoards(ArenaPlan.Course);
        robot.PlaceAt(new("", -0.82f, 5.67f, 90, 0.35f));
        Run(8, () => robot.Steer(forward, right, 0, 0));
        // The height shows that it came down from 0.35 and the distance that it got away, so
        // shaking on the spot isn't enough.
        Assert.True(Place.Y < 0.2f && Vector3.Distance(Place, new(-0.82f, 0, 5.67f)) > 0.5f, $"{Place}");
    }

    /// <summary>The camera looks lower than the barrel does: beads fall to where it looks, the beam must be led there.</summary>
    [Theory]
    [InlineData(ZylGunType.WaterGun, 1)]
    [InlineData(ZylGunType.WaterGun, 3.5f)]
    [InlineData(ZylGunType.Infrared, 0.6f)]
    [InlineData(ZylGunType.Infrared, 8)]
    public void A_target_in_the_middle_of_the_picture_falls_and_rises_again(ZylGunType gun, float distance)
    {
        robot.TurnGimbal(10, 0, seconds: 1);
        // Waits a little longer than the turn takes, since the line of sight read next must not
        // move any more.
        Run(1.1f);
        var (eye, view) = RobotEye.View(robot.Model);
        var target = scene.Root.AddChild("Target");
        // Puts the disc on the eye's line of sight, whatever the distance, and not on the
        // barrel's.
        target.LocalPosition = eye + view * distance;
        target.Add<TargetDisc>();
        robot.Gun = gun;
        robot.Burst(1);
        Run(0.5f);
        // A fallen target has its collider off, so Enabled tells whether it stands. It's down half
        // a second after the shot and up again within 2.5 s more.
        Assert.False(target.Get<BoxCollider>()!.Enabled);
        Run(2.5f);
        Assert.True(target.Get<BoxCollider>()!.Enabled);
    }

    [Theory]
    [InlineData(ZylGunType.WaterGun)]
    [InlineData(ZylGunType.Infrared)]
    public void A_barrel_that_pokes_into_a_wall_shoots_nothing_behind_it(ZylGunType gun)
    {
        robot.Node.LocalPosition = new(0, 0, 5.7f);
        var target = scene.Root.AddChild("Target");
        target.LocalPosition = new(0, 0.2f, 7);
        target.Add<TargetDisc>();
        robot.Gun = gun;
        Run(2, () =>
        {
            robot.Steer(0.2f, 0, 0, 0);
            robot.Fire(true);
        });
        // Makes sure that the muzzle did get into the wall; otherwise a standing target would say
        // nothing.
        Assert.True(robot.Muzzle.WorldPosition.Z > 6);
        Assert.True(target.Get<BoxCollider>()!.Enabled);
    }

    [Theory]
    [InlineData(ZylGunType.WaterGun)]
    [InlineData(ZylGunType.Infrared)]
    public void Shots_hit_the_plate_that_they_were_aimed_at(ZylGunType gun)
    {
        var shooter = Add(new(6.3f, 0, 1.5f), 180);
        shooter.Gun = gun;
        int shots = 0;
        shooter.Shot += _ => shots++;
        Run(0.5f);
        Run(1, () =>
        {
            // Down to the front plate
            shooter.Aim((-5 - shooter.Attitude.Pitch) * 10, 0);
            shooter.Fire(true);
        });
        Assert.Equal(7, shots);
        // Fewer hits than shots are allowed, as the first ones leave while the barrel is still
        // coming down.
        Assert.InRange(hits.Count, 4, 7);
        Assert.All(hits, hit => Assert.Equal((2, shooter, ZylArmorUnderAttackType.Bullet), (hit.Plate, hit.By, hit.Kind)));
        // Letting go and pressing again before each step fires each time: 60 shots in 60 steps,
        // and 7 + 60 = 67. The pace of held fire doesn't limit single presses.
        Run(1, () =>
        {
            shooter.Fire(false);
            shooter.Fire(true);
        });
        Assert.Equal(67, shots);
    }

    [Fact]
    public void Blows_are_felt_leaning_is_not()
    {
        robot.Node.LocalPosition = new(0, 0, -5);
        Run(1.5f, () => robot.Steer(-1, 0, 0, 0));
        // Backing into the wall at full speed is one blow on plate 1, with no shooter. Pressing,
        // leaving and touching it again at a fifth of that speed must add none.
        Assert.Equal([(1, null, ZylArmorUnderAttackType.Collision)], hits.Select(hit => (hit.Plate, hit.By, hit.Kind)));
        Run(2, () => robot.Steer(-0.2f, 0, 0, 0));
        Run(0.5f, () => robot.Steer(0.2f, 0, 0, 0));
        Run(1, () => robot.Steer(-0.2f, 0, 0, 0));
        Assert.Single(hits);
    }

    [Fact]
    public void Lights_shine_blink_and_come_back()
    {
        var red = new Color(255, 0, 0);
        // One light from each of three groups: group 1 follows only the order for all, group 16
        // also the one for HeadLeft, and group 128 follows neither.
        var plate = robot.Model.Lights.All.First(light => light.Group == 1);
        var eye = robot.Model.Lights.All.First(light => light.Group == 16);
        var health = robot.Model.Lights.All.First(light => light.Group == 128);
        Color first = plate.Color, full = health.Color;
        robot.Shine(ZylLEDDeviceIDMask.All, red, 1000);
        // Comes after the order for all and replaces it for this group alone.
        robot.Shine(ZylLEDDeviceIDMask.HeadLeft, Color.Clear);
        Run(0.4f);
        Assert.Equal((red, Color.Clear, full), (plate.Color, eye.Color, health.Color));
        // The blink of 1000 ms is lit at 0.4 s and dark at 0.9 s.
        Run(0.5f);
        Assert.Equal(Color.Clear, plate.Color);
        robot.ResetLights();
        Run(0.5f);
        Assert.Equal((first, first), (plate.Color, eye.Color));
    }

    [Fact]
    public void Without_health_it_lies_still()
    {
        robot.Health = 0;
        bool shot = false;
        robot.Shot += _ => shot = true;
        Run(0.5f, () =>
        {
            // Sticks and trigger are all used, so that a single one still obeyed would show in the
            // shot, the pitch or the place.
            robot.Steer(1, 0, 1, 1);
            robot.Fire(true);
        });
        Assert.Equal((false, 0, true), (shot, robot.Attitude.Pitch, robot.Node["Explosion"].Shown));
        Assert.Equal(new(6.3f, 0, 0), Place, (a, b) => Vector3.Distance(a, b) < 0.001f);
        // A single point of health is enough to make it obey again.
        robot.Health = 1;
        Run(0.5f, () => robot.Steer(1, 0, 0, 0));
        Assert.True(Place.Z > 0.2f);
    }

    [Fact]
    public void Driving_and_shooting_takes_no_memory()
    {
        // A second robot in front of the first gives the shots something to hit, so hits are part
        // of what's measured.
        var other = Add(new(6.3f, 0, 2));
        void Play()
        {
            robot.Steer(0.1f, 0.3f * MathF.Sin((float)scene.Time), 0, 0.1f);
            robot.Fire(true);
            other.Fire(true);
        }
        // Four seconds of the same play come first, so that whatever grows with use has grown
        // before counting starts.
        Run(4, Play);
        long before = GC.GetAllocatedBytesForCurrentThread();
        // Passing Play creates a delegate after the count was read, so the limit can't be zero
        // here.
        Run(1, Play);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 200);   // what measuring takes
    }
}
