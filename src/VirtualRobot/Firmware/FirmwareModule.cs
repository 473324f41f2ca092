using System.Security;
using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>The firmware that the robot runs; all its parts have the same version.</summary>
public sealed class FirmwareModule : RobotModule
{
    const string FirstVersion = "00.06.0100", MemoryName = "FirmwareVersion";

    /// <summary>The version of the robot's firmware, which outlasts a restart.</summary>
    public string Version
    {
        get => Memory.Get(MemoryName, FirstVersion);
        internal set
        {
            Memory.Set(MemoryName, value);
            SetKeys();
        }
    }

    /// <summary>The description of the firmware. A real one begins with a signature.</summary>
    string Release => $"""
        Wheelhouse
        <zyl><device id="pz284"><firmware><release version="{SecurityElement.Escape(Version)}" from=""/></firmware></device></zyl>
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
        ZylVyrmekClawFirmwareVersion,
    ];

    /// <summary>Changes the version without an upgrade, and links anew so that the application hears of it.</summary>
    public void Flash(string version)
    {
        var link = Get<LinkModule>();
        link.Cut = true;
        Version = version;
        link.Cut = false;
    }

    internal override void OnCreate()
    {
        SetKeys();
        Keys.Set(ZylVyrmekSystemIsEncryptedFirmware, true);
    }

    internal override void OnLink(bool up)
    {
        if (up) Events.Send(new(ZylBridgeEventType.FirmwareUpgrade), Release);
    }

    void SetKeys()
    {
        foreach (var key in VersionKeys) Keys.Set(key, Version);
    }
}
