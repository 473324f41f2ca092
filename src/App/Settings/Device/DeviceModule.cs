using Wheelhouse.Bridge;
using Wheelhouse.World;

namespace Wheelhouse.Settings;

/// <summary>Which part of the model stands for which module of the robot.</summary>
static class DeviceModule
{
    /// <summary>In the order of the modules' numbers. Those that are missing here have no part of their own.</summary>
    public static IReadOnlyList<(ZylRobotDeviceType Device, RobotPart Part)> Parts { get; } =
    [
        (ZylRobotDeviceType.Camera, RobotPart.Head),
        (ZylRobotDeviceType.Chassis, RobotPart.Hull),
        (ZylRobotDeviceType.Battery, RobotPart.Battery),
        (ZylRobotDeviceType.ESC0, RobotPart.FrontRightWheel),
        (ZylRobotDeviceType.ESC1, RobotPart.FrontLeftWheel),
        (ZylRobotDeviceType.ESC2, RobotPart.BackLeftWheel),
        (ZylRobotDeviceType.ESC3, RobotPart.BackRightWheel),
        (ZylRobotDeviceType.Gimbal, RobotPart.Gimbal),
        (ZylRobotDeviceType.WaterGun, RobotPart.Gun),
        (ZylRobotDeviceType.BackArmor, RobotPart.BackPlate),
        (ZylRobotDeviceType.FrontArmor, RobotPart.FrontPlate),
        (ZylRobotDeviceType.LeftArmor, RobotPart.LeftPlate),
        (ZylRobotDeviceType.RightArmor, RobotPart.RightPlate),
        (ZylRobotDeviceType.LeftHeadArmor, RobotPart.LeftHeadPlate),
        (ZylRobotDeviceType.RightHeadArmor, RobotPart.RightHeadPlate),
    ];
}
