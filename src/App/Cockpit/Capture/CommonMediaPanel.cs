/*
 * Lets the user take photos, record videos and switch the robot's speaker, and shows which of
 * these is possible. A press is first checked against the running capture and the button's
 * refusal, then goes to mController and out as an event. Each assignment to State works the
 * refusals out anew and hands them to the buttons. Recordings begin and end on screen in
 * ShowRecording, whoever caused them, and Rest blocks the buttons for a while after a capture.
 */
using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Cockpit.MediaTexts;
using static Wheelhouse.Frame.CommonEventID;

namespace Wheelhouse.Cockpit;

/// <summary>The cockpit's three buttons for photo, video and the robot's speaker.</summary>
public sealed partial class CommonMediaPanel : Component
{
    /// <summary>How long the photo button takes no press after a capture, and the record button after a video.</summary>
    const float RestSeconds = 2;

    [At("TakePhotoButton")] readonly CaptureButton TakePhotoButton = null!;
    [At("StartRecordButton")] readonly CaptureButton StartRecordButton = null!;
    [At("StopRecordButton")] readonly Node StopRecordButton = null!;
    [At("StopRecordButton/TimeText")] readonly Text RecordingTimeText = null!;
    [At("VoiceButton")] readonly CaptureButton VoiceButton = null!;
    [At("ShootingPhotoImage")] readonly Node mShootingPhoto = null!;
    [At("ShootingVideoImage")] readonly Node mShootingVideo = null!;
    [At(".")] readonly Animator mAnimator = null!;
    /// <summary>
    /// Read once, so a recording is stopped on the same controller that started it, even if another
    /// becomes current meanwhile.
    /// </summary>
    readonly IControl mController = ControllerFactory.Current;
    readonly Sounds mSounds = Application.Current.Part<Sounds>();
    /// <summary>
    /// isRecording is what the panel shows and acts on; the other two repeat the robot's last
    /// report and may lag behind a press.
    /// </summary>
    bool isRecording, isRobotRecording, isShootingPhoto;
    /// <summary>
    /// The latest rest. Both arcs share it, so a new rest or a recording finishes the one before.
    /// </summary>
    Tween? mRest;

    CaptureState State
    {
        get;
        set
        {
            // Stored before the buttons are set, because SetVoiceButtonStatus reads State again.
            // The initial value goes straight to the field and paints nothing.
            field = value;
            SetTakePhotoButtonStatus(value.PhotoRefusal);
            SetRecordButtonStatus(value.RecordRefusal);
            SetVoiceButtonStatus(value.VoiceRefusal);
        }
    } = new();

    public bool isSDCardFull => State.isSDCardFull;
    public bool CanTakePhoto => State.CanTakePhoto;

    /// <summary>Acts like the photo button, for pages with buttons of their own.</summary>
    public void OnCommonEventTakePhoto() => OnTakePhotoButtonCLick();

    /// <summary>Stops a running recording at once, without the rest. Where none runs, true starts one.</summary>
    public void OnCommonEventRecordVideo(bool start)
    {
        if (isRecording) StopRecording();
        else if (start) OnStartRecordButtonClick();
    }

    protected override void OnCreate()
    {
        this.Bus(EventID_InBackground, OnInBackGround);
        this.Bus(Event_FetchThumbnailSuceed, OnFetchThunailSuceed);
        this.Bus(Event_RecordVideoTimeUpdate, OnRecordingTimeUpdate);
        // Comes before the first report, as the refusals depend on it; later copies made with
        // "with" carry it along.
        State = State with { isSimulated = mController is UnRealController };
        ListenToRobot();
        // Applies the connection as it is now, for State begins as not connected.
        OnIsRobotConenct(mController.IsConnect);
    }

    /// <summary>A clip that is cut short would leave a button shrunk.</summary>
    protected override void OnDisable() => Scene.Tweens.Finish(mAnimator);

    protected override void OnDestroy()
    {
        if (!isRecording) return;
        // Doesn't go through StopRecording, which would animate a panel that is going away. The
        // sounds belong to the application and outlive the panel, so their flag must be cleared
        // here.
        mSounds.Recording = isRecording = isRobotRecording = false;
        mController.StopRecordVideo();
    }

    void SetTakePhotoButtonStatus(string? refusal) => TakePhotoButton.Show(refusal);
    void SetRecordButtonStatus(string? refusal) => StartRecordButton.Show(refusal);

    void SetVoiceButtonStatus(string? refusal)
    {
        VoiceButton.Show(refusal);
        // Muted means available but switched off; a speaker that can't be used looks unavailable
        // instead.
        VoiceButton.Node.Get<States>()!.Set("muted", refusal is null && !State.isVoiceON);
    }

