/*
 * Gives each robot module a fixed number; none is 0, so a default value names no module.
 */
namespace Wheelhouse.Bridge;

/// <summary>The modules of a robot.</summary>
public enum ZylRobotDeviceType
{
    ImageTransmission = 256,
    Camera = 260,
    Chassis = 768,
    Battery = 778,
    ESC0 = 788,
    ESC1 = 789,
    ESC2 = 790,
    ESC3 = 791,
    Arm = 798,
    Claw = 799,
    Gimbal = 1024,
    WaterGun = 5888,
    InfraredGun = 5889,
    /// <summary>
    /// The armour plates run without a gap, from 24 × 256 + 1 to 24 × 256 + 6.
    /// </summary>
    BackArmor = 6145,
    FrontArmor = 6146,
    LeftArmor = 6147,
    RightArmor = 6148,
    LeftHeadArmor = 6149,
    RightHeadArmor = 6150,
}
