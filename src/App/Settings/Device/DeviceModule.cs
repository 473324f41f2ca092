using Wheelhouse.Bridge;
using Wheelhouse.World;

namespace Wheelhouse.Settings;

/// <summary>A module of the robot, with the part of the model that stands for it.</summary>
static class DeviceModule
{
    public const RobotPart
        mDeviceCamera = RobotPart.Head, mDeviceChassis = RobotPart.Hull, mDeviceBattery = RobotPart.Battery,
        mDeviceESC0 = RobotPart.FrontRightWheel, mDeviceESC1 = RobotPart.FrontLeftWheel,
        mDeviceESC2 = RobotPart.BackLeftWheel, mDeviceESC3 = RobotPart.BackRightWheel,
        mDeviceGimbal = RobotPart.Gimbal, mDeviceWaterGun = RobotPart.Gun,
        mDeviceBackArmor = RobotPart.BackPlate, mDeviceFrontArmor = RobotPart.FrontPlate,
        mDeviceLeftArmor = RobotPart.LeftPlate, mDeviceRightArmor = RobotPart.RightPlate,
        mDeviceLeftHeadArmor = RobotPart.LeftHeadPlate, mDeviceRightHeadArmor = RobotPart.RightHeadPlate;

    /// <summary>The parts of the robot's picture by the modules' numbers. A module that is missing here has no part of its own.</summary>
    public static IReadOnlyList<(ZylRobotDeviceType Device, RobotPart Part)> Parts { get; } =
    [
        (ZylRobotDeviceType.Camera, mDeviceCamera),
        (ZylRobotDeviceType.Chassis, mDeviceChassis),
        (ZylRobotDeviceType.Battery, mDeviceBattery),
        (ZylRobotDeviceType.ESC0, mDeviceESC0),
        (ZylRobotDeviceType.ESC1, mDeviceESC1),
        (ZylRobotDeviceType.ESC2, mDeviceESC2),
        (ZylRobotDeviceType.ESC3, mDeviceESC3),
        (ZylRobotDeviceType.Gimbal, mDeviceGimbal),
        (ZylRobotDeviceType.WaterGun, mDeviceWaterGun),
        (ZylRobotDeviceType.BackArmor, mDeviceBackArmor),
        (ZylRobotDeviceType.FrontArmor, mDeviceFrontArmor),
        (ZylRobotDeviceType.LeftArmor, mDeviceLeftArmor),
        (ZylRobotDeviceType.RightArmor, mDeviceRightArmor),
        (ZylRobotDeviceType.LeftHeadArmor, mDeviceLeftHeadArmor),
        (ZylRobotDeviceType.RightHeadArmor, mDeviceRightHeadArmor),
    ];
}
