using Engine;
using Wheelhouse.Frame;
using Wheelhouse.World;
using static Wheelhouse.Maintenance.ECalibrateStepType;

namespace Wheelhouse.Maintenance;

/// <summary>What the calibration page shows.</summary>
public sealed partial class ViewGimbalAndChassisCalibrate
{
    /// <summary>The name of each step's small picture, also part of its text keys, and how the robot lies in it.</summary>
    static readonly Dictionary<ECalibrateStepType, (string Name, StageSide Down)> looks = new()
    {
        [EStepChassisFront] = ("front", StageSide.Nose),
        [EStepChassisBack] = ("back", StageSide.Tail),
        [EStepChassisRight] = ("right", StageSide.Right),
        [EStepChassisLeft] = ("left", StageSide.Left),
        [EStepChassisHorizontal] = ("horizontal", StageSide.Wheels),
        [EStepGimbal] = ("gimbal", StageSide.Wheels),
    };

    [At(".")] readonly States mStates = null!;
    [At("Stage")] readonly RobotStage mStage = null!;
    [At("Start")] readonly Node mStart = null!;
    [At("Start/WaitProgress")] readonly TickScale mWaitProgress = null!;
    [At("Waitting")] readonly Node mWaiting = null!;
    [At("Waitting/InfoTexts/TitleText")] readonly Text mWaitingTitle = null!;
    [At("Calibratting")] readonly Node mMeasuring = null!;
    [At("Calibratting/InfoTexts/TitleText")] readonly Text mMeasuringTitle = null!;
    [At("Calibratting/Gimbal")] readonly TickScale mGimbalProgress = null!;
    [At("CarSideStatus")] readonly Node mSides = null!;

    void ShowWarmingUp() => mStates.Set("started", true);

    /// <summary>The robot measures a side, or the gimbal.</summary>
    void Calibratting(ECalibrateStepType step)
    {
        string common = Languages.GetTextByKey("calibrate_calibratting_common_title");
        string gap = common.EndsWith('：') ? "" : " ";   // a full-width colon needs no space after it
        mMeasuringTitle.Value = common + gap + Languages.GetTextByKey($"calibrate_calibratting_{looks[step].Name}_title");
        mGimbalProgress.Node.Active = step == EStepGimbal;
        Show(mMeasuring, step);
    }

    /// <summary>Asks for the first step after this one that is still to do.</summary>
    void WaitingCalibrate(ECalibrateStepType done)
    {
        var step = CalibrationSteps.NextOpen(done, Done);
        mWaitingTitle.Key = $"calibrate_waitting_{(step == EStepChassisHorizontal ? "horizongtal" : looks[step].Name)}_title";
        Show(mWaiting, step);
    }

    void Show(Node screen, ECalibrateStepType step)
    {
        foreach (var node in (Node[])[mStart, mWaiting, mMeasuring]) node.Active = node == screen;
        mStage.Down = looks[step].Down;
        mStates.Set("gimbal", Done.HasFlag(CalibrationSteps.Chassis));
        ShowCarSideStatus(step);
    }

    /// <summary>The small pictures: which sides are done, and whose turn it is.</summary>
    void ShowCarSideStatus(ECalibrateStepType step)
    {
        mSides.Active = mChassisCalibrateStatus != ECalibrateStatus.EFinish;
        foreach (var (side, look) in looks)
        {
            if (mSides.Find(look.Name)?.Get<States>() is not { } picture) continue;
            picture.Set("done", Done.HasFlag(side));
            picture.Set("current", side == step);
        }
    }
}
