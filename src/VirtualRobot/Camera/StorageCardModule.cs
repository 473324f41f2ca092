using Engine;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>The camera's storage card.</summary>
public sealed class StorageCardModule : RobotModule
{
    const long TotalMB = 30436;
    const int FormattedNotice = 0x01044001;
    const float SecondsToFormat = 3;

    FrameTask? formatting;

    internal override void OnCreate()
    {
        Keys.Set(ZylCameraSDCardIsInserted, true);
        Keys.Set(ZylCameraSDCardTotalSpaceInMB, TotalMB);
        SetFree(21870);
        Keys.Remember(ZylCameraSDCardRemaingSpaceInMB, ZylCameraSDCardAvailablePhotoCount, ZylCameraSDCardAvailableRecordingTimeInSeconds);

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

    /// <summary>A photo takes 3 MB, a second of video half as much.</summary>
    void SetFree(long megabytes)
    {
        Keys.Set(ZylCameraSDCardRemaingSpaceInMB, megabytes);
        Keys.Set(ZylCameraSDCardAvailablePhotoCount, megabytes / 3);
        Keys.Set(ZylCameraSDCardAvailableRecordingTimeInSeconds, megabytes * 2 / 3);
    }
}
