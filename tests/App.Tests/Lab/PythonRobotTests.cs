/*
 * Runs short Python programs on the simulated robot and compares what they print and report with
 * how its body moves, lights up and shoots. Run plays a program to its end, while Begin only
 * starts it, so that a test can step frames, look or interfere before Finish collects the output.
 * Time passes by simulated frames, 60 to the second, which lets durations be checked closely.
 * Where a test reads the report before the last, it is because the last one only says that the
 * program is idle.
 */
using System.Globalization;
using System.Numerics;
using Engine.Tests;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;
using static Wheelhouse.Bridge.ZylKeys;

namespace App.Tests.Lab;

/// <summary>What programs can make the robot do and feel.</summary>
public sealed class PythonRobotTests : RunTest
{
    /// <summary>
    /// The "# block" comments give the block ids that reports carry, and the prefixes variable_ and
    /// list_ mark the globals to be reported. The long list has 200 entries, more than a report
    /// takes, with "a" at even places and one random number at odd ones.
    /// </summary>
    const string Square = """
        import random
        def main():
            global variable_sides
            global list_empty
            global list_long
            variable_sides, list_empty, list_long = 0, [], ["a", random.random()] * 100
            for i in range(4):
                # block drive
                robot.drive(1)
                # block turn
                robot.turn(90)
                variable_sides += 1
        main()

        """;

    /// <summary>
    /// Positions are turned from metres into millimetres, so that one tolerance of 1.5 can serve
    /// for distance and degrees alike.
    /// </summary>
    const string InMillimetres = "*(1000 * way for way in robot.position()), robot.heading()";

    static float[] Numbers(string line) => [.. line.Split(' ').Select(word => float.Parse(word, CultureInfo.InvariantCulture))];

    [Theory]
    [InlineData("255, 0, 0", 1)]
    [InlineData("0, 0, 255", -1)]
    [InlineData("0, 0, 0", 0)]
    public void The_lights_colour_the_floor_that_the_camera_sees(string color, int redderThanBlue)
    {
        // The wait keeps the program running, and with it the lights, while the test looks after
        // one second.
        Begin($"robot.lights({color})\nrobot.wait(5)");
        Headless.Seconds(1);
        var sight = new Engine.Sight(new());
        Robot.Body.Node["Gimbal"].Get<Engine.IVisible>()!.Show(sight);
        // The lowest byte of the colour is red and the third is blue. Under red lights the
        // difference is positive and its sign 1, under blue ones -1, and with the lights off both
        // are equal and give 0.
        uint middle = sight.Effects.Triangles.Vertices[0].Color;
        Assert.Equal(redderThanBlue, Math.Sign((byte)middle - (byte)(middle >> 16)));
    }

    [Fact]
    public void A_square_ends_where_it_began_and_is_reported_the_same_every_time()
    {
        var (place, heading) = (Robot.Body.Node.WorldPosition, Robot.Body.Attitude.Yaw);
        Run(Square);
        Assert.InRange(Vector3.Distance(place, Robot.Body.Node.WorldPosition), 0, 0.05);
        // The remainder brings the difference into -180 to 180, so a yaw of 359 after a start at 0
        // counts as -1 and not as 359.
        Assert.InRange(MathF.IEEERemainder(Robot.Body.Attitude.Yaw - heading, 360), -2, 2);
        string[] blocks = [.. Reports.Select(entry => entry.Report.blockId!)];
        // Repeated ids are folded into one. Reports from before the first and after the last block
        // have an empty id, which gives the spaces at both ends.
        Assert.Equal(" drive turn drive turn drive turn drive turn ",
            string.Join(' ', blocks.Where((block, i) => i == 0 || block != blocks[i - 1])));
        // Indexes run on over lists and variables: 0 and 1 are the lists, 2 is variable_sides,
        // which has counted to 4. An empty list is told by one entry with index -1, and the text
        // "a" has the value 0. The 101 entries are that one and the first 100 of the long list.
        var last = Reports[^2].Report;
        Assert.Equal((ZylScratchState.Executing, 2, 4), (last.state, last.variables!.Single().index, last.variables![0].value));
        Assert.Equal([(0, -1, 0), (1, 0, 0)], last.lists![..2].Select(entry => (entry.listIndex, entry.variableIndex, entry.value)));
        Assert.Equal(101, last.lists.Count);

        // The trace must be taken before the second run, because Begin clears Reports. StartLinked
        // begins anew, so the listeners have to be added again.
        string[] first = Trace();
        StartLinked();
        Listen();
        Run(Square);
        Assert.Equal(first, Trace());

        // The last list entry reported is the one at place 99, a random number. Equal traces
        // therefore show that frames, blocks and random numbers all repeat.
        string[] Trace() =>
            [.. Reports.Select(entry => $"{entry.Frame} {entry.Report.blockId} {entry.Report.lists!.LastOrDefault()?.value}")];
    }

