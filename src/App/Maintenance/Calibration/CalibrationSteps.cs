using Wheelhouse.Bridge;
using static Wheelhouse.Maintenance.ECalibrateStepType;

namespace Wheelhouse.Maintenance;

/// <summary>The steps of a calibration, as the bits in which the robot tells what is done.</summary>
[Flags]
public enum ECalibrateStepType
{
    EStepChassisFront = 1, EStepChassisBack = 2, EStepChassisRight = 4, EStepChassisLeft = 8, EStepChassisHorizontal = 16, EStepGimbal = 32,
}

/// <summary>Which step of a calibration belongs to a side of the robot, and which comes next.</summary>
public static class CalibrationSteps
{
    public const ECalibrateStepType Chassis =
        EStepChassisFront | EStepChassisBack | EStepChassisRight | EStepChassisLeft | EStepChassisHorizontal;

    /// <summary>The steps that are done, without the robot's bits that stand for none.</summary>
    public static ECalibrateStepType CaculateCalibrateSideStatus(long flags) => (ECalibrateStepType)(flags & (long)(Chassis | EStepGimbal));

    public static ECalibrateStepType CorverIMUSideToCalibrateStep(IMUCalibrationCurrSide side) => side switch
    {
        IMUCalibrationCurrSide.FRONT => EStepChassisFront,
        IMUCalibrationCurrSide.LEFT => EStepChassisLeft,
        IMUCalibrationCurrSide.BACK => EStepChassisBack,
        IMUCalibrationCurrSide.RIGHT => EStepChassisRight,
        _ => EStepChassisHorizontal,
    };

    /// <summary>The robot rolls on from side to side until one is still to do; after the four come its wheels, then the gimbal.</summary>
    public static ECalibrateStepType NextOpen(ECalibrateStepType step, ECalibrateStepType done)
    {
        for (int i = 0; i < 6 && done.HasFlag(step); i++) step = GetNextCalibrateSide(step);
        if (!done.HasFlag(step)) return step;
        return done.HasFlag(EStepChassisHorizontal) ? EStepGimbal : EStepChassisHorizontal;
    }

    static ECalibrateStepType GetNextCalibrateSide(ECalibrateStepType step) => step switch
    {
        EStepChassisFront => EStepChassisLeft,
        EStepChassisLeft => EStepChassisBack,
        EStepChassisBack => EStepChassisRight,
        EStepChassisRight or EStepChassisHorizontal => EStepChassisFront,
        _ => step,
    };
}
