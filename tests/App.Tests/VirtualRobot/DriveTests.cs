/*
 * Drives the virtual robot through a RealController and checks where it goes, what it shoots and
 * what it reports. The constructor lets the controller connect before a test gives its first
 * order, because the tests count on a live link. Orders then go out through the controller,
 * Headless advances the simulated time, and results are read from Robot.Body or from Heard. Listen
 * fills Heard with one line per reported value, and tests clear it between steps to judge each
 * step alone.
 */
using System.Numerics;
using System.Reflection;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.World;
using static Wheelhouse.Bridge.ZylKeys;

namespace App.Tests.Virtual;

public sealed class DriveTests : RobotTest
{
    readonly RealController control;

    public DriveTests()
    {
        Scene.Root.Add<ZylControllerManager>();
        control = Scene.Root.Add<RealController>();
        Headless.Seconds(1);
        Assert.True(control.IsConnect);
    }

    Vector3 Place => Robot.Body.Node.WorldPosition;

    void Listen(params ZylKeys[] keys)
    {
        foreach (var key in keys) control.AddListener(key, values => Heard.Add($"{key} {string.Join(' ', values)}"));
        // Cleared after registering, so that whatever was heard up to then doesn't count as an
        // effect of the test.
        Heard.Clear();
    }

    [Fact]
    public void The_same_sticks_lead_to_the_same_place_whichever_controller_is_used()
    {
        Scene.Root.AddChild("Arena").Add<Arena>();
        var other = Scene.Root.AddChild("VirtualRobot");
        other.Add<VirtualRobot>();
        // Both robots begin at one local position, and start keeps it to prove later that they
        // moved: two robots that never left would agree as well.
        var start = other.LocalPosition = Robot.Body.Node.LocalPosition = new(-1.6f, 0, -2);
        other.Rotation = Robot.Body.Node.Rotation;
        var unreal = Scene.Root.Add<UnRealController>();
        unreal.CreateConnect("VirtualRobot", "none");
        Headless.Seconds(0.5f);

        float time = 0;
        Each(2, () =>
        {
            // One shared time grows by a frame per call, so both controllers get exactly the same
            // four numbers in each frame.
            time += 1 / 60f;
            foreach (var door in (IControl[])[control, unreal])
                door.SendPose(MathF.Cos(2 * time), 0.7f * MathF.Sin(3 * time), 0.1f, 0.35f * MathF.Sin(time), true, true);
        });
        Headless.Seconds(1);
        Assert.InRange(Vector3.Distance(Place, other.WorldPosition), 0, 0.01f);
        Assert.True(Vector3.Distance(Place, start) > 0.5f, $"{Place}");
    }

    [Fact]
    public void It_drives_on_at_a_speed_until_it_is_stopped()
    {
        var start = Place;
        control.SendUnderpanMove(0, -0.5f, 0);
        // Poses with both flags false must leave the speed order in force: at -0.5 for one second,
        // X has to change by -0.5, give or take 0.05.
        Each(1, () => control.SendPose(0, 0, 0, 0, false, false));
        control.SendUnderpanStop();
        Headless.Seconds(1);
        Assert.Equal(-0.5f, Place.X - start.X, 0.05f);
        control.SendUnderpanMove(0, 0, 90);
        Headless.Seconds(0.5f);
        Assert.True(Robot.Body.Node.Forward.X < -0.3f);   // to the left
    }

    [Fact]
    public void It_stands_still_once_the_link_is_lost()
    {
        control.SendUnderpanMove(0.5f, 0, 0);
        control.SendGimbalSpeedPose(20, 1);
        control.SendWaterGunFire(6);
        Headless.Seconds(0.5f);
        Robot.Drop();
        int shots = 0;
        // Subscribed after the link is dropped, so shots from the earlier fire order don't count,
        // while those during the gap or after Restore do.
        Robot.Body.Shot += _ => shots++;
        Each(1, () => control.SendPose(1, 0, 0, 1, true, true));
        // Taken after a full second without a link, which leaves time to come to rest. From here
        // on nothing may change, so neither the old orders nor the poses sent meanwhile may take
        // effect once the link is back.
        var (place, looks) = (Place, Robot.Body.Attitude.Yaw);
        Robot.Restore();
        Headless.Seconds(1);
        Assert.InRange(Vector3.Distance(place, Place), 0, 0.001f);
        Assert.Equal(looks, Robot.Body.Attitude.Yaw, 0.1f);
        Assert.Equal(0, shots);
    }

    [Theory]
    [InlineData("1,1031,0,")]
    [InlineData("1,1032,0,")]
    public void Walls_cost_no_health_where_the_rules_count_none(string rules)
    {
        control.SendJudgeConfiguration(rules);
        Listen(ZylArmorUnderAttack);
        // Two seconds of driving against the wall give a single report, with damage 0, and health
        // stays at 1.
        Each(2, () => control.SendPose(-1, 0, 0, 0, true, false));
        Assert.Equal(["ZylArmorUnderAttack 1 0 -1 Collision"], Heard);
        Assert.Equal(1, Robot.Body.Health);
    }

