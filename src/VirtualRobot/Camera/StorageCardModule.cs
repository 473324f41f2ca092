/*
 * Keeps the card's free megabytes in a bridge key and derives the photos and seconds of video left
 * from them. A photo lowers the figure and formatting restores it, both through SetFree, so the
 * three keys agree.
 */
using Engine;
using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>The camera's storage card.</summary>
public sealed class StorageCardModule : RobotModule
{
    const long TotalMB = 30436, PhotoMB = 3;
    const int FormattedNotice = 0x01044001;
    const float SecondsToFormat = 3;

    FrameTask? formatting;

    internal override void OnCreate()
    {
        Keys.Set(ZylCameraSDCardIsInserted, true);
        Keys.Set(ZylCameraSDCardTotalSpaceInMB, TotalMB);
        SetFree(21870);
        Keys.Remember(ZylCameraSDCardRemaingSpaceInMB, ZylCameraSDCardAvailablePhotoCount, ZylCameraSDCardAvailableRecordingTimeInSeconds);

        // Stops at zero: with 2 MB left, a photo leaves 0, not -1.
        On(ZylCameraStartShootPhoto,
            () => SetFree(Math.Max(0, Keys.Get<ZylLongParamValue>(ZylCameraSDCardRemaingSpaceInMB).value - PhotoMB)));
        // Null before the first format doesn't match the pattern, so only a running one refuses
        // another.
        RefuseIf(ZylCameraFormatSDCard, () => formatting is { Done: false });
        On(ZylCameraFormatSDCard, () => formatting = Scene.Tasks.Run(Format()));
    }

    IEnumerator<Wait> Format()
    {
        Keys.Set(ZylCameraSDCardIsFormatting, true);
        yield return Wait.Seconds(SecondsToFormat);
        SetFree(TotalMB);
        Keys.Set(ZylCameraSDCardIsFormatting, false);
        Get<FaultsModule>().Report(FormattedNotice);
    }

    /// <summary>A second of video takes half as much as a photo.</summary>
    void SetFree(long megabytes)
    {
        Keys.Set(ZylCameraSDCardRemaingSpaceInMB, megabytes);
        Keys.Set(ZylCameraSDCardAvailablePhotoCount, megabytes / PhotoMB);
        // Multiplying first loses less to whole-number division: 5 MB gives 10 / 3 = 3 seconds,
        // not 2.
        Keys.Set(ZylCameraSDCardAvailableRecordingTimeInSeconds, megabytes * 2 / PhotoMB);
    }
}
