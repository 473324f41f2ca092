/*
 * Sends the camera's settings and actions to the robot and shows what the robot reports back. The
 * listeners set up in OnCreate are the only writers of the fields; the buttons just send, so the
 * page changes when a report comes and not when a button is pressed. Mode, recording state and
 * recording time all meet in ShowAction, which labels the one action button, and OnCameraAction
 * picks its command from the same fields, so that label and command agree.
 */
using System.Globalization;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;
using PhotoSize = Wheelhouse.Bridge.ZylCameraPhotoSize;

namespace Wheelhouse.Tools;

/// <summary>Tries the robot's camera, and the tests of its sound.</summary>
public sealed class ViewCamera : UITool
{
    /// <summary>
    /// The path of the action button, used both for its text and for its look.
    /// </summary>
    const string Action = "CameraActionNode/Button";

    ZylCameraMode mCameraMode;
    bool mIsRecording, mPlaySoundEnabled;
    int mRecordingTimeInSeconds;

    /// <summary>
    /// Mode 0 takes photos; any other value counts as video.
    /// </summary>
    bool TakesVideos => mCameraMode != 0;
    Node mCameraVideoSize => Row("VideoSize");
    Node mCameraPhotoSize => Row("PhotoSize");

    public override string GetName() => "相机";

    protected override void OnCreate()
    {
        // Before the first report the fields hold their defaults, so the button offers a photo.
        ShowAction();
        // Qualified because the plain name also belongs to the enum that OnMode casts to; the same
        // goes for the photo size key below.
        Listen(ZylKeys.ZylCameraMode, OnMode);
        Listen(ZylCameraCurrentRecordingTimeInSeconds, seconds =>
        {
            mRecordingTimeInSeconds = seconds.IntValue;
            ShowAction();
        });
        Listen(ZylCameraIsRecording, recording =>
        {
            Debuger.Log($"QX: ZylCameraIsRecording {recording.BoolValue}");
            mIsRecording = recording.BoolValue;
            // Stopping clears the time, so the next recording doesn't begin with the old one.
            // Starting keeps it, since a report of the seconds may have come first.
            mRecordingTimeInSeconds = recording.BoolValue ? mRecordingTimeInSeconds : 0;
            ShowAction();
        });
        Listen(ZylKeys.ZylCameraPhotoSize, size =>
        {
            Debuger.Log($"QX: ZylCameraPhotoSize {size}");
            // The toggles stand in another order than the enum's values, so each size is mapped by
            // hand. 2560x1440 and any unknown size fall to toggle 0.
            In<ToggleGroup>("CameraPhotoSizeNode").SetSilently((PhotoSize)size.IntValue switch
            {
                PhotoSize.PhotoSize1920x1080 => 1,
                PhotoSize.PhotoSize1280x720 => 2,
                _ => 0,
            });
        });
        Listen(ZylKeys.ZylCameraVideoFormat, format =>
        {
            Debuger.Log($"QX: ZylCameraVideoSize {format}");
            // Format 0 selects toggle 0 and format 1 selects toggle 2; the toggle between them is
            // never selected from a report. Any other format leaves the group unchanged.
            if (format.IntValue is 0 or 1) In<ToggleGroup>("CameraVideoSizeNode").SetSilently(2 * format.IntValue);
        });
        Listen(ZylVyrmekSystemSoundEnabled, sound =>
        {
            mPlaySoundEnabled = sound.BoolValue;
            // The button names what a press will do, not the present state: "关" (off) while the
            // sound is on.
            Show("PlaySoundNode/PlaySoundButton", mPlaySoundEnabled ? "关" : "开");
        });
        Listen(ZylCameraCurrentCameraIndex, index =>
        {
            Debuger.Log($"Camera: current index: {index}");
            // The robot's index is used directly as the toggle's, so the toggles must stand in the
            // order of the cameras, as in SwitchCamera: 0 main, 1 secondary.
            In<ToggleGroup>("CameraSwitchNode").SetSilently(index.IntValue);
        });
    }

    void OnMode(ZylParamValue mode)
    {
        Debuger.Log($"QX: ZylCameraMode {mode}");
        mCameraMode = (ZylCameraMode)mode.IntValue;
        In<ToggleGroup>("CameraModeNode").SetSilently(TakesVideos ? 1 : 0);
        // The two rows of sizes take turns: only the one that fits the mode is shown.
        mCameraVideoSize.Active = TakesVideos;
        mCameraPhotoSize.Active = !TakesVideos;
        ShowAction();
    }

    void ShowAction()
    {
        // Only the part within the hour is shown: 3725 seconds are passed on as 125.
        string time = TimeTexts.Clock(mRecordingTimeInSeconds % 3600);
        Show(Action, TakesVideos ? $"{(mIsRecording ? "停止录像" : "开始录像")} {time}" : "拍照");
        Row(Action).Get<States>()!.Set("urgent", mIsRecording);
    }

