/*
 * Drives the capture panel by keys, clicks and states pushed as if by the robot, and looks at
 * three results: what the buttons show, which toasts appear and which files the album holds.
 * Photos and videos need a picture, so tests that save one call GiveGraphics first. A recording
 * can be started here or by the robot itself, and the tests cover how it ends, what blocks it and
 * what only warns.
 */
using App.Tests.Control;
using App.Tests.Play;
using Engine;
using Engine.Tests;
using Wheelhouse;
using Wheelhouse.Bridge;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace App.Tests.Cockpit;

/// <summary>Photo, video and speaker in the cockpit.</summary>
public sealed class CapturePanelTests : PlayTest
{
    static readonly string[] buttons = ["TakePhotoButton", "StartRecordButton", "VoiceButton"];

    static Sounds Sounds => Application.Current.Part<Sounds>();
    /// <summary>
    /// The stop button is shown only during a recording, so it stands for the panel's state.
    /// </summary>
    bool Records => Shown("StopRecordButton");

    /// <summary>Whether photo and record take no press.</summary>
    (bool Photo, bool Record) Rests => (!Usable("TakePhotoButton"), !Usable("StartRecordButton"));

    /// <summary>
    /// One character per button in the order of the array: "!.." is a warning on the photo button
    /// alone.
    /// </summary>
    string Signs => string.Concat(buttons.Select(button => Shown($"{button}/WarningImage") ? '!' : '.'));

    /// <summary>The length of each entry, 0 for a photo.</summary>
    int[] Album => [.. Directory.GetFiles(Directory.CreateDirectory(PathOf("Media/Thumb")).FullName, "*.jpg")
        .Select(file => ZylLocalAlbumFile.Read(Path.GetFileNameWithoutExtension(file))!.Duration).Order()];

    bool Usable(string button) => Headless.Find(button).Get<Button>()!.Usable;

    /// <summary>Without a GPU the camera has no picture.</summary>
    void GiveGraphics()
    {
        // Drawing once hands the scene a graphics device; the frames after it let the camera use
        // it.
        Scene.Draw(new Sketch());
        Headless.Run(2);
    }

    [Fact]
    public void Keys_take_a_photo_and_a_video_and_the_buttons_rest_after_each_even_while_hidden()
    {
        GiveGraphics();
        Tap(Key.C);
        Assert.Equal(((true, false), true), (Rests, Shown("ShootingPhotoImage")));
        // This press falls into the rest after the first photo and must be ignored: the album ends
        // with one photo.
        Tap(Key.C);
        // The rest has to run out while the panel is inactive; if its timer stopped with the
        // panel, the buttons would still be blocked afterwards.
        Headless.Find("CommonMediaPanel").Active = false;
        Headless.Seconds(1.2f);
        Headless.Find("CommonMediaPanel").Active = true;
        Assert.Equal(((false, false), false), (Rests, Records || Shown("ShootingPhotoImage")));

        Tap(Key.V);
        Headless.Seconds(0.6f);
        Assert.Equal(("00:01", true), (Headless.Text("StopRecordButton/TimeText"), Sounds.Recording));
        // The time is in milliseconds: 3,725,900 is 62 minutes and 5.9 seconds. Minutes run on
        // past 59 and the fraction is dropped.
        EventMachine.SendEvent(CommonEventID.Event_RecordVideoTimeUpdate, 3_725_900UL);
        Assert.Equal("62:05", Headless.Text("StopRecordButton/TimeText"));
        Tap(Key.V);
        Assert.Equal((true, true), Rests);
        Assert.True(Shown("ShootingVideoImage") && !Sounds.Recording);
        Assert.Equal([0, 1], Album);
        Assert.Empty(Toasts);
    }

    /// <summary>
    /// The signs come first, then the prompt for a photo, then the toast for a video. Trouble with
    /// the card stops only photos, and a video starts with a warning. Without a camera or a link
    /// the last value is null, because the video is refused with a dialog.
    /// </summary>
    [Theory]
    [InlineData(ZylCameraSDCardIsInserted, "false", "!..", "media_toast_sdcard_not_connect_photo", "media_toast_sdcard_not_connect")]
    [InlineData(ZylCameraSDCardHasError, "true", "!..", "media_toast_sdcard_error_photo", "media_toast_sdcard_error")]
    [InlineData(ZylCameraSDCardAvailablePhotoCount, "0", "!..", "media_toast_sdcard_not_vulom_photo", "media_toast_sdcard_not_vulom")]
    [InlineData(ZylCameraConnection, "false", "!!.", "media_toast_no_camera_photo", null)]
    [InlineData(ZylVyrmekSystemConnection, "false", "!!!", "media_popup_device_not_connect", null)]
    public void What_is_missing_is_told_at_a_press(ZylKeys key, string value, string signs, string prompt, string? warning)
    {
        GiveGraphics();
        Push(key, value);
        Assert.Equal(signs, Signs);
        Tap(Key.C);
        // The press clears the photo button's sign, while those of the other buttons stay.
        Assert.Equal((TextOf(prompt), $".{signs[1..]}"), (Headless.Text("Short/ContentText"), Signs));
        Click("OKButton");
        Assert.Empty(Album);
        // Leaves only what the video key causes for the check below.
        Toasts.Clear();
        Tap(Key.V);
        Assert.Equal(warning is null ? [] : [TextOf(warning)], Toasts);
        Assert.Equal((warning is not null, warning is null), (Records, IsViewOpen(ModuleType.MT_InfoShow)));
    }

