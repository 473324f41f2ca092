/*
 * Leads through the calibration by what the robot reports. An accepted start is followed by one
 * pull of the state, and only then by the subscriptions to progress, finished sides and the
 * gimbal. Reports of sides and flags meet in ChangeStep, which shows either the measuring or the
 * waiting screen. Once the chassis is finished and the robot stands level, the gimbal starts after
 * a short delay. Results, failures and a connection lost after the start pass through End, where
 * the first one wins.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;
using static Wheelhouse.Maintenance.ECalibrateStepType;

namespace Wheelhouse.Maintenance;

/// <summary>Calibrates the chassis side by side, then the gimbal. The robot measures; the page says how to lay it down.</summary>
public sealed partial class ViewGimbalAndChassisCalibrate() : TransientView(ModuleType.MT_GimbalChassisCalibrate)
{
    /// <summary>The progress at which the robot has warmed up and measures its first side.</summary>
    const int WarmedUp = 94;

    /// <summary>
    /// Both in seconds; the time-out counts from the accepted start of the gimbal, not from the
    /// delay before it.
    /// </summary>
    const float GimbalDelay = 2, mGimbalTimeOut = 100;

    enum ECalibrateStatus { EInit, EWait, EProgress, EFinish }

    enum ECalibrateEndStatus { eSuccess, eFaild }

    /// <summary>
    /// These are 152 consecutive numbers, from 0x3008101 to 0x3008198 inclusive.
    /// </summary>
    static readonly int[] blackListMessageIDs = [.. Enumerable.Range(0x3008101, 0x98)];

    readonly IControl mControl = ControllerFactory.Current;

    /// <summary>All that is heard from the robot, until there is a result.</summary>
    readonly Subscriptions mReports = new(ControllerFactory.Current);

    /// <summary>
    /// The chassis goes from EInit over EWait to EFinish, the gimbal from EInit over EWait to
    /// EProgress, and neither goes back.
    /// </summary>
    ECalibrateStatus mChassisCalibrateStatus, mGimbalCalibrateStatus;
    IMUCalibrationCurrSide mIMUCalibrateCurrSide = IMUCalibrationCurrSide.HORIZONTAL;
    /// <summary>
    /// The flags as the robot sent them, which may hold bits that belong to no step; Done masks
    /// those out.
    /// </summary>
    long mChassisCalibrateFinishCode;
    bool mStartingCalibrate, mHasEnded;
    FrameTask? mCheckTimeOutIEnumerator;

    /// <summary>The steps that are done, plus 1.</summary>
    public int CalibrateStepNum => int.PopCount((int)Done) + 1;

    ECalibrateStepType Done => CalibrationSteps.CaculateCalibrateSideStatus(mChassisCalibrateFinishCode);

    ECalibrateStepType CurrentStep => CalibrationSteps.CorverIMUSideToCalibrateStep(mIMUCalibrateCurrSide);

    /// <summary>
    /// Answers and delayed actions can arrive after the result or after the page is gone, so they
    /// check this before they act.
    /// </summary>
    bool IsOver => mHasEnded || Destroyed;

    protected override void OnCreate()
    {
        base.OnCreate();
        ExpectFaults(blackListMessageIDs);
        this.Bus(CommonEventID.Event_RobotIsConnect, OnRobotIsConnect);
        // The side is heard before the start, so that CurrentStep can already be right when the
        // warming up ends.
        Own(mReports).Robot(ZylVyrmekMainControllerIMUCalibrationCurrSide, OnCurrentSide);
        mControl.StopMainControllerIMUCalibrate();
    }

    protected override void OnDestroy() => mControl.StopMainControllerIMUCalibrate();

    void StartGimbalChassisCalibrate()
    {
        if (mStartingCalibrate) return;
        // Set before the answer comes, so that a second click meanwhile does nothing. A refusal
        // clears it again and allows another try.
        mStartingCalibrate = true;
        mControl.StartMainControllerIMUCalibrate(OnChassisStarted);
    }

    void OnChassisStarted(bool accepted)
    {
        if (IsOver) return;
        if (!accepted)
        {
            mStartingCalibrate = false;
            Toast.Tell("calibrate_start_faild_desc", ToastSheme.Error);
            return;
        }
        mChassisCalibrateStatus = ECalibrateStatus.EWait;
        ShowWarmingUp();
        mControl.PullValue(ZylVyrmekMainControllerIMUCalibrationState, OnFirstState);
    }

    void OnFirstState(ZylResult reply)
    {
        if (IsOver) return;
        // Only a reported FAIL ends the page here; a reply with any other value, or none, goes on
        // to the subscriptions.
        if (reply.Value is ZylIMUCalibrateStatusParamValue { status: IMUCalibrationStatus.FAIL })
        {
            CalibrateEndStatus(ECalibrateEndStatus.eFaild);
            return;
        }
        mReports.Robot(ZylVyrmekMainControllerIMUCalibrationState, OnChassisState);
        mReports.Robot(ZylVyrmekMainControllerIMUCalibrationProgress, OnChassisProgress);
        mReports.Robot(ZylVyrmekMainControllerIMUCalibrationFailCode, OnFailCode);
        mReports.Robot(ZylVyrmekMainControllerIMUCalibrationFinishFlag, OnFinishFlag);
        mReports.Robot(ZylGimbalCalibrationStatus, OnGimbalStatus);
        mReports.Robot(ZylGimbalCalibrationProgress, (long percent) => { mGimbalProgress.Value = percent / 100f; });
    }

    /// <summary>Listening is enough: the controller writes the code to the log.</summary>
    void OnFailCode() { }

    void OnChassisProgress(long progress)
    {
        // Shifts the scale so that it is full when the robot has warmed up: progress 0 gives 0.06
        // and progress 94 gives 1.
        mWaitProgress.Value = (progress + 100 - WarmedUp) / 100f;
        if (progress >= WarmedUp && mChassisCalibrateStatus == ECalibrateStatus.EWait) Calibratting(CurrentStep);
    }

    void OnCurrentSide(IMUCalibrationCurrSide side)
    {
        // Kept in every state, even before the start when no screen changes, because later steps
        // read it. After the chassis has finished, laying the robot level is what sets off the
        // gimbal.
        mIMUCalibrateCurrSide = side;
        if (mChassisCalibrateStatus == ECalibrateStatus.EFinish) StartGimbalIfFlat();
        else if (mChassisCalibrateStatus != ECalibrateStatus.EInit) ChangeStep();
    }

    void OnFinishFlag(long flags)
    {
        // By then the code holds all chassis steps, and a late report could take some away again.
        if (mChassisCalibrateStatus == ECalibrateStatus.EFinish) return;
        mChassisCalibrateFinishCode = flags;
        ChangeStep();
    }

    void ChangeStep()
    {
        // A step number of 1 means that no known step is done, so flags other than 0 hold only
        // foreign bits, which counts as failure: 64 masked with 63 leaves 0. With flags 3 (front
        // and back done) and the robot on its left side, that side is still open and the measuring
        // screen shows.
        if (CalibrateStepNum == 1 && mChassisCalibrateFinishCode != 0) CalibrateEndStatus(ECalibrateEndStatus.eFaild);
        else if (Done.HasFlag(CurrentStep)) WaitingCalibrate(CurrentStep);
        else Calibratting(CurrentStep);
    }

    void OnChassisState(IMUCalibrationStatus status)
    {
        if (status == IMUCalibrationStatus.FAIL) CalibrateEndStatus(ECalibrateEndStatus.eFaild);
        if (status != IMUCalibrationStatus.FINISH || mChassisCalibrateStatus == ECalibrateStatus.EFinish) return;
        // Fills in all chassis steps without waiting for the flags. This and the status must be
        // set before WaitingCalibrate, which reads them to ask for the gimbal and to hide the
        // pictures of the sides.
        mChassisCalibrateFinishCode = (long)CalibrationSteps.Chassis;
        mChassisCalibrateStatus = ECalibrateStatus.EFinish;
        WaitingCalibrate(CurrentStep);
        StartGimbalIfFlat();
    }

    void StartGimbalIfFlat()
    {
        if (mIMUCalibrateCurrSide != IMUCalibrationCurrSide.HORIZONTAL || mGimbalCalibrateStatus != ECalibrateStatus.EInit) return;
        // Set before the delay, so that further reports of the level side within those two seconds
        // don't schedule a second start.
        mGimbalCalibrateStatus = ECalibrateStatus.EWait;
        Run(After(GimbalDelay, StartGimbal));
    }

    void StartGimbal()
    {
        if (!IsOver) mControl.StartGimbalAutoCalibrate(OnGimbalStarted);
    }

    void OnGimbalStarted(bool accepted)
    {
        if (IsOver) return;
        if (!accepted)
        {
            CalibrateEndStatus(ECalibrateEndStatus.eFaild);
            return;
        }
        mGimbalCalibrateStatus = ECalibrateStatus.EProgress;
        mGimbalProgress.Value = 0;
        Calibratting(EStepGimbal);
        // If neither success nor failure is reported within 100 seconds, this ends the calibration
        // as failed; End stops the task when a result comes earlier.
        mCheckTimeOutIEnumerator = Run(After(mGimbalTimeOut, () => CalibrateEndStatus(ECalibrateEndStatus.eFaild)));
    }

    /// <summary>A gimbal is also idle before it starts, so only what it says after the accepted start counts.</summary>
    void OnGimbalStatus(GimbalCalibrationStatus status)
    {
        if (mGimbalCalibrateStatus != ECalibrateStatus.EProgress) return;
        if (status == GimbalCalibrationStatus.IDLE) CalibrateEndStatus(ECalibrateEndStatus.eSuccess);
        else if (status == GimbalCalibrationStatus.FAILED) CalibrateEndStatus(ECalibrateEndStatus.eFaild);
    }

    void CalibrateEndStatus(ECalibrateEndStatus outcome)
    {
        // Text, title and button share one stem, as in calibrate_popup_result_suc_title.
        string keys = outcome == ECalibrateEndStatus.eSuccess ? "calibrate_popup_result_suc" : "calibrate_popup_result_faild";
        End($"{keys}_desc", $"{keys}_title", $"{keys}_btn");
    }

    /// <summary>Before the start there is nothing to lose, and the page can be used once the robot is back.</summary>
    void OnRobotIsConnect(bool connected)
    {
        const string Text = "calibrate_popup_disconnect_desc", Title = "common_popup_disconect";
        if (connected) return;
        // The flag is also set while the answer to the start is pending, so a loss at that moment
        // ends the calibration too.
        if (mStartingCalibrate) End(Text, Title, "common_confirm");
        else Prompts.Tell(Text, Title, OnOkClick, until: () => Destroyed || mControl.IsConnect);
    }

    /// <summary>Tells the first outcome only; its button closes the page.</summary>
    void End(string text, string title, string button)
    {
        if (IsOver) return;
        mHasEnded = true;
        mCheckTimeOutIEnumerator?.Stop();
        // Ends the reports before the prompt shows, so that they no longer change the screen
        // behind it.
        mReports.Dispose();
        Prompts.Tell(text, title, OnOkClick, button);
    }

    void OnCloseButtonClick() => AskToClose("calibrate_popup_back_desc");

    void OnOkClick() => Close();

    static IEnumerator<Wait> After(float seconds, Action action)
    {
        yield return Wait.Seconds(seconds);
        action();
    }
}
