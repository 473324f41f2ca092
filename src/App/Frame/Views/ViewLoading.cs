/*
 * Loading events set a target progress or pick a tip, and each frame the slider eases towards that
 * target. A state machine runs beside it: Init picks a view of the robot and hands over to Wait,
 * Wait watches for full progress, and End fades the page out and asks for it to be closed. Begin
 * leads from End back to Wait, so one page can serve several loadings.
 */
using Engine;
using Wheelhouse.World;

namespace Wheelhouse.Frame;

/// <summary>How far the next page is, with a picture and a tip.</summary>
public sealed class ViewLoading : UIView
{
    /// <summary>Seconds for which the page stays once loading has ended, before it fades out.</summary>
    public const float LastSeconds = 1;

    enum State { Init, Wait, End }

    [At(".")] readonly CanvasGroup mGroup = null!;
    [At("Image")] readonly RobotStage mStage = null!;
    [At("Slider")] readonly TickScale mSlider = null!;
    [At("Tip")] readonly CanvasGroup mTip = null!;
    [At("Tip/TipContent")] readonly Text mTipContent = null!;
    readonly StateMachine<ViewLoading, State> mStateMachine;

    public ViewLoading()
    {
        mStateMachine = new(this);
        mStateMachine.Add(State.Init, new StateInit());
        mStateMachine.Add(State.Wait, new StateWait());
        mStateMachine.Add(State.End, new StateEnd());
    }

    /// <summary>How far the loading is. Once it is 1, the page fades out and closes.</summary>
    public float Progress { get; set; }

    public bool IsEnd => Progress >= 1;

    /// <summary>Begins anew, also when the page was about to leave.</summary>
    public void Begin()
    {
        // Progress must fall below 1 before Wait runs again, or its next Execute would go straight
        // back to End. The slider is set too, so that the bar doesn't glide backwards.
        Progress = mSlider.Value = 0;
        if (mStateMachine.CurrentStateKey == State.End) mStateMachine.ChangeState(State.Wait);
    }

    protected override void OnCreate()
    {
        this.Bus(CommonEventID.Event_UIView_Loading, OnLoading);
        mStateMachine.SetCurrentState(State.Init);
    }

    protected override void OnUpdate(float seconds)
    {
        mStateMachine.Execute();
        // Covers a share of the remaining way: a frame of 0.02 s moves the bar by 20% of it. The
        // cap makes frames of 0.1 s or longer land on Progress instead of overshooting.
        mSlider.Value = float.Lerp(mSlider.Value, Progress, Math.Min(1, 10 * seconds));
    }

    void OnLoading(float progress, ModuleType? module)
    {
        // A negative progress means that the event carries no progress but a module whose tip is
        // wanted.
        if (progress >= 0) Progress = progress;
        else if (module is { } wanted) ShowTip(wanted);
    }

    void ShowTip(ModuleType module)
    {
        // A module without tips gives null, which fails the pattern; the tip shown before then
        // stays.
        if (TipsOf(module) is not var (prefix, count))
        {
            Debuger.LogWarning($"ViewLoading: Not Supported ModuleType:{module}");
            return;
        }
        // Keys count from 1, so the nine tips of "single" run from loading_tip_single_1 to
        // loading_tip_single_9.
        mTipContent.Key = $"loading_tip_{prefix}_{Scene.Random.Next(count) + 1}";
        Scene.Tweens.Fade(mTip, 1, 0.3f);
    }

    static (string Prefix, int Count)? TipsOf(ModuleType module) => module switch
    {
        ModuleType.MT_Menu or ModuleType.MT_LoginAndRegister or ModuleType.MT_Drama or ModuleType.MT_MediaLibrary
            or ModuleType.MT_FirmwareUpgrade or ModuleType.MT_FPVTool => ("default", 2),
        ModuleType.MT_SinglePlayer => ("single", 9),
        ModuleType.MT_Battle => ("battle", 2),
        ModuleType.MT_LAB => ("lab", 2),
        _ => null,
    };

    sealed class StateInit : State<ViewLoading>
    {
        /// <summary>The robot is seen from one of four sides.</summary>
        public override void Enter(ViewLoading owner)
        {
            owner.mStage.View = StageView.Loading + owner.Scene.Random.Next(4);
            owner.mStateMachine.ChangeState(State.Wait);
        }
    }

    sealed class StateWait : State<ViewLoading>
    {
        public override void Execute(ViewLoading owner)
        {
            if (owner.IsEnd) owner.mStateMachine.ChangeState(State.End);
        }
    }

    sealed class StateEnd : State<ViewLoading>
    {
        public override void Enter(ViewLoading owner) =>
            owner.Scene.Tweens.Fade(owner.mGroup, 0, 0.5f).After(LastSeconds)
                .Then(static () => CommonEvents.CloseView(ModuleType.MT_Loading));

        /// <summary>
        /// Reached when Begin interrupts the end: the fade may be waiting or half done, so it is
        /// stopped and the page made opaque again.
        /// </summary>
        public override void Exit(ViewLoading owner)
        {
            owner.Scene.Tweens.Stop(owner.mGroup);
            owner.mGroup.Alpha = 1;
        }
    }
}
