using Wheelhouse.Control;

namespace Wheelhouse.Cockpit;

/// <summary>What the robot has reported about its camera, card and speaker, and what follows from it for the capture buttons.</summary>
public sealed record CaptureState
{
    internal const string NotConnected = "media_popup_device_not_connect";

    /// <summary>A simulated robot takes photos without a card, and has neither videos nor a speaker.</summary>
    public bool isSimulated { get; init; }

    public bool isRobotConnect { get; init; }
    public bool isCameraInsert { get; init; } = true;
    public bool isSDCardInsert { get; init; }
    public bool isSDCardError { get; init; }
    public long availablePhotoCount { get; init; } = 100;
    public long availableRecordingTimeInSeconds { get; init; } = 100;
    public bool isVoiceON { get; init; }

    public bool isSDCardFull => availablePhotoCount <= 0 || availableRecordingTimeInSeconds <= 0;
    public bool CanTakePhoto => PhotoRefusal is null;
    public bool HasCamera => isRobotConnect && isCameraInsert;

    /// <summary>The key of the text that says why no photo can be taken; null when one can.</summary>
    public string? PhotoRefusal =>
        !isRobotConnect ? NotConnected
        : isSimulated ? null
        : !isCameraInsert ? "media_toast_no_camera_photo"
        : isSDCardError ? "media_toast_sdcard_error_photo"
        : !isSDCardInsert ? "media_toast_sdcard_not_connect_photo"
        : isSDCardFull ? "media_toast_sdcard_not_vulom_photo"
        : null;

    /// <summary>A video needs no card: this device records it.</summary>
    public string? RecordRefusal => VoiceRefusal ?? (isCameraInsert ? null : "media_popup_device_camera_not_connect");

    public string? VoiceRefusal =>
        !isRobotConnect ? NotConnected
        : isSimulated ? SimulatorLimits.Reason
        : null;
}
