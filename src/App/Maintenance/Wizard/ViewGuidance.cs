using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Maintenance.GuidanceEventID;
using static Wheelhouse.Maintenance.SystemGuidance;

namespace Wheelhouse.Maintenance;

/// <summary>The screen of the first-run wizard, with one page for each step.</summary>
public sealed class ViewGuidance : UIView
{
    [At(".")] readonly Animator animator = null!;
    [At(".")] readonly States states = null!;
    [At("Page4/info")] readonly Text failure = null!;

    public int mStep { get; private set; }

    /// <summary>The key of the text that says what is left to do.</summary>
    string Unfinished => mStep switch
    {
        GuidancePage.Motors => "guidance_failure_info2",
        GuidancePage.Armor => "guidance_failure_info3",
        _ => "guidance_failure_info4",
    };

    protected override void OnCreate()
    {
        this.Bus(EventID_GuidanceStartStep, ShowPage);
        this.Bus(EventID_GuidanceFailure, OnGuidanceFailure);
        this.Bus(CommonEventID.Event_UIView_Open, OnViewOpen);
        if (UIViewRoot.ViewIsExist(ModuleType.MT_Setting)) CommonEvents.CloseView(ModuleType.MT_Setting);
        HideResidentMessage();
    }

    void ShowPage(int page)
    {
        if (mStep == GuidancePage.Failure && page == GuidancePage.Finish) return;
        states.Set($"Step{mStep}", false);
        mStep = page;
        states.Set($"Step{page}", true);
        animator.Play($"Step{page}");
    }

    void OnGuidanceFailure()
    {
        failure.Key = Unfinished;
        ShowPage(GuidancePage.Failure);
        EventMachine.SendEvent(EventID_UI2GuidanceState, state.end);
    }

    /// <summary>The spinner covers the page, so it gets the way out as well.</summary>
    void OnViewOpen(ModuleType view)
    {
        if (view != ModuleType.MT_Waitting) return;
        var later = Scene.Open("GuidanceLaterButton", UIViewRoot.Find<ViewWaitting>()!.Node).Get<Button>()!;
        later.First = later.Cancels = true;
        later.Click += OnEndGuidance;
    }

    void OnStartConnectDevice() => Prompts.Tell("guidance_connect_popupwindow_title",
        then: static () => CommonEvents.OpenView(ModuleType.MT_QXConnection), until: IsPast(mStep));

    void OnStepButton()
    {
        if (mStep == GuidancePage.Motors) EventMachine.SendEvent(EventID_UI2GuidanceActive, state.MotorAddress);
        else if (mStep == GuidancePage.Armor) EventMachine.SendEvent(EventID_UI2GuidanceActive, state.AmorAddress);
    }

    void OnEndGuidance()
    {
        ShowPage(GuidancePage.Finish);
        EventMachine.SendEvent(EventID_UI2GuidanceState, state.end);
    }

    void OnCloseGuidance()
    {
        if (mStep is GuidancePage.Finish or GuidancePage.Failure) OnEndGuidance();   // nothing is left to be asked
        else Prompts.Ask(Unfinished, "guidance_failure_title", static () => Report(ConnectStep, StepState.failure), until: IsPast(mStep));
    }

    /// <summary>Says when a prompt of a step has lost its cause. That of the first one is a missing robot.</summary>
    Func<bool> IsPast(int step) => () => Destroyed || mStep != step || step == GuidancePage.Connect && ControllerFactory.Current.IsConnect;
}
