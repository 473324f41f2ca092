namespace Wheelhouse.Bridge;

/// <summary>The requests and reports about firmware. A report carries one 32-bit number unless it says otherwise.</summary>
public enum ZylFirmwareUpgradeSubTypes : uint
{
    /// <summary>Report, with the robot's release description as text.</summary>
    ZylFirmwareUpgradeFirmwareCfgString,

    /// <summary>Request, with the package's path.</summary>
    ZylFirmwareUpgradeRequestUpgrade,

    ZylFirmwareUpgradeTransferFirmwareStatus,
    ZylFirmwareUpgradeUpgradeSatus,
    ZylFirmwareUpgradeEndStatus,
    ZylFirmwareUpgradeGetCfgEndStatus,
    ZylFirmwareUpgradeTranserFirmwareEndStatus,
    ZylFirmwareUpgradeReboot,

    /// <summary>Report without a value: the robot wants to install its firmware again.</summary>
    ZylFirmwareUpgradeDeviceRequestUpgrade,

    /// <summary>Request: 1 agrees to that, 0 refuses.</summary>
    ZylFirmwareUpgradeDeviceRequestUpgradeAck,

    /// <summary>Request, with the path of the gamepad's firmware.</summary>
    ZylFirmwareUpgradeRequestJoyStickUpgrade,

    ZylFirmwareUpgradeJoyStickUpgradeEndStatus,

    /// <summary>Request, with the path to which the robot's log is written.</summary>
    ZylFirmwareUpgradeGetFirmwareLog,

    ZylFirmwareUpgradeGetFirmwareLogResult,
}
