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

    [At(".")] readonly States states = null!;
    [At("Stage")] readonly RobotStage stage = null!;
    [At("Start")] readonly Node start = null!;
    [At("Start/WaitProgress")] readonly TickScale waitProgress = null!;
    [At("Waitting")] readonly Node waiting = null!;
    [At("Waitting/InfoTexts/TitleText")] readonly Text waitingTitle = null!;
    [At("Calibratting")] readonly Node measuring = null!;
    [At("Calibratting/InfoTexts/TitleText")] readonly Text measuringTitle = null!;
    [At("Calibratting/Gimbal")] readonly TickScale gimbalProgress = null!;
    [At("CarSideStatus")] readonly Node sides = null!;

    void ShowWarmingUp() => states.Set("started", true);

    /// <summary>The robot measures a side, or the gimbal.</summary>
    void Calibratting(ECalibrateStepType step)
    {
        string common = Languages.GetTextByKey("calibrate_calibratting_common_title");
        string gap = common.EndsWith('：') ? "" : " ";   // a full-width colon needs no space after it
        measuringTitle.Value = common + gap + Languages.GetTextByKey($"calibrate_calibratting_{looks[step].Name}_title");
        gimbalProgress.Node.Active = step == EStepGimbal;
        Show(measuring, step);
    }

    /// <summary>Asks for the first step after this one that is still to do.</summary>
    void WaitingCalibrate(ECalibrateStepType done)
    {
        var step = CalibrationSteps.NextOpen(done, Done);
        waitingTitle.Key = $"calibrate_waitting_{(step == EStepChassisHorizontal ? "horizongtal" : looks[step].Name)}_title";
        Show(waiting, step);
    }

    void Show(Node screen, ECalibrateStepType step)
    {
        foreach (var node in (Node[])[start, waiting, measuring]) node.Active = node == screen;
        stage.Down = looks[step].Down;
        states.Set("gimbal", Done.HasFlag(CalibrationSteps.Chassis));
        ShowCarSideStatus(step);
    }

    /// <summary>The small pictures: which sides are done, and whose turn it is.</summary>
    void ShowCarSideStatus(ECalibrateStepType step)
    {
        sides.Active = mChassisCalibrateStatus != ECalibrateStatus.EFinish;
        foreach (var (side, look) in looks)
        {
            if (sides.Find(look.Name)?.Get<States>() is not { } picture) continue;
            picture.Set("done", Done.HasFlag(side));
            picture.Set("current", side == step);
        }
    }
}
