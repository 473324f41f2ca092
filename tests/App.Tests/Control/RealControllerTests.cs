/*
 * Drives a RealController over a bridge whose native library is replaced by a recorder that
 * answers for the robot. Commands leave through the controller and are read back by Sent as one
 * line each; values of the robot go in through Push and come out at listeners, which note them in
 * the heard list. The constructor adds the bridge parts before the controller, installs the
 * answers, and clears what starting up has sent. The fields refused and cameraMode shape the
 * answers, so a test sets them before the command that they concern.
 */
using System.Numerics;
using System.Reflection;
using System.Text;
using App.Tests.Bridge;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using static Wheelhouse.Bridge.ZylKeys;

namespace App.Tests.Control;

public sealed class RealControllerTests : BridgeTest
{
    readonly RealController control;
    /// <summary>
    /// Listeners and answers to commands write into the same list, so its order also shows which of
    /// them came first.
    /// </summary>
    readonly List<string> heard = [];

    /// <summary>Keys that the robot refuses, so many times.</summary>
    readonly Dictionary<ZylKeys, int> refused = [];

    /// <summary>
    /// Every answer carries this value, whatever the key. Setting the mode by command does not
    /// change it, so a test that needs another mode assigns it.
    /// </summary>
    long cameraMode;

    public RealControllerTests()
    {
        Root.Add<ZylDeviceBridge>();
        Root.Add<ZylCommandController>();
        Root.Add<ZylControllerManager>();
        control = Root.Add<RealController>();
        Library.Answer = (e, _, tag) =>
        {
            // Only events up to PerformAction that carry a tag get an answer; one without a tag
            // has nobody waiting.
            if (e.Type > ZylBridgeEventType.PerformAction || tag == 0) return;
            // With refused at 1, the first answer carries error -5 and the next one 0. The count
            // then runs below zero, which still means success.
            int left = refused.GetValueOrDefault(KeyOf(e));
            refused[KeyOf(e)] = left - 1;
            Library.Tell(e, ResultTests.Reply(e.SubType, $$"""{"value":{{cameraMode}}}""", error: left > 0 ? -5 : 0), tag);
        };
        Headless.Run();
        // Reading the record empties it, so each test begins with its own commands only.
        Library.Sent();
    }

    static ZylKeys KeyOf(ZylBridgeEvent e) => ZylKeyHelper.GetKeyByKeyValue(e.SubType);

    /// <summary>What reached the robot since the last look, after all answers.</summary>
    string[] Sent()
    {
        // An answer can set off the next command, as when the camera mode is asked, set and then
        // used, so one round would miss the end of such a chain.
        for (int i = 0; i < 5; i++) Arrive();
        return [.. Library.Sent().Select(line =>
        {
            // A line holds the event type, the key in hexadecimal, and a payload that ends in '#'
            // and a tag. The tag is cut off because it differs from run to run of a command.
            var words = line.Split(' ', 3);
            uint key = Convert.ToUInt32(words[1], 16);
            return words[0] == "LocalAblum" ? $"album {(ZylLocalAblumKeys)key}"
                : $"{ZylKeyHelper.GetKeyByKeyValue(key)} {words[2][..words[2].LastIndexOf('#')]}".Trim();
        })];
    }

    void Push(ZylKeys key, string value)
    {
        uint number = ZylKeyHelper.GetKeyValueByKey(key);
        // No tag is passed: the value comes unasked, as from a robot that reports a change.
        Library.Tell(new(ZylBridgeEventType.StartListening, number), ResultTests.Reply(number, value));
        Arrive();
    }

    void Hear(object?[] values) => heard.Add(string.Join(" ", values));

    void Answer(bool done) => heard.Add($"{done}");

