/*
 * Follows motion data from the phone's sensors, or from the library, to the values sent to the
 * robot. Begin builds the chain of controllers, Subscribe plays a program that switches a stream
 * on or off, and Sent shows which values went out since the last look. Sent empties the library's
 * record, so a forgotten call would mix one step's values into the next.
 */
using System.Numerics;
using Wheelhouse;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace App.Tests.Bridge;

public sealed class MotionStreamTests : BridgeTest
{
    sealed class Phone : IMotionSensors
    {
        public Vector3? Acceleration { get; set; }
        public bool Gyroscope { get; set; }
        public float UpdateInterval { get; set; }
        /// <summary>
        /// Attitude and rotation exist only while the gyroscope is on, so values can be sent only
        /// after something has switched it on.
        /// </summary>
        public Vector3? Attitude => Gyroscope ? new(10, 20, 350) : null;
        public Vector3? Rotation => Gyroscope ? new(0.5f, 0, -1) : null;
    }

    readonly Phone phone = new();

    void Begin(IMotionSensors? sensors)
    {
        Start();
        // The library must be in place before the bridge is added, because the bridge creates and
        // initializes it at once.
        Outside.Current.Device = Library;
        Outside.Current.Motion = sensors;
        Root.Add<ZylDeviceBridge>();
        Root.Add<ZylCommandController>();
        Root.Add<ZylControllerManager>();
        Root.Add<RealController>();
        Root.Add<ZylSubscribeController>();
        Headless.Run();
        // Throws away what the start has sent, so that a test sees only the answers to its own
        // steps.
        Sent();
    }

    /// <summary>
    /// Turns a recorded line such as SetValue 5000012 {"value":true}#3 into
    /// ZylVyrmekSystemSoundEnabled {"value":true}. Splitting into at most three parts keeps spaces
    /// in the payload, and the cut at the last # removes the tag. The filter must come first,
    /// because other lines may have no third part.
    /// </summary>
    string[] Sent() => [.. Library.Sent().Select(line => line.Split(' ', 3)).Where(words => words[0] == "SetValue")
        .Select(words => $"{ZylKeyHelper.GetKeyByKeyValue(Convert.ToUInt32(words[1], 16))} {words[2][..words[2].LastIndexOf('#')]}")];

    /// <summary>A program on the robot asks for a value, or for no more of them. What is sent then begins with the confirmation.</summary>
    string[] Subscribe(ZylKeys key, bool wanted)
    {
        uint number = ZylKeyHelper.GetKeyValueByKey(key);
        Library.Tell(new(ZylBridgeEventType.StartListening, number), ResultTests.Reply(number, new ZylBoolParamValue(wanted).Encode()));
        Arrive();
        return Sent();
    }

    [Fact]
    public void Programs_get_what_they_ask_for_as_long_as_they_want_it()
    {
        Begin(phone);
        Assert.Equal("""ZylVyrmekSystemEnableAcceleratorSubscribe {"value":true}""",
            Assert.Single(Subscribe(ZylVyrmekSystemEnableAcceleratorSubscribe, true)));
        // The axes are turned on the way out: X is the negated Y of the sensor and Y is its X, so
        // (0.1, 0.2, 0.3) becomes (-0.2, 0.1, 0.3).
        phone.Acceleration = new(0.1f, 0.2f, 0.3f);
        Headless.Run();
        phone.Acceleration = null;
        Headless.Run();
        Assert.Equal(["""ZylVyrmekSystemMobileAccelerInfo {"X":-0.2,"Y":0.1,"Z":0.3}"""], Sent());
        // Two numbers are too few and send nothing; the three of the next line are turned in the
        // same way as the sensor's.
        Library.Tell(new(ZylBridgeEventType.NativeFunctions, (uint)ZylNativeFunctionKeys.AcceleromaterInfoPush), "1,2");
        Library.Tell(new(ZylBridgeEventType.NativeFunctions, (uint)ZylNativeFunctionKeys.AcceleromaterInfoPush), "1,2,3.5");
        Arrive();
        Headless.Run();
        Assert.Equal(["""ZylVyrmekSystemMobileAccelerInfo {"X":-2.0,"Y":1.0,"Z":3.5}"""], Sent());

        Assert.Equal(
        [
            """ZylVyrmekSystemEnableGyroAttitudeAngleSubscribe {"value":true}""",
            """ZylVyrmekSystemMobileGyroAttitudeAngleInfo {"X":10.0,"Y":20.0,"Z":350.0}""",
        ], Subscribe(ZylVyrmekSystemEnableGyroAttitudeAngleSubscribe, true));
        // Three lines are the confirmation, the attitude that is still wanted, and the rotation.
        // Without the attitude two remain.
        Assert.Equal(3, Subscribe(ZylVyrmekSystemEnableGyroRotationRateSubscribe, true).Length);
        Assert.Equal(2, Subscribe(ZylVyrmekSystemEnableGyroAttitudeAngleSubscribe, false).Length);
        Assert.Equal((true, 0.1f), (phone.Gyroscope, phone.UpdateInterval));
        Assert.Single(Subscribe(ZylVyrmekSystemEnableGyroRotationRateSubscribe, false));
        // The gyroscope goes off only when neither stream is wanted any more.
        Assert.False(phone.Gyroscope);
    }

    [Fact]
    public void A_gyroscope_that_others_use_stays_on_and_a_desktop_has_nothing_to_tell()
    {
        phone.Gyroscope = true;
        Begin(phone);
        // A refusal without a request before it and a repeated request must not upset the memory
        // that the gyroscope was already on.
        foreach (bool wanted in new[] { false, true, true, false }) Subscribe(ZylVyrmekSystemEnableGyroRotationRateSubscribe, wanted);
        Assert.True(phone.Gyroscope);

        // Without sensors a request is still confirmed, but no values follow.
        Begin(sensors: null);
        Assert.Single(Subscribe(ZylVyrmekSystemEnableAcceleratorSubscribe, true));
        Assert.Single(Subscribe(ZylVyrmekSystemEnableGyroAttitudeAngleSubscribe, true));
        Headless.Seconds(1);
        Assert.Empty(Sent());
    }
}
