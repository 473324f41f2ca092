using Engine;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;

namespace Wheelhouse.Play;

public sealed partial class ViewSinglePlayer
{
    /// <summary>What the user does beside driving, one thing at a time. Dead and Challenger are global states beside that.</summary>
    public enum State { Safe, Follow, Zoom, Dead, CustomSkill, Challenger }

    const int Zoomed = 400;
    const string FollowTemplate = "FollowPanel";

    [At("FPVScreen")] readonly Node picture = null!;
    [At("HPPanel")] readonly Node hpPanel = null!;
    [At("ReticlePanel")] readonly Node reticle = null!;
    [At("Top/RobotInfoNode")] readonly Node robotInfo = null!;
    [At("RevivedPanel")] readonly Node revived = null!;
    [At("RevivedPanel/Revive")] readonly Button revive = null!;
    [At("FollowPanel")] readonly Node followPanel = null!;
    [At("ButtonAutoFollow")] readonly Button autoFollow = null!;
    [At("SettingButton")] readonly Node setting = null!;
    [At("PauseButton")] readonly Node pauseButton = null!;
    [At("Hints")] readonly Node hints = null!;
    [At("ChallengerPanel")] readonly Node challengerPanel = null!;
    [At("ChallengerPanel/ViewChallenger")] readonly ViewChallenger challenger = null!;
    [At("ChallengerPanel/ViewChallenger/ChallengerButtons")] readonly Node challengerButtons = null!;
    readonly RobotLock dead = new();
    IStateMachine<ViewSinglePlayer, State> mStateMachine = null!;
    bool mIsDead, countsHealth, choosesChallenge, offersRevival;

    public State Current => mStateMachine.CurrentStateKey;

    protected override void OnEnable() => Show();

    /// <summary>"Revive" takes the focus whenever it comes into reach: at once, or when what lay over it has gone.</summary>
    protected override void OnLateUpdate(float seconds)
    {
        bool offered = offersRevival;
        offersRevival = mIsDead && Scene.Focus.IsReachable(revive.Node);
        if (offersRevival && !offered) Scene.Focus.Set(revive);
    }

    void ChangeState(State next)
    {
        if (next == Current) return;
        mStateMachine.ChangeState(next);
        Show();
    }

    void SetGlobalState(State state, bool on)
    {
        if (on) mStateMachine.SetGlobalState(state);
        else mStateMachine.RemoveGlobalState(mStateMachine.Get(state));
        Show();
    }

    void SetDead(bool isDead)
    {
        if (isDead == mIsDead) return;
        if (isDead) ChangeState(State.Safe);
        SetGlobalState(State.Dead, mIsDead = isDead);
    }

    void OnBloodEnable(int enabled)
    {
        Debuger.Log("OnBloodEnable");
        countsHealth = enabled == 1;
        Show();
    }

    void OnOpenChallenger() => challenger.Node.Active = true;

    void OnStartChallengerMode()
    {
        if (Current == State.Safe) SetGlobalState(State.Challenger, true);
    }

    void OnReadyAnimaEnd()
    {
        choosesChallenge = false;
        Show();
    }

    void Show()
    {
        bool idle = Current == State.Safe, isChallenger = mStateMachine.IsGlobalStateActive(State.Challenger);
        skill.Node.Active = Current == State.CustomSkill;
        zoom.Node.Active = Current is State.Safe or State.Zoom;
        zoom.Node.Get<States>()!.Set("on", Current == State.Zoom);
        autoFollow.Interactable = idle && !mIsDead && !isChallenger;
        customSkill.Interactable = idle;
        challengerButtons.Active = idle || isChallenger;
        pauseButton.Active = Current != State.Follow && !isChallenger;   // the button that ends them takes its place
        setting.Active = idle && !isChallenger;
        reticle.Active = robotInfo.Active = hints.Active = Current != State.Follow;
        hpPanel.Active = countsHealth && !isChallenger;
        revived.Active = mIsDead;
        Node.Get<States>()!.Set("challenge", isChallenger);

        // The picture hides the controls by lying over them
        picture.ToBack();
        if (paused.Held || choosesChallenge) picture.SiblingIndex = (paused.Held ? pause.Node : challengerPanel).SiblingIndex - 1;
    }

    // A state does what happens on the change. What is visible depends on several at once, so Show decides that.
    sealed class StateSafe : IState<ViewSinglePlayer>;

    sealed class StateFollow : IState<ViewSinglePlayer>
    {
        public override void Enter() => Root.Scene.Open(FollowTemplate, Root.followPanel);

        public override void Exit() => Root.followPanel.Find(FollowTemplate)?.Destroy();
    }

    sealed class StateZoom : IState<ViewSinglePlayer>
    {
        public override void Enter() => Zoom(Zoomed, "zoom_in");

        public override void Exit() => Zoom(SystemSinglePlayer.WholePicture, "zoom_out");

        void Zoom(int percent, string sound)
        {
            Root.Scene.PlaySound(sound);
            EventMachine.SendEvent(SPEventID.Event_UI2RobotCameraDigitalZoom, percent);
        }
    }

    sealed class StateDead : IState<ViewSinglePlayer>
    {
        public override void Enter() => Set(true, "knocked_out");

        public override void Exit() => Set(false, "revived");

        void Set(bool isDead, string sound)
        {
            Root.dead.Held = Root.sounds.KnockedOut = isDead;
            Root.Scene.PlaySound(sound);
        }
    }

    sealed class StateCustomSkill : IState<ViewSinglePlayer>
    {
        public override void Enter() => Debuger.Log("StateCustomSkill Enter");

        public override void Exit() => Root.skill.OnStopCustomSkill();
    }

    sealed class StateChallenger : IState<ViewSinglePlayer>
    {
        public override void Enter() => Root.choosesChallenge = true;

        public override void Exit()
        {
            Root.choosesChallenge = false;
            if (Root.mIsDead) EffectScreen.Instance?.SetStateDead();   // the cards have given the picture its colour back
        }
    }
}