    [Fact]
    public void Sticks_and_speeds_are_packed_into_one_number()
    {
        // Each axis takes 11 bits around 1024, with 660 for a full stick: 1 becomes 1684 in the
        // lowest bits and -1 becomes 364 above it. The fifth argument ends up in bit 44. The next
        // call, with 2.5 and -9, is clamped to the same sticks.
        control.SendPose(1, -1, 0, 0, true, false, 0, 0);
        control.SendPose(2.5f, -9, 0, 0, false, false);
        // The lock centres the sticks but still sends the packet, flags included. It does not hold
        // back the underpan's speeds, which follow unchanged.
        control.ControlLock = true;
        control.SendPose(1, -1, 0, 0, true, false);
        control.SendUnderpanMove(0.7f, 0.3f, -12.3f);
        control.SendUnderpanMove(10, -10, 1000);
        control.SendUnderpanStop();
        string[] sent = Sent();
        Assert.Equal(
        [
            "ZylGimbalControlMode 0", $"ZylMainControllerVirtualStick {0x1801000B6694}",
            "ZylGimbalControlMode 0", $"ZylMainControllerVirtualStick {0x0801000B6694}",
            "ZylGimbalControlMode 0", $"ZylMainControllerVirtualStick {0x180100200400}",
            $"ZylMainControllerChassisSpeedMode {0x0D954CA9}", $"ZylMainControllerChassisSpeedMode {0x1C200119}",
            $"ZylMainControllerChassisSpeedMode {0x0E10468C}",
        ], sent);

        var stick = new StickPacket(0.5f, -0.1f, 1, -1, false, true, 3);
        Assert.Equal(stick, StickPacket.Unpack(stick.Pack()));
        // A stick that is not a number is packed as centred, 1024 like a zero.
        Assert.Equal(8800390087680ul, new StickPacket(float.NaN, 0, 0, 0, false, false).Pack());
        Assert.Null(ChassisPacket.Unpack(ChassisPacket.Released));
        var speed = ChassisPacket.Unpack(0x0D954CA9)!.Value;
        Assert.InRange(Vector3.Distance(new(0.7f, 0.3f, -12.3f), new(speed.X, speed.Y, speed.Z)), 0, 0.001f);
    }

    [Fact]
    public void Fire_is_held_by_any_lock_and_ticks_while_it_lasts()
    {
        control.AddListener(ZylVyrmekWaterGunWaterGunFire, Hear);
        // A held shot is still sent, but with the value 0. Three holds are tried in turn: the gun
        // lock, its countdown, which needs frames to run out, and the control lock.
        control.SendFire(1);
        control.GunLock = false;
        control.GunLockCoundown = 0.01f;
        control.SendFire(1);
        Headless.Run(2);
        Assert.Empty(heard);
        for (int i = 0; i < 19; i++) control.SendFire(1);
        // Of 19 shots only three are told to the listener, while all 19 reach the robot.
        Assert.Equal(3, heard.Count);
        control.ControlLock = true;
        control.SendFire(1);
        Assert.Equal(["0", "0", .. Enumerable.Repeat("1", 19), "0"], Sent().Select(line => line.Split(' ')[1]));
    }

    [Fact]
    public void Eased_zoom_arrives_and_stops_and_jumps_for_a_robot_that_is_gone()
    {
        Push(ZylVyrmekSystemConnection, """{"value":true}""");
        Sent();
        control.SendCameraDigitalZoom(400, isSmooth: true);
        // Asking again for the same target must not start a second run; the steps below would
        // otherwise not fit.
        control.SendCameraDigitalZoom(400, isSmooth: true);
        Headless.Seconds(2);
        int[] steps = [.. Sent().Select(line => int.Parse(line.Split(':')[1].TrimEnd('}')))];
        // Each step covers a sixth of what is left, rounded down: 150 + 250 / 6 gives 191, then
        // 191 + 209 / 6 gives 225. The end is not approached forever: after 394 comes 400 itself.
        Assert.Equal([150, 191, 225, 254, 278, 298, 315], steps[..7]);
        Assert.Equal([394, 400], steps[^2..]);
        control.SendCameraDigitalZoom(97, isSmooth: true);
        Headless.Seconds(2);
        Assert.Equal("""ZylCameraDigitalZoomFactor {"value":97}""", Sent()[^1]);
        Push(ZylVyrmekSystemConnection, """{"value":false}""");
        Sent();
        control.SendCameraDigitalZoom(400, isSmooth: true);
        Headless.Seconds(1);
        // Without a link there is no easing, so the target goes out once and at once.
        Assert.Equal(["""ZylCameraDigitalZoomFactor {"value":400}"""], Sent());
    }