    [Fact]
    public void A_python_programs_own_globals_are_reported_by_name_within_limits()
    {
        // Imports, functions, classes and the local variable inner must stay out of the report.
        // Answer calls the robot from __repr__, so a report that asked for its text would itself
        // give an order. It shows as "…" within a list, and the global odd is left out.
        const string Code = """
            import math
            from robot import *
            class Answer:
                def __repr__(self): return str(wait(100))
            count, name, is_far, mixed, empty, odd = 2, "Anna", True, ["a", 1.5, Answer()], [], Answer()
            def count_up():
                global count
                inner = 7
                count += 1
            count_up()
            numbers = [1, 2.5]
            endless, thousands = "x" * 100_000, {f"n{i}": list(range(1000)) for i in range(300)}
            globals().update(thousands)
            wait(1)
            """;
        Begin(Code);
        Finish();
        Assert.Empty(Reports[^2].Report.variables!);   // of blocks only what their user has named

        Begin(Code, DspCodeType.Python);
        Finish();
        Assert.Null(Error);
        var (variables, lists) = (Reports[^2].Report.variables!, Reports[^2].Report.lists!);
        // count is 3, since count_up has raised it from 2. A list that isn't all numbers is told
        // as text, and the 100,000 letters are cut to 100.
        Assert.Equal(
            [
                ("count", 3, null), ("name", 0, "Anna"), ("is_far", 0, "True"), ("mixed", 0, "a, 1.5, …"),
                ("endless", 0, new string('x', 100)),
            ],
            variables.Select(one => (one.name, one.value, one.text)));
        Assert.Equal([("empty", -1, 0), ("numbers", 0, 1), ("numbers", 1, 2.5f)],
            lists[..3].Select(one => (one.name, one.variableIndex, one.value)));
        // The 300 added lists hold 300,000 numbers together, so the report has to stop early,
        // somewhere between 1000 and 1400 entries.
        Assert.InRange(lists.Count, 1000, 1400);
    }

    /// <summary>
    /// Each case gives orders, then prints an expression whose numbers must each lie within the
    /// tolerance. With nobody leading, a turn by 60 leaves the gimbal at -60 to the chassis; with
    /// the gimbal leading, the chassis follows until the angle between them is 0. Headings wrap, so
    /// 190 is told as -170, while the gimbal itself stops at 190 and -25. Eighteen turns of 20
    /// degrees make 360, so the robot must end where it began.
    /// </summary>
    [Theory]
    [InlineData("robot.wait(2)", "robot.clock()", 0.04, "2")]
    [InlineData("import time; t = time.time(); time.sleep(1); robot.note(3, 0.5)", "time.time() - t", 0.04, "1.5")]
    [InlineData("robot.drive(0.5, direction=90); robot.drive(-0.2)", "*robot.position(), robot.heading()", 0.2, "-0.2 0.5 0")]
    [InlineData("robot.look(40, 10); robot.turn(-90)", "robot.heading(), *robot.gimbal()", 1.5, "-90 40 10")]
    [InlineData("robot.lead('nobody'); robot.turn(60)", "robot.heading(), *robot.gimbal()", 1.5, "60 -60 0")]
    [InlineData("robot.lead('gimbal'); robot.look(70, 0); robot.wait(1.5)", "robot.heading(), *robot.gimbal()", 1.5, "70 0 0")]
    [InlineData("robot.lead('gimbal'); robot.look(190, 0); robot.wait(2)", "robot.heading(), *robot.gimbal()", 1.5, "-170 0 0")]
    [InlineData("for i in range(18): robot.drive(0.1); robot.turn(20)", InMillimetres, 1.5, "0 0 0")]
    [InlineData("robot.lead('gimbal')\nfor i in range(18): robot.drive(0.1, direction=90); robot.turn(20)\nrobot.wait(1)",
        InMillimetres, 1.5, "0 0 0")]
    [InlineData("robot.roll(0, turn=45); robot.wait(2); robot.halt(); robot.wait(1)", "robot.heading(), robot.gimbal()[0]", 3, "90 0")]
    [InlineData("robot.look(500, -90)", "*robot.gimbal()", 0.2, "190 -25")]
    public void Calls_do_what_they_say(string orders, string measured, double tolerance, string expected)
    {
        string[] printed = Run($"{orders}\nprint({measured})");
        Assert.Null(Error);
        Assert.Equal(Numbers(expected), Numbers(printed.Single()), (one, other) => Math.Abs(one - other) <= tolerance);
    }