    /// <summary>
    /// Clears only the sign. The button keeps its refusal, so the next press tells the reason
    /// again.
    /// </summary>
    void SetPhotoWarningImageStatus(bool shown) => TakePhotoButton.Warns = shown;
    void SetRecordWarningImageStatus(bool shown) => StartRecordButton.Warns = shown;
    void SetVoiceWarningImageStatus(bool shown) => VoiceButton.Warns = shown;

    void OnTakePhotoButtonCLick()
    {
        // The button is hidden during a recording, but OnCommonEventTakePhoto still leads here.
        if (isRecording)
        {
            Fail("media_toast_starting_record_not_photo");
        }
        else if (isShootingPhoto)
        {
            Fail("media_toast_starting_record_photo");
        }
        else if (TakePhotoButton.Refuses())
        {
            SetPhotoWarningImageStatus(false);
        }
        else
        {
            mController.TakePhoto();
            EventMachine.SendEvent(Event_RobotTakePhoto);
            mSounds.Play("photo");
        }
    }

    void OnStartRecordButtonClick()
    {
        if (isRecording)
        {
            Fail("media_toast_starting_record");
        }
        else if (StartRecordButton.Refuses())
        {
            SetRecordWarningImageStatus(false);
        }
        else
        {
            if (State.isSDCardError) Warn("media_toast_sdcard_error");
            // The card's error is told separately, so a faulty card that is also reported as not
            // inserted gives two warnings. Whether it is full matters only when it is inserted.
            if (!State.isSDCardInsert) Warn("media_toast_sdcard_not_connect");
            else if (isSDCardFull) Warn("media_toast_sdcard_not_vulom");
            // Sets isRecording before the robot is asked, so its report of the start finds the
            // recording shown and doesn't begin it twice.
            ShowRecording(true);
            mController.StartRecordVideo();
            EventMachine.SendEvent(Event_RobotRecordVideo, true);
        }
    }

    /// <summary>
    /// Adds the sound and the rest to StopRecording, which the background, a page's event and the
    /// robot's own stop use without the rest.
    /// </summary>
    void OnStopRecordButtonCLick()
    {
        StopRecording();
        mSounds.Play("record_end");
        Rest(mShootingVideo);
    }

    /// <summary>The setting is saved at once: the robot remembers its switch, and after a restart the two must agree.</summary>
    void OnVoiceButtonClick()
    {
        if (VoiceButton.Refuses())
        {
            SetVoiceWarningImageStatus(false);
            return;
        }
        // State stays as it is here; the button's look changes when the robot reports its sound
        // switch.
        bool on = !State.isVoiceON;
        mController.SendAudio(on);
        EventMachine.SendEvent(Event_RobotVoice, on);
        UserSettings.Audio.Value = on;
        SettingManager.SaveSettingToXML();
    }

    void OnInBackGround(bool inBackground)
    {
        // Coming back to the foreground doesn't resume the recording.
        if (inBackground && isRecording) StopRecording();
    }

    void OnFetchThunailSuceed() => Debuger.Log($"{Node.Name}: the album has a new entry");

    /// <summary>
    /// Whole division drops the rest: 61999 milliseconds show as 61 seconds.
    /// </summary>
    void OnRecordingTimeUpdate(ulong milliseconds) => RecordingTimeText.Value = TimeTexts.Clock((long)(milliseconds / 1000));

    void StopRecording()
    {
        // Clears isRecording first, so the robot's report of the stop finds nothing left to end.
        ShowRecording(false);
        mController.StopRecordVideo();
    }

    void ShowRecording(bool on)
    {
        mSounds.Recording = isRecording = on;
        RecordingTimeText.Value = TimeTexts.Clock(0);
        StopRecordButton.Active = on;
        TakePhotoButton.Node.Active = StartRecordButton.Node.Active = !on;
        Animate(on ? "RecordStartAnim" : "RecordStopAnim");
        // After a stop, sound and rest are left to the caller.
        if (!on) return;
        // A rest from an earlier photo must not run on into the recording.
        mRest?.Finish();
        mSounds.Play("record_start");
    }

    void Animate(string clip)
    {
        Scene.Tweens.Finish(mAnimator);
        mAnimator.Play(clip);
    }

    /// <summary>A tween, since a frame task would end for good when the panel is hidden.</summary>
    void Rest(Node arc)
    {
        mRest?.Finish();
        arc.Active = true;
        TakePhotoButton.Node.Get<Button>()!.Interactable = false;
        // After a photo a video may start at once; after a video both buttons wait.
        StartRecordButton.Node.Get<Button>()!.Interactable = arc == mShootingPhoto;
        mRest = Scene.Tweens.Delay(this, RestSeconds, IHideLoadingImage);
    }

    void IHideLoadingImage()
    {
        // Undoes either kind of rest, so it needn't know which arc was shown.
        mShootingPhoto.Active = false;
        mShootingVideo.Active = false;
        TakePhotoButton.Node.Get<Button>()!.Interactable = true;
        StartRecordButton.Node.Get<Button>()!.Interactable = true;
    }
}
