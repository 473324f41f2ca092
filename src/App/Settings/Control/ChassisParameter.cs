using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;
using static Wheelhouse.Frame.UserSettings;

namespace Wheelhouse.Settings;

/// <summary>One of the seven numbers of the custom speed level.</summary>
/// <param name="Row">The node of its slider.</param>
/// <param name="LimitsKey">Where the robot says which range it accepts.</param>
/// <param name="Default">Holds until that range is known.</param>
sealed record ChassisParameter(string Row, UserSetting<float> Setting, ZylKeys Key, ZylKeys LimitsKey, float Default)
{
    /// <summary>All seven, in the order in which they are sent to the robot.</summary>
    public static IReadOnlyList<ChassisParameter> All { get; } =
    [
        new("MoveFNode", ChassisMoveFSpeed, ZylMainControllerMaxSpeedForward, ZylMainControllerMaxSpeedForwardConfig, 1.5f),
        new("MoveBNode", ChassisMoveBSpeed, ZylMainControllerMaxSpeedBackward, ZylMainControllerMaxSpeedBackwardConfig, 1.5f),
        new("AccNode", ChassisMoveACCSpeed, ZylMainControllerSlopeY, ZylMainControllerSlopSpeedYConfig, 50),
        new("BrakeAccNode", ChassisMoveBrakeACCSpeed, ZylMainControllerSlopeBreakY, ZylMainControllerSlopBreakYConfig, 50),
        new("MoveLandspaceNode", ChassisLandMoveSpeed, ZylMainControllerMaxSpeedLateral, ZylMainControllerMaxSpeedLateralConfig, 1.5f),
        new("LandAccNode", ChassisLandMoveACCSpeed, ZylMainControllerSlopeX, ZylMainControllerSlopSpeedXConfig, 50),
        new("LandBrakeAccNode", ChassisLandMoveBrakeACCSpeed, ZylMainControllerSlopeBreakX, ZylMainControllerSlopBreakXConfig, 50),
    ];
}