    void OnCameraAction()
    {
        // The mode is asked first, so in photo mode the button shoots even if a recording is
        // reported.
        var action =
            !TakesVideos ? ZylCameraStartShootPhoto
            : mIsRecording ? ZylCameraStopRecordVideo
            : ZylCameraStartRecordVideo;
        Debuger.Log("QX: OnCameraAction ");
        Debuger.Log($"QX: {action} ");
        Perform(action);
    }

    void OnCaptureModeButtonClicked() => Set(ZylKeys.ZylCameraMode, 0);
    void OnVideoModeButtonClicked() => Set(ZylKeys.ZylCameraMode, 1);

    void On720P30FpsVideoSizeButtonClicked() => Set(ZylKeys.ZylCameraVideoFormat, 0);
    void On1080P30FpsVideoSizeButtonClicked() => Set(ZylKeys.ZylCameraVideoFormat, 1);

    // The robot knows no format with 60 frames a second
    void On720P60FpsVideoSizeButtonClicked() { }
    void On1080P60FpsVideoSizeButtonClicked() { }

    void On1080PPhotoSizeButtonClicked() => SetPhotoSize(PhotoSize.PhotoSize1920x1080);
    void On720PPhotoSizeButtonClicked() => SetPhotoSize(PhotoSize.PhotoSize1280x720);
    void On2KPhotoSizeButtonClicked() => SetPhotoSize(PhotoSize.PhotoSize2560x1440);

    void SetPhotoSize(PhotoSize size) => Set(ZylKeys.ZylCameraPhotoSize, (int)size);

    void OnMainCameraButtonClicked() => SwitchCamera(0);
    void OnSecondaryCameraButtonClicked() => SwitchCamera(1);

    void SwitchCamera(int index) =>
        Perform(ZylCameraSwitch, new ZylLongParamValue(index), Logs("Camera: switch succeeded", "Camera: switch failed"));

    void OnCameraDigitalZoomValueChanged(float zoom)
    {
        Debuger.Log(FormattableString.Invariant($"QX: OnCameraDigitalZoomValueChanged {zoom}"));
        // The robot takes tenths as a whole number, and the cast cuts off the rest: 1.57 is sent
        // as 15.
        Set(ZylCameraDigitalZoomFactor, (long)(zoom * 10));
    }

    void OnNormalButtonClicked() => SetBitRate(2.4f);
    void OnGoodButtonClicked() => SetBitRate(3.4f);
    void OnBestButtonClicked() => SetBitRate(6);

    /// <summary>
    /// The value goes out as a float in megabits; the log line rounds it to one decimal.
    /// </summary>
    void SetBitRate(float megabits) => Set(ZylCameraVideoTransRate, new ZylFloatParamValue(megabits),
        Logs(FormattableString.Invariant($"ZylCameraVideoTransRate Set {megabits:F1}Mbps")));

    void OnPlaySoundSwitchButtonClicked()
    {
        // Turns round the last reported state. The field itself waits for the robot's report, so a
        // refused change leaves the button right.
        bool wanted = !mPlaySoundEnabled;
        Set(ZylVyrmekSystemSoundEnabled, wanted, Logs("QX: Set Succeeded"));
        // The sound test follows the switch: recording starts when the sound is turned on and
        // stops when it is turned off.
        Set(ZylCommonTest, wanted ? ZylCommonTestID.StartRecordSound : ZylCommonTestID.StopRecordSound);
    }

    void OnPlayCacheSoundButtonClicked() => Set(ZylCommonTest, ZylCommonTestID.PlayRecordSound);
    void OnStartVideoCacheButtonClicked() => Set(ZylCommonTest, ZylCommonTestID.StartRecordVideo);
    void OnStopVideoCacheButtonClicked() => Set(ZylCommonTest, ZylCommonTestID.StopRecordVideo);
    void OnPlayVideoCacheButtonClicked() => Set(ZylCommonTest, ZylCommonTestID.PlayRecordVideo);
    void setRecordState(int state) => Set(ZylMainControllerRecordState, state);

    void setPlayAttribute()
    {
        // Text that is empty, not a number or too large for an int is logged, and nothing is sent.
        try { Set(ZylMainControllerPlayRecordAttr, int.Parse(In<InputField>("playNode").Value, CultureInfo.InvariantCulture)); }
        catch (Exception error) when (error is FormatException or OverflowException)
        {
            Debuger.LogError($"PlayRecord EffectID not value : {error.Message}");
        }
    }

    void getVoiceFixed()
    {
        // Fills both sliders from the robot on request; unlike the values in OnCreate, these are
        // not listened to.
        Read(ZylMainControllerGetRecordSetting, volume => In<Slider>("recordVoiceNode").SetSilently(volume.IntValue));
        Read(ZylMainControllerGetPlayRecordSetting, volume => In<Slider>("voiceNode").SetSilently(volume.IntValue));
    }

    /// <summary>
    /// Whole steps only: the cast drops any fraction, here and in setRecordVoice.
    /// </summary>
    void setPlayVoice(float volume) => Set(ZylMainControllerSetPlayRecordSetting, (int)volume);

    void setRecordVoice(float volume) => Set(ZylMainControllerSetRecordSetting, (int)volume);
}
