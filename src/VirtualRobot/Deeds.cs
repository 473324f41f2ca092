using System.Globalization;
using Engine;
using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>What the robot does at a word. Words that stream, such as the sticks', come here in each frame, as numbers.</summary>
sealed class Deeds
{
    delegate void Deed(Payload payload);

    readonly KeyStore keys;
    readonly Dictionary<ZylKeys, Deed> deeds;
    FrameTask? recording;

    public Deeds(Scene scene, KeyStore keys, World world)
    {
        this.keys = keys;
        deeds = new()
        {
            [ZylCameraDigitalZoomFactor] = payload => world.Zoom = Math.Max(1, payload.Read<ZylLongParamValue>().value / 100f),
            [ZylCameraDate] = _ => keys[ZylCameraIsTimeSynced] = KeyValues.Yes,
            [ZylCameraStartShootPhoto] = _ => scene.Tasks.Run(Shoot()),
            [ZylCameraStartRecordVideo] = _ =>
            {
                recording?.Stop();
                recording = scene.Tasks.Run(Record());
            },
            [ZylCameraStopRecordVideo] = _ =>
            {
                recording?.Stop();
                keys[ZylCameraIsRecording] = KeyValues.No;
            },
        };
    }

    public void Do(ZylKeys key, Payload payload)
    {
        if (deeds.TryGetValue(key, out var deed)) deed(payload);
    }

    IEnumerator<Wait> Shoot()
    {
        keys[ZylCameraIsShootingPhoto] = KeyValues.Yes;
        yield return Wait.Seconds(0.5f);
        keys[ZylCameraIsShootingPhoto] = KeyValues.No;
    }

    IEnumerator<Wait> Record()
    {
        keys[ZylCameraIsRecording] = KeyValues.Yes;
        for (int seconds = 0; ; seconds++)
        {
            keys[ZylCameraCurrentRecordingTimeInSeconds] = string.Create(CultureInfo.InvariantCulture, $$"""{"value":{{seconds}}}""");
            yield return Wait.Seconds(1);
        }
    }
}
