using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>The firmware that the robot runs; all its parts have the same version.</summary>
public sealed class FirmwareModule : RobotModule
{
    const string Version = "00.06.0100";

    /// <summary>The description of the firmware. A real one begins with a signature.</summary>
    const string Release = $"""
        Wheelhouse
        <zyl><device id="pz284"><firmware><release version="{Version}" from=""/></firmware></device></zyl>
        """;

    static ZylKeys[] VersionKeys =>
    [
        ZylCameraFirmwareVersion, ZylMainControllerFirmwareVersion, ZylMainControllerLoaderVersion,
        ZylESCFirmwareVersion1, ZylESCFirmwareVersion2, ZylESCFirmwareVersion3, ZylESCFirmwareVersion4,
        ZylGimbalESCFirmwareVersion, ZylGimbalFirmwareVersion, ZylVyrmekWaterGunFirmwareVersion, ZylVyrmekInfraredGunFirmwareVersion,
        ZylArmorFirmwareVersion1, ZylArmorFirmwareVersion2, ZylArmorFirmwareVersion3,
        ZylArmorFirmwareVersion4, ZylArmorFirmwareVersion5, ZylArmorFirmwareVersion6,
        ZylVyrmekSystemFirmwareVersion, ZylVyrmekSystemCANFirmwareVersion, ZylVyrmekSystemScratchFirmwareVersion,
        ZylVisionFirmwareVersion, ZylPerceptionFirmwareVersion, ZylWiFiLinkFirmwareVersion, ZylVyrmekBatteryFirmwareVersion,
    ];

    internal override void OnCreate()
    {
        foreach (var key in VersionKeys) Keys.Set(key, Version);
        Keys.Set(ZylVyrmekSystemIsEncryptedFirmware, true);
    }

    internal override void OnLink(bool up)
    {
        if (up) Events.Send(new(ZylBridgeEventType.FirmwareUpgrade), Release);
    }
}