    /// <summary>A key that is used in a way that it doesn't allow, or read as another class than its own, raises an error.</summary>
    [Fact]
    public void Every_order_is_taken_and_every_value_can_be_told()
    {
        foreach (var key in Enum.GetValues<ZylKeys>().Where(RobotValues.Knows))
        {
            Listen(key);
            Robot.Push(key, "{}");
            control.PullValue(key, static _ => { });
        }
        int words = 0;
        Robot.Heard += _ => words++;
        // Reflection picks the orders, so a new public void method of RealController is checked
        // without being named here, unless it takes a key or is listed in leftOut.
        var orders = typeof(RealController).GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly)
            .Where(method => method.ReturnType == typeof(void)
                && !method.GetParameters().Any(part => part.ParameterType == typeof(ZylKeys)));
        // Pictures need the album, which needs a screen; markers are set up without a key, and the bridge links by itself
        string[] leftOut =
            [nameof(control.TakePhoto), nameof(control.StartRecordVideo), nameof(control.SetUpMarkers), nameof(control.CreateConnect)];
        foreach (var order in orders.Where(order => !leftOut.Contains(order.Name)))
        {
            // Counted anew for each order, or the words of an earlier one would hide an order that
            // sends nothing.
            words = 0;
            order.Invoke(control, [.. order.GetParameters().Select(part => Sample(part.ParameterType))]);
            Headless.Run(3);
            Assert.True(words > 0, order.Name);
        }

        // Makes an argument for a parameter type: text and int get fixed values, callbacks get
        // null, and other types are created without arguments, which gives 0 for a float and false
        // for a bool.
        static object? Sample(Type type) => type == typeof(string) ? "1," : type == typeof(int) ? 1
            : type.IsSubclassOf(typeof(Delegate)) ? null : Activator.CreateInstance(type);
    }

    /// <summary>The corner of cover as high as a robot, and the side of a bar that reaches only up to its armour.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void It_slides_along_cover(bool low)
    {
        var cover = ArenaPlan.Covers.First(cover => cover.Low == low);
        // The start lies 0.22 outside the cover's side, and side gives the turn its sign so that
        // the robot heads into the cover from either side: -1 when it stands at the greater X, 1
        // when at the smaller.
        var (x, z, side) = low
            ? (cover.X + cover.Depth / 2 + 0.22f, cover.Z, -1)
            : (cover.X - cover.Width / 2 - 0.22f, cover.Z - 0.16f, 1);
        List<string> ends = [];
        // Five distances and two angles make ten runs, each starting afresh with PlaceAt, so a run
        // that got stuck doesn't spoil the next.
        foreach (float ahead in (float[])[0.45f, 0.3f, 0.2f, 0.1f, 0])
        {
            foreach (float turn in (float[])[8, 16])
            {
                Robot.Body.PlaceAt(new("", x, z - ahead, turn * side));
                for (int frame = 0; frame < 180; frame++)
                {
                    Robot.Body.Steer(0.7f, 0, 0, 0);
                    Headless.Run();
                }
                // A run fails if it ends less than 0.5 beyond z. Failures are gathered rather than
                // asserted at once, so the message names each bad start and how far it got.
                if (Place.Z < z + 0.5f) ends.Add($"{ahead} {turn}: {Place.Z - z:F2}");
            }
        }
        Assert.Equal("", string.Join(", ", ends));
    }

    [Fact]
    public void It_turns_its_gimbal_and_tells_where_it_looks()
    {
        Listen(ZylGimbalAttitude);
        control.SendGimbalAnglePose(20, 0, 0.5f);
        Headless.Seconds(1);
        control.SendGimbalAbsoluteAnglePose(-45, 1, 0.5f);
        Headless.Seconds(1);
        Assert.Equal((20, -45), (MathF.Round(control.GetGimbalAttitude().Pitch), MathF.Round(control.GetGimbalAttitude().YawOpposite)));
        // Two seconds are about 120 frames, so the upper bound of 60 demands fewer reports than
        // frames. Once the gimbal rests, the next second must bring none.
        Assert.InRange(Heard.Count, 10, 60);
        Heard.Clear();
        Headless.Seconds(1);
        Assert.Empty(Heard);
    }

    [Fact]
    public void It_shoots_by_the_rules_and_feels_what_it_runs_into()
    {
        Listen(ZylVyrmekWaterGunShootFrequency, ZylArmorUnderAttack, ZylVyrmekSystemTotalHP, ZylVyrmekSystemCurrentHP);
        control.SendJudgeConfiguration("3,1002,1,1004,1200,1005,100,0,0,");
        Headless.Run(2);
        Assert.Equal(ZylGunType.Infrared, Robot.Body.Gun);
        Assert.Equal(["ZylVyrmekSystemTotalHP 1200", "ZylVyrmekSystemCurrentHP 1200"], Heard);
        Heard.Clear();
        control.GunLock = false;
        // The order is repeated in each frame of 0.2 seconds, about twelve times, yet only two
        // shots may be reported: the robot limits the rate, not the caller.
        Each(0.2f, () => control.SendFire(1));
        Assert.Equal(["ZylVyrmekWaterGunShootFrequency 1", "ZylVyrmekWaterGunShootFrequency 1"], Heard);
        Heard.Clear();
        Each(2, () => control.SendPose(-1, 0, 0, 0, true, false));
        // The same drive against the wall as without collision damage, but here it costs 10 of
        // 1200, and the hit is told before the new health of 1190.
        Assert.Equal(["ZylArmorUnderAttack 1 10 -1 Collision", "ZylVyrmekSystemCurrentHP 1190"], Heard);
        control.SendKill();
        Headless.Run(2);
        Assert.Equal(0, Robot.Body.Health);
    }
}