    [Fact]
    public void A_new_link_brings_back_what_the_robot_was_told()
    {
        static ZylFunctionEnableParamValue Switch(ZylQxEnableFunctionType function, bool on) =>
            new() { list = [new() { id = function, enable = on }] };
        control.SendCurrState(ZylAppPage.Lab, ZylAppScene.Coding);
        // The gun is switched twice, and only its last state is to come back. Both functions are
        // expected in a single list, in the order in which they were first named.
        control.SendVyrmekSystemFunctionEnable(Switch(ZylQxEnableFunctionType.GunControl, false));
        control.SendVyrmekSystemFunctionEnable(Switch(ZylQxEnableFunctionType.MovementControl, false));
        control.SendVyrmekSystemFunctionEnable(Switch(ZylQxEnableFunctionType.GunControl, true));
        control.AddListener(ZylVyrmekSystemConnection, Hear);
        control.AddListener(ZylVyrmekSystemExceptions, values => heard.Add($"{control.GetWorkingDeviceMessageList().Count}"));
        Sent();
        Push(ZylVyrmekSystemConnection, """{"value":true}""");
        Push(ZylVyrmekSystemWorkingDevices, """{"list":[260,5888]}""");
        Assert.True(control.IsConnect);
        Assert.Equal([ZylRobotDeviceType.Camera, ZylRobotDeviceType.WaterGun], control.GetWorkingDeviceIDList());
        Sent();
        // The link is reported as up although it already was; each such report makes the
        // controller repeat page, switches and control mode.
        Push(ZylVyrmekSystemConnection, """{"value":true}""");
        Assert.Equal(
        [
            """ZylVyrmekSystemAppStatus {"currentPage":2,"deviceName":1,"currentScene":2}""",
            """ZylVyrmekSystemFunctionEnable {"list":[{"id":4,"enable":true},{"id":3,"enable":false}]}""",
            """ZylMainControllerChassisCarControlMode {"value":0}""",
        ], Sent());

        Push(ZylVyrmekSystemExceptions, """{"list":[16777232,50331649,65537]}""");
        Push(ZylVyrmekSystemConnection, """{"value":false}""");
        Assert.Equal(["True", "True", "3", "False"], heard);
        // Losing the link empties the list of working devices, but the states gathered from the
        // exceptions stay. 16777232 is 0x1000010, found under ImageTransmission.
        Assert.Empty(control.GetWorkingDeviceIDList());
        Assert.Equal([0x1000010], control.GetWorkingDeviceState()[ZylRobotDeviceType.ImageTransmission]);
        Assert.Equal([0x3000001], control.GetWorkingDeviceState()[ZylRobotDeviceType.Chassis]);
    }

    /// <summary>
    /// The last arguments are what one push must tell, one string per call of the listener. Damage
    /// 9.9 is cut to 9, positions from 0 to 10000 become -1 to 1, a cooldown of 1500 becomes 1.5,
    /// and 4294967297, which is 2^32 + 1, keeps its low 32 bits: 1. A list of skills is told entry
    /// by entry.
    /// </summary>
    [Theory]
    [InlineData(ZylGimbalAttitude, """{"pitch":12.5,"roll":1,"yaw":-30,"yawOpposite":-5,"pitchSpeed":0.5,"rollSpeed":0.25,"yawSpeed":-2}""",
        "12.5 -30 1 -5 0.5 -2 0.25")]
    [InlineData(ZylArmorUnderAttack, """{"index":2,"damage":9.9,"playerID":3,"attackType":1}""", "2 9 3 Collision")]
    [InlineData(ZylVyrmekSystemSightBeadPosition,
        """
        {"zoomInSightBeadPositionX":5000,"zoomInSightBeadPositionY":5000,"zoomOutSightBeadPositionX":0,"zoomOutSightBeadPositionY":10000}
        """,
        "<-1, 1> <0, 0>")]
    [InlineData(ZylWiFiLinkMode, """{"value":4}""", "None")]
    [InlineData(ZylVyrmekSystemCurrentBullets, """{"value":4294967297}""", "1")]
    [InlineData(ZylVyrmekSystemSkillStatus, """{"skillStatus":[{"skillID":1,"skillCD":1500},{"skillID":2,"skillCD":0}]}""", "1 1.5", "2 0")]
    public void Each_value_is_told_once_in_a_fixed_form(ZylKeys key, string value, params string[] told)
    {
        // A handler added twice is told once, and a single removal takes it away. Ignore stays, so
        // the key still has a listener when the second push arrives.
        control.AddListener(key, Hear);
        control.AddListener(key, Hear);
        control.AddListener(key, Ignore);
        Push(key, value);
        Assert.Equal(told, heard);
        control.RemoveListener(key, Hear);
        Push(key, value);
        Assert.Equal(told, heard);
        static void Ignore(object?[] values) { }
    }