    /// <summary>
    /// The number is how long the program should last in seconds. A light or speed set last is
    /// shown for one second, towards which a wait counts: 0.5 still makes 1, but 1.5 makes 1.5.
    /// After an error or a halt there is nothing to wait for.
    /// </summary>
    [Theory]
    [InlineData("robot.lights(0, 255, 0)", 1)]
    [InlineData("robot.lights(0, 255, 0); robot.wait(0.5)", 1)]
    [InlineData("robot.lights(0, 255, 0); robot.wait(1.5)", 1.5)]
    [InlineData("robot.lights(0, 255, 0); 1 / 0", 0)]
    [InlineData("robot.roll(0.5)", 1)]
    [InlineData("robot.halt()", 0)]
    public void A_program_ends_when_its_last_light_or_speed_has_been_seen(string code, double seconds)
    {
        var lights = Robot.Body.LEDColor;
        Begin(code);
        long begun = Scene.Frame;
        // At 60 frames a second, 50 frames for each second expected stop at five sixths of the
        // time, when the light or the speed must still be there.
        Headless.Run((int)(seconds * 50));
        bool isSeen = Robot.Body.LEDColor == new Engine.Color(0, 255, 0) || Robot.Body.Speed.X > 0.4f;
        Finish();
        Assert.Equal((seconds > 0, lights), (isSeen, Robot.Body.LEDColor));
        Assert.InRange((Scene.Frame - begun) / 60.0, seconds - 0.1, seconds + 0.1);
    }

    [Fact]
    public void It_sees_aims_and_tips_a_marker_over()
    {
        // The wait gives the shot time to arrive and the marker time to fall. A marker that has
        // been tipped over is no longer among those seen, hence the empty list.
        string[] printed = Run("""
            robot.look(159, 0)
            marker = robot.markers()[0]
            print(marker.name, 2.0 < marker.distance < 2.2)
            robot.look_at(marker)
            robot.fire()
            robot.wait(0.6)
            print([seen for seen in robot.markers() if seen.name == "D"])
            """);
        Assert.Equal(["D True", "[]"], printed);
    }

    [Theory]
    [InlineData("chassis")]
    [InlineData("gimbal")]
    public void A_head_at_its_stop_is_not_waited_for(string leader)
    {
        Robot.Body.Body.Kinematic = true;   // else the chassis would turn after it
        string[] printed = Run($"""
            robot.lead('{leader}')
            robot.look(-175, 0)
            began = robot.clock()
            robot.look_at(next(seen for seen in robot.markers() if seen.name == "D"))
            print(robot.clock() - began, robot.gimbal()[0])
            """);
        // From -175 the head can only go on to its stop at -190, short of the marker. look_at must
        // give up there in about 0.3 seconds; the tolerance of 0.3 holds for the time and the
        // angle.
        Assert.Equal([0.3f, -190], Numbers(printed.Single()), (one, other) => Math.Abs(one - other) < 0.3f);
    }

