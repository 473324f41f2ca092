using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.World;

namespace Wheelhouse.Maintenance;

/// <summary>Leads through assigning the motors: how to place the robot, one wheel after the other, and a trial of each.</summary>
public sealed class ViewMotorAddress() : TransientView(ModuleType.MT_MotorAddress)
{
    const int Wheels = 4, Done = Wheels + 1, UnderWay = 1;

    /// <summary>The widest that the page gets. On a screen that is wider, text and robot stay together in its middle.</summary>
    const float WidestPage = 2160;

    /// <summary>The wheels in the order of their numbers, with the names of their nodes on the model.</summary>
    static readonly (RobotPart Part, string Node)[] wheels =
    [
        (RobotPart.FrontRightWheel, "Wheel_FR"), (RobotPart.FrontLeftWheel, "Wheel_FL"),
        (RobotPart.BackLeftWheel, "Wheel_BL"), (RobotPart.BackRightWheel, "Wheel_BR"),
    ];

    static readonly int[] blackListMessageIDs = [0x300C301, 0x300C302, 0x300C303, 0x300C304];

    [At("TopBar/Title")] readonly Text mTitle = null!;
    [At("Stage")] readonly RobotStage mStage = null!;
    [At("Stage0")] readonly Node mIntroduction = null!;
    [At("Stage0/Step0")] readonly Node mPlacing = null!;
    [At("Stage0/Step0/OkButton")] readonly Node mBegin = null!;
    [At("Stage0/Step1")] readonly Node mExplanation = null!;
    [At("Stage1")] readonly Node mAddressing = null!;
    [At("Stage1/Headline")] readonly Text mHeadline = null!;
    [At("Stage1/RobotImage")] readonly Node mMarks = null!;
    [At("Stage2")] readonly Node mTrial = null!;
    [At("Stage2/BackButton")] readonly Button mAgain = null!;
    [At("Stage2/OkButton")] readonly Button mFinish = null!;

    WheelTrial[] mTrials = [];
    FrameTask? mToTrial;
    bool mIsVideoFinish, mIsConnected = true;
    int m_AddressStep = 1;
    float mSpare;

