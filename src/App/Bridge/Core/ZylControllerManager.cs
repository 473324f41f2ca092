namespace Wheelhouse.Bridge;

/// <summary>Makes the bridge's helpers that are no components, and hands them out.</summary>
public sealed class ZylControllerManager : BridgeComponent<ZylControllerManager>
{
    readonly ZylLocalAlbumController album = new();
    readonly ZylNativeController native = new();
    readonly ZylFirmwareUpgradeController firmware = new();

    public ZylLocalAlbumController GetLocalAlbumController() => album;
    public ZylNativeController GetNativeController() => native;
    public ZylFirmwareUpgradeController GetFirmwareController() => firmware;
    public ZylConnectionController GetConnectionController() => ZylConnectionController.Instance;
}
