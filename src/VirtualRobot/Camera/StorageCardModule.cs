using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>The camera's storage card.</summary>
public sealed class StorageCardModule : RobotModule
{
    internal override void OnCreate()
    {
        Keys.Set(ZylCameraSDCardIsInserted, true);
        Keys.Set(ZylCameraSDCardTotalSpaceInMB, 30436);
        Keys.Set(ZylCameraSDCardRemaingSpaceInMB, 21870);
        Keys.Set(ZylCameraSDCardAvailablePhotoCount, 7290);
        Keys.Set(ZylCameraSDCardAvailableRecordingTimeInSeconds, 14580);
    }
}