    /// <summary>The wheel whose turn it is, or 5 when all are known.</summary>
    public int AddressStep
    {
        get => m_AddressStep;
        private set
        {
            m_AddressStep = value;
            ShowAddressStep();
            if (value is 1 or Done) EventMachine.SendEvent(MotorAddressEventID.SendAddressFlag, value == 1);
            if (value != Done) mToTrial?.Stop();
            else if (mIsVideoFinish && mToTrial is not { Done: false }) mToTrial = Run(GoOnToTrial());   // a robot may repeat its status
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        ExpectFaults(blackListMessageIDs);
        mTrials = [.. mTrial.GetAll<WheelTrial>()];
        foreach (var one in mTrials) one.Changed += OnTrialChanged;
        this.Bus(CommonEventID.Event_RobotIsConnect, OnRobotIsConnect);
        this.Bus(MotorAddressEventID.AddressProgress, OnAddressProgress);
        Run(Introduce());
    }

    /// <summary>
    /// Asks for the robot, and not earlier: the answer may close the page, and others are still being told that it has opened.
    /// </summary>
    protected override void OnStart() => EventMachine.SendEvent(CommonEventID.Event_GetRobotIsConnect);

    /// <summary>Turns the wheel that is on trial on the model, too.</summary>
    protected override void OnLateUpdate(float seconds)
    {
        KeepTogether(Math.Max(0, Node.Width - WidestPage));
        for (int i = 0; i < Wheels; i++)
            if (mTrials[i].Runs) mStage.Robot.Node["Wheels"][wheels[i].Node]["Model"].Rotation = Node.Turned(720 * mTrials[i].Elapsed, 0);
    }

    protected override void OnDestroy() => EventMachine.SendEvent(MotorAddressEventID.SendAddressFlag, false);

    void KeepTogether(float spare)
    {
        if (spare == mSpare) return;
        foreach (var part in (Node[])[mIntroduction, mAddressing, mTrial]) part.SizeDelta = part.SizeDelta with { X = -spare };
        var stage = mStage.Node;
        stage.Pos = stage.Pos with { X = stage.Pos.X - (spare - mSpare) / 2 };
        mSpare = spare;
    }

    IEnumerator<Wait> Introduce()
    {
        ShowStage(mIntroduction, 0);
        yield return Wait.Seconds(3);
        mBegin.Active = true;
    }

    void OnStage0Step0ButtonClick() => Run(Explain());

    IEnumerator<Wait> Explain()
    {
        SetTopBarTittle(1);
        mPlacing.Active = false;
        mExplanation.Active = true;
        yield return Wait.Seconds(4);
        StartAddressing();
        mIsVideoFinish = true;
    }

    void StartAddressing()
    {
        ShowStage(mAddressing, 1);
        AddressStep = 1;
    }

    void OnStage1ResetButtonClick() => AddressStep = 1;

    void OnAddressProgress(ZylEscEncodingStatusParamValue status)
    {
        Debuger.Log($"MotorAddress----->percent:{status.percent}");
        AddressStep = status.percent / 25 + 1;
        if (status is { state: UnderWay, percent: not 100 }) return;
        if (status.state == UnderWay) Debuger.Log("MotorAddress----->finished");
        EventMachine.SendEvent(MotorAddressEventID.SendUnderpanControlMode, (int)ControlMode.SDK);
    }

    IEnumerator<Wait> GoOnToTrial()
    {
        yield return Wait.Seconds(1);
        OnStage1NextStepButtonClick();
    }

    void OnStage1NextStepButtonClick()
    {
        ShowStage(mTrial, 2);
        OnTrialChanged();
    }

    void OnTrialChanged()
    {
        mAgain.Interactable = mFinish.Interactable = Array.TrueForAll(mTrials, static one => one.mIsWheelReady);
        MarkWheels(i => mTrials[i].Runs);
        if (mFinish.Interactable) Scene.Focus.Offer(mFinish);
    }

    void OnStage2BackButtonClick()
    {
        foreach (var one in mTrials) one.Reset();
        StartAddressing();
    }

    void OnStage2OkButtonClick() => Close();

    void OnCloseButtonClick() => AskToClose("motor_address_popup_desc");

    void OnRobotIsConnect(bool connected)
    {
        if (connected == mIsConnected) return;
        mIsConnected = connected;
        // The wizard has a prompt of its own as long as the robot is away, whose button closes the page, too
        if (!connected && GlobeValue.IsInGuidanceState) return;
        Close();
        Prompts.Tell("motor_address_disconnect_info");
    }

    void ShowStage(Node shown, int number)
    {
        foreach (var node in (Node[])[mIntroduction, mAddressing, mTrial]) node.Active = node == shown;
        SetTopBarTittle(number);
    }

    void SetTopBarTittle(int number) => mTitle.Node.Get<TextLanguages>()!.SetChangeCallback(() =>
        mTitle.Value = Languages.GetTextByKey("motor_address_title").Replace("XXX", $"{number + 1}/3"));

    void ShowAddressStep()
    {
        for (int wheel = 1; wheel <= Wheels; wheel++)
        {
            var mark = mMarks.Get<States>($"Motor{wheel}");
            mark.Set("done", wheel < AddressStep);
            mark.Set("current", wheel == AddressStep);
        }
        MarkWheels(i => i + 1 == AddressStep);
        mHeadline.Value = AddressStep >= Done ? Languages.GetTextByKey("motor_address_all_known")
            : Languages.GetTextByKey("motor_address_now_wheel").Replace("{0}", $"{AddressStep}");
    }

    void MarkWheels(Predicate<int> isMarked)
    {
        for (int i = 0; i < Wheels; i++) mStage.Point(wheels[i].Part, isMarked(i));
    }
}