    [Fact]
    public void A_wall_stops_a_drive_but_not_the_program_and_hits_are_read_in_their_order()
    {
        // The first loop runs until a hit is there to read. The hits on 2 and 3 come out as front
        // and left in the order they were felt, then None. The drive into the wall returns False,
        // so the program can go on.
        Begin("""
            while not (side := robot.hit()):
                pass
            print(side, robot.hit(), robot.hit())
            print(robot.drive(-10, speed=1))
            """);
        Robot.Body.Feel(new(2, 10, null, ZylArmorUnderAttackType.Bullet));
        Robot.Body.Feel(new(3, 10, null, ZylArmorUnderAttackType.Bullet));
        Assert.Equal(["front left None", "False"], Finish());
    }

    [Fact]
    public void Shots_come_no_faster_than_from_a_held_trigger_and_none_while_people_are_about()
    {
        List<long> shots = [];
        Robot.Body.Shot += _ => shots.Add(Scene.Frame);
        // fire(2) and fire() give three shots, and the gap between the two calls must keep the
        // same pace as a held trigger. After people() has found someone, fire(3) adds none.
        string[] printed = Run("robot.fire(2)\nrobot.fire()\nprint(len(robot.people()), robot.people()[0].name)\nrobot.fire(3)");
        Assert.Equal(["2 person"], printed);
        Assert.Equal(3, shots.Count);
        Assert.All(shots.Zip(shots.Skip(1)), pair => Assert.InRange(pair.Second - pair.First, SimulatedRobot.FramesPerShot, 11));
    }

    /// <summary>
    /// The programs loop without a call, catch every exception, stand in the middle of a drive, or
    /// flood the output. None of this may hold up a stop.
    /// </summary>
    [Theory]
    [InlineData("while True: pass")]
    [InlineData("while True:\n  try:\n    while True: robot.wait(0)\n  except: pass")]
    [InlineData("robot.drive(2)")]
    [InlineData("while True: print('x' * 5000)")]
    public void A_stop_ends_any_program_at_once_and_leaves_the_robot_as_it_was(string code)
    {
        var lights = Robot.Body.Model.Lights.All.Select(light => light.Color).ToArray();
        List<int> modes = [];
        Control.AddListener(ZylVyrmekChassisMode, (ZylChassisModeParamValue mode) => modes.Add((int)mode.current_mode));
        var program = Begin($"robot.lights(255, 0, 0, blink=True)\nrobot.roll(0.5)\n{code}");
        Headless.Seconds(1);
        Assert.NotEqual(lights, Robot.Body.Model.Lights.All.Select(light => light.Color));
        Assert.InRange(Robot.Body.Speed.X, 0.4, 0.6);
        // The process has an entry here until it has been reaped, so a vanished folder shows that
        // no child is left over.
        string child = $"/proc/{Machine.ProcessId}";

        Control.SendRunScript(program.GuidNum, program.Sign, start: false);
        // The stop must be done within two frames, and it must not be told as an error.
        Headless.Run(2);
        Assert.Equal((ZylScratchState.Idle, null), (State, Error));
        Headless.Seconds(1);
        Assert.InRange(Robot.Body.Speed.Length(), 0, 0.02);
        Assert.Equal(lights, Robot.Body.Model.Lights.All.Select(light => light.Color));
        // The chassis mode changes for the program and ends on the value it had at the start.
        Assert.Equal([16, 2, 16], modes);
        Assert.True(SpinWait.SpinUntil(() => !Directory.Exists(child), Patience.Milliseconds));   // reaping it takes real time
    }

    [Fact]
    public void The_examples_come_with_the_first_start_and_run_to_their_end()
    {
        var examples = ZylLabManager.Instance.PythonProjects;
        Assert.Equal(["Aim at markers", "Light show", "Square"], examples.Select(example => example.Title).Order());
        Assert.Empty(ZylLabManager.Instance.SkillProjects);
        foreach (var example in examples)
        {
            string sign = example.Sign;
            // Making the sign again from the same program must give the one it came with, so the
            // shipped examples and their signs belong together.
            example.RegenerateSign();
            Run(example.PythonCode);
            Assert.Equal((sign, null), (example.Sign, Error));
        }
        Assert.All(RobotCall.All, call => Languages.GetTextByKey(call.DescriptionKey));
    }
}
