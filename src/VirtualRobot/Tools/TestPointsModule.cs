/*
 * Serves developer requests mainly by setting keys: link checks get a counted acknowledgement, and
 * volume and camera settings are copied to the keys that read them back. Two other keys can play a
 * sound. OnCreate registers these handlers; OnLateUpdate reports wheel figures and a Wi-Fi
 * summary, only while linked and to listened keys.
 */
using Wheelhouse.Bridge;
using Wheelhouse.Lab.Store;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>What only a developer asks for: the motors' figures, the state of the links, and the tests of camera and sound.</summary>
public sealed class TestPointsModule : RobotModule
{
    const int FramesPerMotorReport = 6, UsualVolume = 80;

    /// <summary>The motors count from the front right against the clock; the body's wheels row by row from the front left.</summary>
    static readonly (ZylKeys Key, int Wheel)[] motors =
        [(ZylESCMotorInfomation1, 1), (ZylESCMotorInfomation2, 0), (ZylESCMotorInfomation3, 2), (ZylESCMotorInfomation4, 3)];

    /// <summary>
    /// Holds a separate count for each link; a key that is missing here gets no acknowledgement.
    /// </summary>
    readonly Dictionary<ZylKeys, int> acknowledged =
        new() { [ZylVyrmekSystemGetTz8LinkAck] = 0, [ZylMainControllerGetLinkAck] = 0, [ZylGimbalGetLinkAck] = 0 };

    internal override void OnCreate()
    {
        Keys.Asked += key =>
        {
            // Counting up first makes the answers "ack 1", then "ack 2", so a repeated question
            // gets a new text.
            if (acknowledged.ContainsKey(key)) Keys.Set(key, $"ack {++acknowledged[key]}");
        };
        Keys.Set(ZylMainControllerGetRecordSetting, UsualVolume);
        Keys.Set(ZylMainControllerGetPlayRecordSetting, UsualVolume);
        On<ZylLongParamValue>(ZylMainControllerSetRecordSetting, volume => Keys.Set(ZylMainControllerGetRecordSetting, volume));
        On<ZylLongParamValue>(ZylMainControllerSetPlayRecordSetting, volume => Keys.Set(ZylMainControllerGetPlayRecordSetting, volume));
        On<ZylLongParamValue>(ZylCommonTest, test =>
        {
            if (test.value == ZylCommonTestID.PlayRecordSound) PlayEffect(0);
        });
        On<ZylLongParamValue>(ZylMainControllerPlayRecordAttr, effect => PlayEffect(effect.value));
        On<ZylLongParamValue>(ZylCameraSwitch, index => Keys.Set(ZylCameraCurrentCameraIndex, index));
        KeepAndTell(ZylCommonTest, ZylKeys.ZylCameraPhotoSize, ZylCameraSwitch, ZylCameraAntiLarsenAlgorithmEnable,
            ZylMainControllerRecordState, ZylMainControllerPlayRecordAttr, ZylMainControllerSetPlayRecordSetting,
            ZylMainControllerSetRecordSetting, ZylMainControllerGetRecordSetting, ZylGimbalWorkMode);
    }

    internal override void OnLateUpdate()
    {
        // The Wi-Fi summary below passes this check too. It comes every 60 frames only because 60
        // is a multiple of 6; with 7 here it would come every 420.
        if (!IsLinked || Scene.Frame % FramesPerMotorReport != 0) return;
        foreach (var (key, wheel) in motors)
        {
            if (!Keys.IsListened(key)) continue;
            // Before the world is built, zeros are reported. Speed is rounded but the angle is
            // cut: 12.7 gives 13 as speed and 12 as degree.
            var (speed, angle) = World.IsBuilt ? Body.Wheel(wheel) : default;
            Keys.Push(key, FormattableString.Invariant($$"""{"speed":{{(int)MathF.Round(speed)}},"degree":{{(int)angle}}}"""));
        }
        if (Scene.Frame % 60 != 0 || !Keys.IsListened(ZylWiFiLinkDebugInfo)) return;
        Keys.Set(ZylWiFiLinkDebugInfo, $"channel {Number(ZylWiFiLinkCurrentChannelNumber)}, quality {Number(ZylAirLinkSignalQuality)}, "
            + $"up {(int)Scene.Time} s");
    }

    /// <summary>The sounds that programs know, by their numbers from 0; higher ones begin again with the first.</summary>
    void PlayEffect(long number)
    {
        var sounds = RobotCall.Sounds;
        // The remainder is taken before Abs, which would overflow on the smallest long. Negative
        // numbers count by their size: with 10 sounds, -3 plays number 3 and -12 plays number 2.
        Get<SpeakerModule>().Play(sounds[(int)(Math.Abs(number % sounds.Count))].Recipe);
    }

    long Number(ZylKeys key) => Keys.Get<ZylLongParamValue>(key).value;
}
