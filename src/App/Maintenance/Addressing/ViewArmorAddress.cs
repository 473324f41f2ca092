using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.World;
using static Wheelhouse.Maintenance.SystemGuidance;

namespace Wheelhouse.Maintenance;

/// <summary>Teaches the robot which armour plate is which: the user hits them in the order shown.</summary>
public sealed class ViewArmorAddress() : TransientView(ModuleType.MT_ArmorAddress)
{
    const int Plates = 4, Result = Plates + 1;

    /// <summary>The plates in their order: the turn of the robot that shows a plate, and its middle on the model, in decimetres.</summary>
    static readonly (RobotPart Part, string Name, float Turn, Vector3 Middle)[] plates =
    [
        (RobotPart.LeftPlate, "left", 90, new(-1.3f, 0.78f, 0)), (RobotPart.FrontPlate, "front", 0, new(0, 0.7f, 1.8f)),
        (RobotPart.RightPlate, "right", -90, new(1.3f, 0.78f, 0)), (RobotPart.BackPlate, "back", -180, new(0, 0.72f, -1.8f)),
    ];

    [At("Stage")] readonly RobotStage mStage = null!;
    [At("Target/Rings")] readonly Node mRings = null!;
    [At("RobotImage")] readonly Node mRows = null!;
    [At("RightBar")] readonly States mBar = null!;
    [At("RightBar/Content/Headline")] readonly Text mHeadline = null!;

    readonly IControl mControl = ControllerFactory.Current;
    int mFailedCount;
    bool mWasLost, mHasBegun;

    /// <summary>The step that shows: 0 before the start, 1 to 4 the plate to hit, 5 the result.</summary>
    public int CurrStep { get; private set; }

    bool AsksForPlate => CurrStep is >= 1 and <= Plates;

    protected override void OnCreate()
    {
        base.OnCreate();
        this.Bus(CommonEventID.Event_RobotIsConnect, OnRobotIsConnect);
        mWasLost = !mControl.IsConnect;
        if (mWasLost) TellNoRobot("guidance_waiting_info1");
        Run(StartByItself());
    }

    /// <summary>
    /// Begins to listen, and not earlier: a library that keeps the last status tells it at once, and the page's parts have to be there.
    /// </summary>
    protected override void OnStart() => this.Robot(ZylKeys.ZylArmorResetStatus, OnArmorResetIDNext);

    protected override void OnLateUpdate(float seconds)
    {
        if (!AsksForPlate) return;
        mRings.AnchorMin = mRings.AnchorMax = mStage.Camera.Locate(Vector3.Transform(plates[CurrStep - 1].Middle, mStage.Robot.Node.World));
    }

    protected override void OnDestroy() => mControl.SendArmorCancelResetID();

    void TellNoRobot(string title) =>
        Prompts.Tell("popup_armor_info2_desc", title, OnCloseView, until: () => Destroyed || mControl.IsConnect);

    IEnumerator<Wait> StartByItself()
    {
        yield return Wait.Seconds(0.5f);
        if (!mHasBegun) OnResetButton();
    }

    void OnResetButton()
    {
        mHasBegun = true;
        mControl.SendArmorEnterResetID();
        GoTo(1);
    }

    void OnSkipStep()
    {
        int plate = CurrStep;
        Prompts.Ask("popup_armorerror_desc", "popup_armorerror_title", () =>
        {
            mControl.SendArmorResetIDSkip();
            LeavePlate(skipped: true);
        }, yes: "armor_address_skip_confirm", until: () => Destroyed || CurrStep != plate);
    }

    void OnArmorResetIDNext(int status)
    {
        if (status != 0 && CurrStep < Result) LeavePlate(skipped: false);
    }

    /// <summary>A robot that was lost has left its addressing, and would report no further plate.</summary>
    void OnRobotIsConnect(bool connected)
    {
        if (!connected && !mWasLost && CurrStep < Result && !GlobeValue.IsInGuidanceState)   // the wizard has a prompt of its own
            TellNoRobot("guidance_disconnect_info_title");
        if (connected && mWasLost && AsksForPlate) OnResetButton();
        mWasLost = !connected;
    }

    void OnFinishButton() => End(StepState.success);

    void OnCloseView() => End(StepState.failure);

    void End(StepState outcome)
    {
        Report(ArmorStep, outcome);
        Close();
    }

    void LeavePlate(bool skipped)
    {
        if (AsksForPlate) Row(CurrStep).Set(skipped ? "skipped" : "done", true);
        if (skipped) mFailedCount++;
        GoTo(CurrStep + 1);
    }

    void GoTo(int step)
    {
        CurrStep = step;
        if (step == 1) mFailedCount = 0;
        for (int plate = 1; plate <= Plates; plate++)
        {
            if (step == 1)
            {
                Row(plate).Set("done", false);
                Row(plate).Set("skipped", false);
            }
            Row(plate).Set("current", plate == step);
            mStage.Point(plates[plate - 1].Part, plate == step);
        }
        mRows.Active = true;
        mRings.Active = AsksForPlate;
        mBar.Set("asking", AsksForPlate);
        mBar.Set("result", step == Result);
        mBar.Set("failed", step == Result && mFailedCount > 0);
        if (AsksForPlate) mHeadline.Key = $"armor_address_hit_{plates[step - 1].Name}";
        float from = mStage.Turn, to = AsksForPlate ? plates[step - 1].Turn : 30;
        Scene.Tweens.Stop(this);
        Scene.Tweens.Run(this, 0.5f, t => mStage.Turn = float.Lerp(from, to, t));
    }

    States Row(int plate) => mRows.Get<States>($"ArmorPlate0{plate}");
}
