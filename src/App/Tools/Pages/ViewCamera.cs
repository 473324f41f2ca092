using System.Globalization;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Tools;

/// <summary>Tries the robot's camera, and the tests of its sound.</summary>
public sealed class ViewCamera : UITool
{
    const string Action = "CameraActionNode/Button";

    bool takesVideos, isRecording, playsSound;
    int recordedSeconds;

    public override string GetName() => "相机";

    protected override void OnCreate()
    {
        ShowAction();
        Listen(ZylKeys.ZylCameraMode, OnMode);
        Listen(ZylCameraCurrentRecordingTimeInSeconds, seconds =>
        {
            recordedSeconds = seconds.IntValue;
            ShowAction();
        });
        Listen(ZylCameraIsRecording, recording =>
        {
            Debuger.Log($"QX: ZylCameraIsRecording {recording.BoolValue}");
            (isRecording, recordedSeconds) = (recording.BoolValue, recording.BoolValue ? recordedSeconds : 0);
            ShowAction();
        });
        Listen(ZylCameraPhotoSize, size =>
        {
            Debuger.Log($"QX: ZylCameraPhotoSize {size}");
            In<ToggleGroup>("CameraPhotoSizeNode").SetSilently(size.IntValue is 0 or 1 ? size.IntValue + 1 : 0);
        });
        Listen(ZylKeys.ZylCameraVideoFormat, format =>
        {
            Debuger.Log($"QX: ZylCameraVideoSize {format}");
            if (format.IntValue is 0 or 1) In<ToggleGroup>("CameraVideoSizeNode").SetSilently(2 * format.IntValue);
        });
        Listen(ZylVyrmekSystemSoundEnabled, sound => Show("PlaySoundNode/PlaySoundButton", (playsSound = sound.BoolValue) ? "关" : "开"));
        Listen(ZylCameraCurrentCameraIndex, index =>
        {
            Debuger.Log($"Camera: current index: {index}");
            In<ToggleGroup>("CameraSwitchNode").SetSilently(index.IntValue);
        });
    }

    void OnMode(ZylParamValue mode)
    {
        Debuger.Log($"QX: ZylCameraMode {mode}");
        takesVideos = mode.IntValue != 0;
        In<ToggleGroup>("CameraModeNode").SetSilently(takesVideos ? 1 : 0);
        (Row("VideoSize").Active, Row("PhotoSize").Active) = (takesVideos, !takesVideos);
        ShowAction();
    }

    void ShowAction()
    {
        Show(Action, takesVideos ? $"{(isRecording ? "停止录像" : "开始录像")} {recordedSeconds / 60 % 60:D2}:{recordedSeconds % 60:D2}" : "拍照");
        Row(Action).Get<States>()!.Set("urgent", isRecording);
    }

    void OnCameraAction()
    {
        var action = !takesVideos ? ZylCameraStartShootPhoto : isRecording ? ZylCameraStopRecordVideo : ZylCameraStartRecordVideo;
        Debuger.Log("QX: OnCameraAction ");
        Debuger.Log($"QX: {action} ");
        Perform(action);
    }

    void SetMode(int mode) => Set(ZylKeys.ZylCameraMode, mode);

    /// <summary>Every second choice has 60 pictures a second, which the robot doesn't know.</summary>
    void SetVideoFormat(int choice)
    {
        if (choice % 2 == 0) Set(ZylKeys.ZylCameraVideoFormat, choice / 2);
    }

    /// <summary>The robot counts 1080p, 720p, 2K.</summary>
    void SetPhotoSize(int choice) => Set(ZylKeys.ZylCameraPhotoSize, (choice + 2) % 3);

    void SwitchCamera(int index) =>
        Perform(ZylCameraSwitch, new ZylLongParamValue(index), Logs("Camera: switch succeeded", "Camera: switch failed"));

    void OnCameraDigitalZoomValueChanged(float zoom)
    {
        Debuger.Log(FormattableString.Invariant($"QX: OnCameraDigitalZoomValueChanged {zoom}"));
        Set(ZylCameraDigitalZoomFactor, (long)(zoom * 10));
    }

    void SetBitRate(float megabits) => Set(ZylCameraVideoTransRate, new ZylFloatParamValue(megabits),
        Logs(FormattableString.Invariant($"ZylCameraVideoTransRate Set {megabits:F1}Mbps")));

    void OnPlaySoundSwitchButtonClicked()
    {
        bool wanted = !playsSound;
        Set(ZylVyrmekSystemSoundEnabled, wanted, Logs("QX: Set Succeeded"));
        Set(ZylCommonTest, wanted ? ZylCommonTestID.StartRecordSound : ZylCommonTestID.StopRecordSound);
    }

    void OnPlayCacheSoundButtonClicked() => Set(ZylCommonTest, ZylCommonTestID.PlayRecordSound);
    void OnStartVideoCacheButtonClicked() => Set(ZylCommonTest, ZylCommonTestID.StartRecordVideo);
    void OnStopVideoCacheButtonClicked() => Set(ZylCommonTest, ZylCommonTestID.StopRecordVideo);
    void OnPlayVideoCacheButtonClicked() => Set(ZylCommonTest, ZylCommonTestID.PlayRecordVideo);
    void setRecordState(int state) => Set(ZylMainControllerRecordState, state);

    void setPlayAttribute()
    {
        try { Set(ZylMainControllerPlayRecordAttr, int.Parse(In<InputField>("playNode").Value, CultureInfo.InvariantCulture)); }
        catch (Exception error) when (error is FormatException or OverflowException)
        {
            Debuger.LogError($"PlayRecord EffectID not value : {error.Message}");
        }
    }

    void getVoiceFixed()
    {
        Read(ZylMainControllerGetRecordSetting, volume => In<Slider>("recordVoiceNode").SetSilently(volume.IntValue));
        Read(ZylMainControllerGetPlayRecordSetting, volume => In<Slider>("voiceNode").SetSilently(volume.IntValue));
    }

    void setPlayVoice(float volume) => Set(ZylMainControllerSetPlayRecordSetting, (int)volume);

    /// <summary>Of this volume's two keys it is the one named Get that can be written.</summary>
    void setRecordVoice(float volume) => Set(ZylMainControllerGetRecordSetting, (int)volume);
}
