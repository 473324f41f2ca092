/*
 * Keeps State in step with the robot and decides what a report means for a running recording.
 * ListenToRobot ties each key to a handler; reports on connection, camera, card and sound go
 * through Store, and the setter of State then repaints the buttons. A lost connection or camera
 * breaks a recording off, while trouble with the card only brings a warning.
 */
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;
using static Wheelhouse.Cockpit.MediaTexts;

namespace Wheelhouse.Cockpit;

/// <summary>What the robot reports, and what that means for a recording that runs.</summary>
public sealed partial class CommonMediaPanel
{
    bool IsFilming => isRecording && State.HasCamera;

    void ListenToRobot()
    {
        this.Robot(ZylVyrmekSystemConnection, OnIsRobotConenct);
        this.Robot(ZylCameraConnection, OnIsCameraInsert);
        this.Robot(ZylCameraSDCardIsInserted, OnIsSDCardInsert);
        this.Robot(ZylCameraSDCardHasError, OnIsSDCardError);
        this.Robot(ZylCameraSDCardAvailablePhotoCount, OnAvailablePhotoCount);
        this.Robot(ZylCameraSDCardAvailableRecordingTimeInSeconds, OnAvailableRecordingTimeInSeconds);
        this.Robot(ZylCameraIsShootingPhoto, OnIsShootingPhoto);
        this.Robot(ZylCameraIsRecording, OnIsRobotRecording);
        this.Robot(ZylVyrmekSystemSoundEnabled, OnVyrmekSystemSoundEnabled);
    }

    void Store(CaptureState reported)
    {
        // A repeated report is not logged, nor does it bring back a sign that a press has cleared,
        // since CaptureButton skips an unchanged reason.
        if (reported != State) Debuger.Log($"{Node.Name}: {reported}");
        State = reported;
    }

    void OnIsRobotConenct(bool connected)
    {
        Store(State with { isRobotConnect = connected });
        if (!connected && isRecording) BreakOff("media_toast_stop_connnect");
    }

    void OnIsCameraInsert(bool attached)
    {
        Store(State with { isCameraInsert = attached });
        if (!attached && isRecording && State.isRobotConnect) BreakOff("media_toast_stop_record_camera_error");
    }

    void OnIsSDCardInsert(bool inserted)
    {
        Store(State with { isSDCardInsert = inserted });
        if (!inserted && IsFilming) Warn("media_toast_sdcard_not_connect");
    }

    void OnIsSDCardError(bool error)
    {
        Store(State with { isSDCardError = error });
        if (error && IsFilming) Warn("media_toast_sdcard_error");
    }

    void OnAvailablePhotoCount(long count) => Store(State with { availablePhotoCount = count });

    void OnAvailableRecordingTimeInSeconds(long seconds)
    {
        Store(State with { availableRecordingTimeInSeconds = seconds });
        // With 0 seconds left but no card inserted, nothing is said here: the missing card has its
        // own warning.
        if (IsFilming && State is { isSDCardInsert: true, isSDCardFull: true }) Warn("media_toast_sdcard_not_vulom");
    }

    void OnVyrmekSystemSoundEnabled(bool on) => Store(State with { isVoiceON = on });

    void OnIsShootingPhoto(bool shooting)
    {
        isShootingPhoto = shooting;
        // The animation and the rest hang on this report, not on the press, so a photo that the
        // panel didn't ask for gets them too.
        if (!shooting || isRecording) return;
        Animate("TakePhotoAnim");
        Rest(mShootingPhoto);
    }

    /// <summary>A robot may start and stop by itself, as its programs do.</summary>
    void OnIsRobotRecording(bool recording)
    {
        // Needs the old value, so it comes before the assignment. Only a change from true to false
        // counts: after a press on record, a report of false that precedes the robot's first true
        // must not end the new recording.
        bool stopped = isRobotRecording && !recording;
        isRobotRecording = recording;
        if (recording && !isRecording)
        {
            ShowRecording(true);
        }
        else if (stopped && isRecording)
        {
            StopRecording();
            mSounds.Play("record_end");
        }
    }

    void BreakOff(string reason)
    {
        Warn(reason);
        // Takes the path of the button, so the end is heard and the rest follows.
        OnStopRecordButtonCLick();
    }
}