    [Fact]
    public void An_owner_who_removes_one_of_two_handlers_still_hears_with_the_other()
    {
        control.AddListener(ZylVyrmekSystemGunCoolDown, Hear, this);
        control.AddListener(ZylVyrmekSystemGunCoolDown, Ignore, this);
        control.RemoveListener(ZylVyrmekSystemGunCoolDown, Ignore, this);
        heard.Clear();
        Push(ZylVyrmekSystemGunCoolDown, """{"value":7}""");
        Assert.Single(heard);
        static void Ignore(object?[] values) { }
    }

    [Fact]
    public void Buffs_are_told_as_they_end_and_begin()
    {
        control.AddListener(ZylVyrmekSystemBuffs, Hear);
        void Tell(string buffs, params string[] told)
        {
            heard.Clear();
            Push(ZylVyrmekSystemBuffs, $$"""{"Buffs":[{{buffs}}]}""");
            Assert.Equal(told, heard);
        }
        const string one = """{"buffID":5,"fromPlayer":1,"fromSkill":2}""", other = """{"buffID":7,"fromPlayer":1,"fromSkill":3}""";
        // Each push holds the full list, and only the difference to the previous one is told, as
        // player, buff, skill and whether it is on. An entry with buffID 0 is passed over. In the
        // last call buff 5 comes from another player, so it counts as a different buff: the old
        // ones end before it begins.
        Tell(one, "1 5 2 True");
        Tell($$"""{{one}},{{other}},{"buffID":0}""", "1 7 3 True");
        Tell($$"""{{one}},{{other}}""");
        Tell("""{"buffID":5,"fromPlayer":2,"fromSkill":2}""", "1 5 2 False", "1 7 3 False", "2 5 2 True");
    }

    [Fact]
    public void Single_questions_are_answered_to_the_one_who_asked()
    {
        // GetAvailableValue is answered at once from what the library knows, and stays silent for
        // a key it does not know. PullValue asks the robot, so its answers are heard only after
        // Sent has let them arrive.
        Library.Known[new ZylBridgeEvent(ZylBridgeEventType.GetAvailableValue, 0x0500001E).GetCode()] =
            Encoding.UTF8.GetBytes(ResultTests.Reply(0x0500001E, """{"value":80.5}"""));
        control.GetAvailableValue(ZylVyrmekSystemCurrentHP, Hear);
        control.GetAvailableValue(ZylVyrmekSystemTotalHP, Hear);
        control.PullValue(ZylVyrmekSystemSoundEnabled, Hear);
        control.PullValue(ZylVyrmekSystemSpeakerVolumn, Hear);
        refused[ZylVyrmekSystemFirmwareVersion] = 1;
        control.PullValue(ZylVyrmekSystemFirmwareVersion, Hear);
        Assert.Equal(["80.5"], heard);
        Sent();
        Assert.Equal(["80.5", "False", "Wheelhouse.Bridge.ZylResult"], heard);
    }

    [Fact]
    public void Rules_go_out_as_a_list_of_numbers_or_not_at_all()
    {
        ExpectErrors("is no number");
        control.SendJudgeConfiguration("1,20,3,", Answer);
        control.SendBattleInfo("", Answer);
        control.SendBattleInfo("1,two,", Answer);
        // The text with a word in it is refused on the spot, before the robot has answered the two
        // good ones. A trailing comma is allowed, and empty text makes an empty list.
        Assert.Equal(["False"], heard);
        Assert.Equal(["""ZylVyrmekSystemGameConfigList {"list":[1,20,3]}""", """ZylVyrmekSystemCarAndSkillID {"list":[]}"""], Sent());
        Assert.Equal(["False", "True", "True"], heard);
    }

