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

    /// <summary>In the order of their numbers, with the names of their nodes on the model.</summary>
    static readonly (RobotPart Part, string Node)[] wheels =
    [
        (RobotPart.FrontRightWheel, "Wheel_FR"), (RobotPart.FrontLeftWheel, "Wheel_FL"),
        (RobotPart.BackLeftWheel, "Wheel_BL"), (RobotPart.BackRightWheel, "Wheel_BR"),
    ];

    static readonly int[] blackListMessageIDs = [0x300C301, 0x300C302, 0x300C303, 0x300C304];

    [At("TopBar/Title")] readonly Text title = null!;
    [At("Stage")] readonly RobotStage stage = null!;
    [At("Stage0")] readonly Node introduction = null!;
    [At("Stage0/Step0")] readonly Node placing = null!;
    [At("Stage0/Step0/OkButton")] readonly Node begin = null!;
    [At("Stage0/Step1")] readonly Node explanation = null!;
    [At("Stage1")] readonly Node addressing = null!;
    [At("Stage1/Headline")] readonly Text headline = null!;
    [At("Stage1/RobotImage")] readonly Node marks = null!;
    [At("Stage2")] readonly Node trial = null!;
    [At("Stage2/BackButton")] readonly Button again = null!;
    [At("Stage2/OkButton")] readonly Button finish = null!;

    WheelTrial[] trials = [];
    FrameTask? toTrial;
    bool mIsVideoFinish;
    int m_AddressStep = 1;

    /// <summary>The wheel whose turn it is, or 5 when all are known.</summary>
    public int AddressStep
    {
        get => m_AddressStep;
        private set
        {
            m_AddressStep = value;
            ShowAddressStep();
            if (value is 1 or Done) EventMachine.SendEvent(MotorAddressEventID.SendAddressFlag, value == 1);
            if (value != Done) toTrial?.Stop();
            else if (mIsVideoFinish && toTrial is not { Done: false }) toTrial = Run(GoOnToTrial());   // a robot may repeat its status
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        ExpectFaults(blackListMessageIDs);
        trials = [.. trial.GetAll<WheelTrial>()];
        foreach (var one in trials) one.Changed += OnTrialChanged;
        this.Bus(CommonEventID.Event_RobotIsConnect, OnRobotIsConnect);
        this.Bus(MotorAddressEventID.AddressProgress, OnAddressProgress);
        Run(Introduce());
    }

    /// <summary>Not earlier: the answer may close the page, and others are still being told that it has opened.</summary>
    protected override void OnStart() => EventMachine.SendEvent(CommonEventID.Event_GetRobotIsConnect);

    /// <summary>The wheel on trial turns on the model, too.</summary>
    protected override void OnLateUpdate(float seconds)
    {
        for (int i = 0; i < Wheels; i++)
            if (trials[i].Runs) stage.Robot.Node["Wheels"][wheels[i].Node]["Model"].Rotation = Node.Turned(720 * trials[i].Elapsed, 0);
    }

    protected override void OnDestroy() => EventMachine.SendEvent(MotorAddressEventID.SendAddressFlag, false);

    IEnumerator<Wait> Introduce()
    {
        ShowStage(introduction, 0);
        yield return Wait.Seconds(3);
        begin.Active = true;
    }

    void OnStage0Step0ButtonClick() => Run(Explain());

    IEnumerator<Wait> Explain()
    {
        SetTopBarTittle(1);
        placing.Active = false;
        explanation.Active = true;
        yield return Wait.Seconds(4);
        StartAddressing();
        mIsVideoFinish = true;
    }

    void StartAddressing()
    {
        ShowStage(addressing, 1);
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
        ShowStage(trial, 2);
        OnTrialChanged();
    }

    void OnTrialChanged()
    {
        again.Interactable = finish.Interactable = Array.TrueForAll(trials, static one => one.mIsWheelReady);
        MarkWheels(i => trials[i].Runs);
        if (finish.Interactable) Scene.Focus.Offer(finish);
    }

    void OnStage2BackButtonClick()
    {
        foreach (var one in trials) one.Reset();
        StartAddressing();
    }

    void OnStage2OkButtonClick() => Close();

    void OnCloseButtonClick() => AskToClose("motor_address_popup_desc");

    void OnRobotIsConnect(bool connected)
    {
        if (connected) return;
        Close();
        Prompts.Tell("motor_address_disconnect_info");
    }

    void ShowStage(Node shown, int number)
    {
        foreach (var node in (Node[])[introduction, addressing, trial]) node.Active = node == shown;
        SetTopBarTittle(number);
    }

    void SetTopBarTittle(int number) => title.Node.Get<TextLanguages>()!.SetChangeCallback(() =>
        title.Value = Languages.GetTextByKey("motor_address_title").Replace("XXX", $"{number + 1}/3"));

    void ShowAddressStep()
    {
        for (int wheel = 1; wheel <= Wheels; wheel++)
        {
            var mark = marks.Get<States>($"Motor{wheel}");
            mark.Set("done", wheel < AddressStep);
            mark.Set("current", wheel == AddressStep);
        }
        MarkWheels(i => i + 1 == AddressStep);
        headline.Value = AddressStep >= Done ? Languages.GetTextByKey("motor_address_all_known")
            : Languages.GetTextByKey("motor_address_now_wheel").Replace("{0}", $"{AddressStep}");
    }

    void MarkWheels(Predicate<int> isMarked)
    {
        for (int i = 0; i < Wheels; i++) stage.Point(wheels[i].Part, isMarked(i));
    }
}
