/*
 * Shows the application's version and follows the firmware versions that the robot's modules
 * report. OnCreate registers a listener per version key through Follow, which derives the names of
 * the rows from the module's name. The claw is not in the table, because its row is followed only
 * after the robot reports one connected.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Tools;

/// <summary>The versions of the application and of every module of the robot.</summary>
public sealed class ViewPandect : UITool
{
    /// <summary>The modules that are listed. Of several of one kind each has a line that begins with its number.</summary>
    static readonly (string Row, ZylKeys[] Keys)[] modules =
    [
        ("FlightController", [ZylMainControllerFirmwareVersion]),
        ("Camera", [ZylCameraFirmwareVersion]),
        ("Gimbal", [ZylGimbalFirmwareVersion]),
        ("WaterGun", [ZylVyrmekWaterGunFirmwareVersion]),
        ("Armor", [ZylArmorFirmwareVersion1, ZylArmorFirmwareVersion2, ZylArmorFirmwareVersion3, ZylArmorFirmwareVersion4,
            ZylArmorFirmwareVersion5, ZylArmorFirmwareVersion6]),
        ("Vision", [ZylVisionFirmwareVersion]),
        ("Perception", [ZylPerceptionFirmwareVersion]),
        ("ElectronicTurn", [ZylESCFirmwareVersion1, ZylESCFirmwareVersion2, ZylESCFirmwareVersion3, ZylESCFirmwareVersion4]),
        ("VyrmekTz8", [ZylVyrmekSystemFirmwareVersion]),
        ("VyrmekTz8CAN", [ZylVyrmekSystemCANFirmwareVersion]),
        ("VyrmekTz8Scratch", [ZylVyrmekSystemScratchFirmwareVersion]),
        ("GimbalElectronic", [ZylGimbalESCFirmwareVersion]),
        ("Battery", [ZylVyrmekBatteryFirmwareVersion]),
    ];

    /// <summary>
    /// Becomes true at the first connection and stays so after a disconnection, so that a claw
    /// plugged in again doesn't get a second listener.
    /// </summary>
    bool hasClaw;

    public override string GetName() => "纵览";

    protected override void OnCreate()
    {
        Show("AppVersionNode", Application.Version);
        foreach (var (row, keys) in modules) Follow(row, keys);
        Listen(ZylVyrmekClawConnection, connected =>
        {
            Debuger.Log("Claw: Claw Connected...");
            if (connected.BoolValue && !hasClaw) Follow("Claw", [ZylVyrmekClawFirmwareVersion]);
            hasClaw |= connected.BoolValue;
        });
    }

    void Follow(string module, ZylKeys[] keys)
    {
        string row = $"{module}FirmwareNode";
        // A module with one key fills its row directly, as "GimbalFirmwareNode". With several
        // keys, the place in the array gives the number: version 1.2 from the third armour key
        // goes to "ArmorFirmwareNode/Text3" as "3 - 1.2". Reordering the keys would therefore
        // renumber the lines.
        if (keys is [var only]) Listen(only, version => Show(row, version));
        else foreach (var (i, key) in keys.Index()) Listen(key, version => Show($"{row}/Text{i + 1}", $"{i + 1} - {version}"));
    }
}