    /// <summary>
    /// A null toast means that none is looked for, not that none may appear.
    /// </summary>
    [Theory]
    [InlineData("link", "media_toast_stop_connnect"), InlineData("camera", "media_toast_stop_record_camera_error")]
    [InlineData("background", null), InlineData("robot", null), InlineData("menu", null), InlineData("window", null)]
    public void A_video_is_kept_whatever_ends_it(string end, string? toast)
    {
        GiveGraphics();
        Tap(Key.V);
        Headless.Seconds(0.5f);
        switch (end)
        {
            case "link": Robot.Drop(); break;
            case "camera": Push(ZylCameraConnection, "false"); break;
            case "background": EventMachine.SendEvent(CommonEventID.EventID_InBackground, true); break;
            case "robot": Push(ZylCameraIsRecording, "false"); break;
            case "menu": EventMachine.SendEvent(CommonEventID.Event_Logic_EnterMenu); break;
            default:
                // Starts the application anew, which closes the old window in the middle of the
                // recording.
                StartLinked();
                // On a busy machine the film is finished only after the window has closed
                Assert.True(SpinWait.SpinUntil(() => Album.Length == 1, Patience.Milliseconds));
                break;
        }
        Headless.Seconds(1);
        Robot.Restore();
        Headless.Seconds(3);
        // Both of these endings leave the cockpit, so it has to be entered again before its
        // buttons can be looked at.
        if (end is "menu" or "window") Enter();
        // Half a second of video is listed with a length of 1, which tells it from a photo's 0.
        Assert.Equal([1], Album);
        Assert.Equal((false, false), Rests);
        Assert.False(Records || Sounds.Recording);
        if (toast is not null) Assert.Contains(TextOf(toast), Toasts);
    }

    [Fact]
    public void A_robot_that_records_by_itself_is_shown_and_trouble_with_its_card_only_warns()
    {
        // No key was pressed: the robot's own report is enough to show a recording. The three card
        // states that follow add a toast each, but don't end it.
        Push(ZylCameraIsRecording, "true");
        Push(ZylCameraSDCardAvailableRecordingTimeInSeconds, "0");
        Push(ZylCameraSDCardHasError, "true");
        Push(ZylCameraSDCardIsInserted, "false");
        Headless.Find("CommonMediaPanel").Get<CommonMediaPanel>()!.OnCommonEventTakePhoto();
        // In the order of the pushes above; the last comes from asking for a photo during the
        // recording.
        string[] told = ["sdcard_not_vulom", "sdcard_error", "sdcard_not_connect", "starting_record_not_photo"];
        Assert.Equal(told.Select(key => TextOf($"media_toast_{key}")), Toasts);
        Assert.True(Records);
        Push(ZylCameraIsRecording, "false");
        Assert.Equal((false, false), Rests);
        Assert.False(Records);
    }

    [Fact]
    public void A_recording_that_fails_at_once_is_told_and_the_panel_returns()
    {
        // A file where the folder should be keeps the album from being created, so saving fails.
        File.WriteAllText(PathOf("Media"), "in the way");
        Tap(Key.V);
        Headless.Seconds(1);
        Assert.Equal([TextOf("common_save_file_failed")], Toasts);
        Assert.False(Records);
        ExpectErrors("The picture can't be saved");
    }

    [Fact]
    public void The_speaker_silences_the_motors_and_stays_off_after_a_restart()
    {
        (string, float) Speaker() => (Headless.Find("VoiceButton/Icon").Get<Icon>()!.Symbol, Sounds.Motors.Volume);
        Tap(Key.M);
        Assert.Equal(("volume-off", 0), Speaker());
        // The new application must take the muted state from the stored settings, not from the old
        // objects.
        StartLinked();
        Enter();
        Assert.Equal(("volume-off", 0), Speaker());
        Tap(Key.M);
        Assert.Equal(("volume-high", 1), Speaker());
    }
}