    [Fact]
    public void Photos_and_videos_wait_for_the_camera_and_end_without_it()
    {
        control.TakePhoto();
        Assert.Equal(["ZylCameraMode", "album StartTakePhoto"], Sent());
        control.StartRecordVideo();
        // The album is told before the camera is asked. The mode is then set to 1 because the
        // answer was 0, and recording waits for that.
        Assert.Equal(["album StartRecording", "ZylCameraMode", """ZylCameraMode {"value":1}""", "ZylCameraStartRecordVideo"], Sent());
        cameraMode = 1;
        control.TakePhoto();
        Assert.Equal(["ZylCameraMode", """ZylCameraMode {"value":0}""", "album StartTakePhoto"], Sent());
        // A refused stop is not repeated, and the album has been told already.
        refused[ZylCameraStopRecordVideo] = 1;
        control.StopRecordVideo();
        Assert.Equal(["album StopRecording", "ZylCameraStopRecordVideo"], Sent());
    }

    [Theory]
    [InlineData(0, 2, true)]
    [InlineData(3, 4, true)]
    [InlineData(4, 4, false)]
    public void Another_detection_is_tried_three_times(int refusals, int words, bool success)
    {
        // The first message, with type 0, uses up one refusal without ending the attempt. So three
        // refusals leave the third try of type 32 to succeed, and four make it fail.
        refused[ZylVisionDetectionEnable] = refusals;
        control.SendDetectionEnable(ZylDetectionType.Marker, Answer);
        string[] sent = Sent();
        Assert.Equal("""ZylVisionDetectionEnable {"type":0}""", sent[0]);
        Assert.Equal(Enumerable.Repeat("""ZylVisionDetectionEnable {"type":32}""", words - 1), sent[1..]);
        Assert.Equal([$"{success}"], heard);
    }

    [Fact]
    public void The_own_skill_is_started_and_stopped_by_one_order()
    {
        // The same order starts the skill when none runs and stops it when one does. The state
        // pushed next is what tells the controller that it is running, and state 3, which has no
        // key, leaves the known key in place.
        control.SendCustomSkill(Answer);
        Push(ZylVyrmekSystemScratchState, """{"state":2,"key":"program"}""");
        control.AddListener(ZylVyrmekSystemScratchState, Hear);
        Push(ZylVyrmekSystemScratchState, """{"state":2,"key":"program"}""");
        Push(ZylVyrmekSystemScratchState, """{"state":3}""");
        Assert.Equal("program", control.GetRunningSkillKey());
        Sent();
        control.SendCustomSkill(Answer);
        Assert.Equal(["""ZylVyrmekSystemStopMultiPlayerSkill {"value":1200}"""], Sent());
        Assert.Equal("True", heard[0]);
        Assert.DoesNotContain("True", heard[1..]);
    }

    [Fact]
    public void There_is_one_controller_of_each_kind()
    {
        ExpectErrors("There can only be one instance");
        Assert.Null(ControllerFactory.GetControl(ConnectMode.UnReal));
        Assert.Null(ControllerFactory.GetControl(ConnectMode.None));
        var second = Root.Add<RealController>();
        // The newcomer destroys itself and the first controller stays registered.
        Assert.True(second.Destroyed);
        Assert.Same(control, ControllerFactory.GetControl(ConnectMode.Real));
        Assert.Contains("Error: RealController: There can only be one instance.", Log);
    }

    /// <summary>
    /// Sixteen places are divided by the number of teams, rounded down, and the player's number by
    /// that: with 3 teams a team has 5 places, so player 15 gets 3. Negative input yields -1; 0 and
    /// 17 teams yield 0, where that division would have no usable divisor.
    /// </summary>
    [Theory]
    [InlineData(-1, 5, -1)]
    [InlineData(2, -1, -1)]
    [InlineData(2, 9, 1)]
    [InlineData(4, 5, 1)]
    [InlineData(3, 15, 3)]
    [InlineData(0, 5, 0)]
    [InlineData(17, 5, 0)]
    public void Teams_share_sixteen_places(int teams, int player, int team) => Assert.Equal(team, IControl.GetTeamID(teams, player));
}
