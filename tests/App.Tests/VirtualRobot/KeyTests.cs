/*
 * Checks the key interface between the application and the virtual robot: reading, setting,
 * listening and performing actions. Calls on Keys become words that the robot receives, and its
 * answers arrive in Heard through Hear as the key's name and a value. Most answers need frames to
 * pass, so tests run Headless or call Listen before they compare. A first second of running lets
 * the link come up, without which commands would be refused.
 */
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Wheelhouse;
using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.ZylKeys;

namespace App.Tests.Virtual;

public sealed class KeyTests : RobotTest
{
    [Fact]
    public void Words_reach_the_robot_and_its_answers_come_back_in_order()
    {
        List<string> sent = [];
        Headless.Seconds(1);
        // Subscribed once the link is up, so the words that set it up are not among those
        // compared.
        Robot.Heard += sent.Add;
        Keys.StartListeningOnKey(ZylVyrmekSystemSpeakerVolumn, this, Hear, fetch: true);
        Assert.Equal(["ZylVyrmekSystemSpeakerVolumn 60"], Heard);
        Heard.Clear();

        Keys.GetValueForKey(ZylVyrmekBatteryPowerPercent, Hear);
        Keys.SetValueForKey(ZylVyrmekSystemSpeakerVolumn, 35, Hear);
        // Setting the same value again is confirmed like the first time, but the listener isn't
        // told. Of the two lines with 35 expected below, the first is the listener's and the
        // second answers the question that follows.
        Keys.SetValueForKey(ZylVyrmekSystemSpeakerVolumn, 35, Hear);
        Keys.GetValueForKey(ZylVyrmekSystemSpeakerVolumn, Hear);
        Keys.directSendValue(ZylMainControllerVirtualStick, 8800390087680);
        Keys.performAction(ZylCameraStartShootPhoto, Hear);
        // No answer may come from within the call itself; callbacks wait for a later frame.
        Assert.Empty(Heard);
        Assert.Equal(
        [
            "ZylVyrmekBatteryPowerPercent 86", "ZylVyrmekSystemSpeakerVolumn ", "ZylVyrmekSystemSpeakerVolumn 35",
            "ZylVyrmekSystemSpeakerVolumn ", "ZylVyrmekSystemSpeakerVolumn 35", "ZylCameraStartShootPhoto ",
        ], Listen());
        // Each word reads as code, data and a last number. That number is 0 for listening and for
        // the directly sent value, and above 0 for what expects its own answer. The fetch at the
        // start adds no word, as it used a value that was already known.
        Assert.Equal(
        [
            "0x0000000405000035  0", "0x000000010D000002  1",
            """0x0000000005000035 {"value":35} 1""", """0x0000000005000035 {"value":35} 2""", "0x0000000105000035  2",
            "0x0000000302000004 8800390087680 0", "0x0000000301000003  3",
        ], sent);
    }

    [Fact]
    public void A_command_that_no_module_acts_on_is_confirmed_and_logged_once()
    {
        // Announced beforehand, because this test causes an error in the log on purpose.
        ExpectErrors("The virtual robot does nothing about");
        Headless.Seconds(1);
        Keys.performAction(ZylCameraRequestIFrame, Hear);
        Keys.performAction(ZylCameraRequestIFrame, Hear);
        Keys.performAction(ZylGimbalOpenAttitudeUpdates, Hear);
        Assert.Equal(["ZylCameraRequestIFrame ", "ZylCameraRequestIFrame ", "ZylGimbalOpenAttitudeUpdates "], Listen());
        // Two requests leave one line, so a command that is repeated can't flood the log. The
        // gimbal command is confirmed without an error.
        Assert.Equal(["Error: The virtual robot does nothing about ZylCameraRequestIFrame"], Log.Where(line => line.StartsWith("Error")));
    }

    [Theory]
    [InlineData(ZylCommonTest, ZylCommonTestID.PlayRecordSound, "ready")]
    [InlineData(ZylMainControllerPlayRecordAttr, 2, "heat_warning")]
    [InlineData(ZylMainControllerPlayRecordAttr, -6, "lap")]
    public void Its_test_sounds_are_heard(ZylKeys key, int number, string sound)
    {
        using var ear = new Ear();
        Application.Current.SetPart(ear.Sounds);
        Headless.Seconds(1);
        // Silence beforehand proves that it is the key that starts the sound.
        Assert.False(ear.Sounds.IsPlaying(sound));
        Keys.SetValueForKey(key, number);
        Headless.Run(2);
        Assert.True(ear.Sounds.IsPlaying(sound));
    }

    [Fact]
    public void Photos_and_videos_take_their_time()
    {
        Headless.Seconds(1);
        foreach (var key in (ZylKeys[])[ZylCameraIsShootingPhoto, ZylCameraIsRecording, ZylCameraCurrentRecordingTimeInSeconds])
            Keys.StartListeningOnKey(key, this, Hear);
        Keys.performAction(ZylCameraStartShootPhoto);
        Headless.Seconds(1);
        Keys.performAction(ZylCameraStartRecordVideo);
        // Two and a half seconds reach the marks 1 and 2 but not 3. The two seconds after the stop
        // would bring a third if the counter ran on.
        Headless.Seconds(2.5f);
        Keys.performAction(ZylCameraStopRecordVideo);
        Headless.Seconds(2);
        Assert.Equal(
        [
            "ZylCameraIsShootingPhoto True", "ZylCameraIsShootingPhoto False", "ZylCameraIsRecording True",
            "ZylCameraCurrentRecordingTimeInSeconds 1", "ZylCameraCurrentRecordingTimeInSeconds 2", "ZylCameraIsRecording False",
        ], Heard);
    }

    /// <summary>What the robot says of a key must fit the class of its values, down to the last member.</summary>
    [Fact]
    public void Every_key_is_answered_with_a_value_that_it_can_have()
    {
        Headless.Seconds(1);
        // By default Json.NET ignores members that a class lacks; set to Error, it throws, so a
        // misspelt or superfluous member in an answer fails the test.
        var exact = new JsonSerializer { MissingMemberHandling = MissingMemberHandling.Error };
        List<ZylKeys> silent = [];
        foreach (var key in Enum.GetValues<ZylKeys>())
        {
            if (!ZylKeyHelper.HasAccessType(key, KeyAccessType.AccessType_Read)) continue;
            byte[] answer = new byte[2048];
            var question = new ZylBridgeEvent(ZylBridgeEventType.GetAvailableValue, ZylKeyHelper.GetKeyValueByKey(key));
            // The library is asked directly, below Keys, so that the raw text can be examined. A
            // length of 0 means that there is no value, and otherwise the last byte is an end mark
            // that is cut off before parsing.
            int length = ((IDeviceLibrary)Robot).BridgeReadValue(question.GetCode(), answer);
            if (length == 0)
            {
                silent.Add(key);
            }
            else
            {
                Assert.NotNull(JObject.Parse(Encoding.UTF8.GetString(answer, 0, length - 1))["Value"]!
                    .ToObject(ZylKeyHelper.GetKeyProperty(key)!.DataType!, exact));
            }
        }
        // These tell of something that happens; who comes later must not take it for new
        Assert.InRange(silent.Count, 1, 30);
        Keys.StartListeningOnKey(ZylArmorUnderAttack, this, Hear);
        // The listener hears the event once, yet it isn't kept as a value that could be asked for
        // afterwards.
        Robot.Push(ZylArmorUnderAttack, """{"index":1,"damage":10.0}""");
        Assert.Single(Listen());
        Assert.False(Keys.GetAvailableValueForKey(ZylArmorUnderAttack).Succeeded);
    }
}
