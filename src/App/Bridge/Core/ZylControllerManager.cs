using Wheelhouse.Lab.Store;

namespace Wheelhouse.Bridge;

/// <summary>Makes the bridge's helpers that are no components, and hands them out.</summary>
public sealed class ZylControllerManager : BridgeComponent<ZylControllerManager>
{
    readonly ZylLocalAlbumController mLocalAlbumController = new();
    readonly ZylNativeController mNativeController = new();
    readonly ZylFirmwareUpgradeController mFirmwareUpgradeController = new();

    /// <summary>
    /// Takes in the files that it is given, and so needs no node. The one on the root takes the file that started the program.
    /// </summary>
    readonly ZylDspReceiveController mDspReceiveController = new();

    public ZylLocalAlbumController GetLocalAlbumController() => mLocalAlbumController;
    public ZylNativeController GetNativeController() => mNativeController;
    public ZylFirmwareUpgradeController GetFirmwareController() => mFirmwareUpgradeController;
    public ZylDspReceiveController GetDspReceiveController() => mDspReceiveController;
    public ZylConnectionController GetConnectionController() => ZylConnectionController.Instance;
}
