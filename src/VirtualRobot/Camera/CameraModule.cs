using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.World;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>The camera: what it sees, its zoom, its clock, and whether it takes a photo or a video.</summary>
public sealed class CameraModule : RobotModule
{
    /// <summary>Values of the anti-flicker key. The arena's lamps run at 50 Hz, which is 2.</summary>
    const int FlickerAuto = 1, Flicker60Hz = 3;

    readonly Flicker flicker = new();
    bool flickers;
    Camera? eye;
    FrameTask? recording;

    /// <summary>The camera's zoom, from 100, the whole picture, to 400.</summary>
    internal long Zoom { get; private set; } = 100;

    /// <summary>How many times the zoom enlarges the picture, from 1 to 4.</summary>
    internal float Magnification => Math.Clamp(Zoom / 100f, 1, 4);

    internal override void OnCreate()
    {
        Keys.Set(ZylCameraDigitalZoomFactor, Zoom);
        Keys.Set(ZylCameraHasMainCamera, true);
        Keys.Set(ZylCameraAntiFlicker, FlickerAuto);
        Keys.Remember(ZylCameraAntiFlicker);
        On<ZylLongParamValue>(ZylCameraDigitalZoomFactor, zoom => Zoom = zoom.value);
        On(ZylCameraAntiFlicker, OnStart);
        On(ZylCameraDate, () => Keys.Set(ZylCameraIsTimeSynced, true));
        On(ZylCameraStartShootPhoto, ShowShooting);
        On(ZylCameraStartRecordVideo, StartRecording);
        On(ZylCameraStopRecordVideo, StopRecording);
        Keep(ZylKeys.ZylCameraMode);
    }

    internal override void OnStart() => flickers = Keys.Get<ZylLongParamValue>(ZylCameraAntiFlicker).value == Flicker60Hz;

    internal override void OnLink(bool up)
    {
        if (!up) StopRecording();
    }

    /// <summary>Reports for a moment that a photo is being taken.</summary>
    internal void ShowShooting() => Scene.Tasks.Run(ShootPhoto());

    /// <summary>Draws what the camera sees now.</summary>
    internal void Draw(IGraphics graphics, ITarget picture)
    {
        if (eye is null)
        {
            eye = WorldLight.AddCamera(Scene.Root.AddChild("Camera"));
            RobotEye.Mount(eye, Body.Model);
        }
        eye.FieldOfView = RobotEye.Opening(Zoom);
        eye.Draw(graphics, picture);
        if (flickers) flicker.Draw(graphics, Scene.Time);
    }

    void StartRecording()
    {
        recording?.Stop();
        recording = Scene.Tasks.Run(CountRecordingTime());
    }

    void StopRecording()
    {
        recording?.Stop();
        Keys.Set(ZylCameraIsRecording, false);
    }

    IEnumerator<Wait> ShootPhoto()
    {
        Keys.Set(ZylCameraIsShootingPhoto, true);
        yield return Wait.Seconds(0.5f);
        Keys.Set(ZylCameraIsShootingPhoto, false);
    }

    /// <summary>A recording that has failed already is still reported first, or nobody would learn that it ended.</summary>
    IEnumerator<Wait> CountRecordingTime()
    {
        Keys.Set(ZylCameraIsRecording, true);
        int seconds = 0;
        do
        {
            Keys.Set(ZylCameraCurrentRecordingTimeInSeconds, seconds++);
            yield return Wait.Seconds(1);
        }
        while (!Get<RecorderModule>().HasFailed);
        Keys.Set(ZylCameraIsRecording, false);
    }
}
