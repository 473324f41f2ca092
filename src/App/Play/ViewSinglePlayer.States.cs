/*
 * Decides what the cockpit page shows and which of its activities runs. One current state covers
 * following, zoom and the custom skill, while Dead and Challenger can be active beside it.
 * Handlers change states through ChangeState or SetGlobalState, the states' Enter and Exit cause
 * sounds, events and panels, and Show then works out all visibility anew from the states and
 * flags. Whoever changes a flag that Show reads has to call Show afterwards.
 */
using Engine;
using Wheelhouse.Cockpit;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Play;

public sealed partial class ViewSinglePlayer
{
    /// <summary>What the user does beside driving, one thing at a time. Dead and Challenger are global states beside that.</summary>
    public enum State { Safe, Follow, Zoom, Dead, CustomSkill, Challenger }

    /// <summary>
    /// Names the template and also the node made from it, by which StateFollow finds it again on
    /// leaving.
    /// </summary>
    const string FollowTemplate = "FollowPanel";

    [At("FPVScreen")] readonly Node mPicture = null!;
    [At("HPPanel")] readonly Node mHpPanel = null!;
    [At("ReticlePanel")] readonly Node mReticle = null!;
    [At("Top/RobotInfoNode")] readonly Node mRobotInfo = null!;
    [At("RevivedPanel")] readonly Node mRevived = null!;
    [At("RevivedPanel/Revive")] readonly Button mRevive = null!;
    [At("FollowPanel")] readonly Node mFollowPanel = null!;
    [At("ButtonAutoFollow")] readonly Button mAutoFollow = null!;
    [At("SettingButton")] readonly Node mSetting = null!;
    [At("PauseButton")] readonly Node mPauseButton = null!;
    [At("Hints")] readonly Node mHints = null!;
    [At("ChallengerPanel")] readonly Node mChallengerPanel = null!;
    [At("ChallengerPanel/ViewChallenger")] readonly ViewChallenger mChallenger = null!;
    [At("ChallengerPanel/ViewChallenger/ChallengerButtons")] readonly Node mChallengerButtons = null!;
    readonly RobotLock mDead = new();
    IStateMachine<ViewSinglePlayer, State> mStateMachine = null!;
    bool mIsDead, mCountsHealth, mChoosesChallenge, mOffersRevival;

    public State Current => mStateMachine.CurrentStateKey;

    protected override void OnEnable() => Show();

    /// <summary>"Revive" takes the focus whenever it comes into reach: at once, or when what lay over it has gone.</summary>
    protected override void OnLateUpdate(float seconds)
    {
        // Remembers the previous frame, so the focus is set on the change from unreachable to
        // reachable. Setting it in each frame would keep the user from moving it elsewhere.
        bool offered = mOffersRevival;
        mOffersRevival = mIsDead && Scene.Focus.IsReachable(mRevive.Node);
        if (mOffersRevival && !offered) Scene.Focus.Set(mRevive);
    }

    void ChangeState(State next)
    {
        // Asking for the current state does nothing, so its sounds and events are not repeated.
        if (next == Current) return;
        // Has to precede Show, which reads the new state.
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
        // Health is reported again and again; without this test each report would enter or leave
        // Dead anew.
        if (isDead == mIsDead) return;
        // Ends following, zoom or a skill before the robot counts as dead. The flag is set after
        // that and before SetGlobalState, whose call of Show reads it.
        if (isDead) ChangeState(State.Safe);
        mIsDead = isDead;
        SetGlobalState(State.Dead, isDead);
    }

    void OnBloodEnable(int enabled)
    {
        Debuger.Log("OnBloodEnable");
        mCountsHealth = enabled == 1;
        Show();
    }

    void OnOpenChallenger() => mChallenger.Node.Active = true;

    void OnStartChallengerMode()
    {
        // A challenge starts from Safe alone; during zoom, for instance, the request is dropped.
        if (Current == State.Safe) SetGlobalState(State.Challenger, true);
    }

    void OnReadyAnimaEnd()
    {
        // The picture no longer has to cover the controls, but the challenge itself goes on.
        mChoosesChallenge = false;
        Show();
    }

    /// <summary>
    /// Sets everything from scratch and keeps no memory of the last call, so it may be called at
    /// any time and any number of times once the state machine exists.
    /// </summary>
    void Show()
    {
        bool idle = Current == State.Safe, isChallenger = mStateMachine.IsGlobalStateActive(State.Challenger);
        mSkill.Node.Active = Current == State.CustomSkill;
        mZoom.Node.Active = Current is State.Safe or State.Zoom;
        mZoom.Node.Get<States>()!.Set("on", Current == State.Zoom);
        mAutoFollow.Interactable = idle && !mIsDead && !isChallenger;
        mCustomSkill.Interactable = idle;
        mChallengerButtons.Active = idle || isChallenger;
        mPauseButton.Active = Current != State.Follow && !isChallenger;   // the button that ends them takes its place
        mSetting.Active = idle && !isChallenger;
        mReticle.Active = mRobotInfo.Active = mHints.Active = Current != State.Follow;
        mSafetyNotice.Active = mSafety.Held && Current != State.Follow;   // following holds the fire anyway, and has its hints there
        mHpPanel.Active = mCountsHealth && !isChallenger;
        mRevived.Active = mIsDead;
        Node.Get<States>()!.Set("challenge", isChallenger);

        // The picture hides the controls by lying over them
        mPicture.ToBack();
        // Places the picture right below the panel that must stay visible: with the panel at 7 it
        // goes to 6 and covers what lies lower. Pause wins when a challenge is being chosen as
        // well. ToBack before it uncovers the controls when neither holds.
        if (mPaused.Held || mChoosesChallenge) mPicture.SiblingIndex = (mPaused.Held ? mPause.Node : mChallengerPanel).SiblingIndex - 1;
    }

    // A state does what happens on the change. What is visible depends on several at once, so Show decides that.
    sealed class StateSafe : IState<ViewSinglePlayer>;

    sealed class StateFollow : IState<ViewSinglePlayer>
    {
        public override void Enter() => Root.Scene.Open(FollowTemplate, Root.mFollowPanel);

        /// <summary>
        /// Tolerates a panel that is gone already.
        /// </summary>
        public override void Exit() => Root.mFollowPanel.Find(FollowTemplate)?.Destroy();
    }

    sealed class StateZoom : IState<ViewSinglePlayer>
    {
        /// <summary>
        /// The page just asks for a percentage; the module passes it on to the robot. Leaving
        /// restores the whole picture, whatever ended the zoom.
        /// </summary>
        public override void Enter() => Zoom(CameraZoom.Close, "zoom_in");

        public override void Exit() => Zoom(CameraZoom.Whole, "zoom_out");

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

        /// <summary>
        /// Entering and leaving set the same two things, so the lock and the muffled state cannot
        /// drift apart.
        /// </summary>
        void Set(bool isDead, string sound)
        {
            Root.mDead.Held = Root.mSounds.KnockedOut = isDead;
            Root.Scene.PlaySound(sound);
        }
    }

    sealed class StateCustomSkill : IState<ViewSinglePlayer>
    {
        public override void Enter() => Debuger.Log("StateCustomSkill Enter");

        /// <summary>
        /// Runs whichever way the state ends, so death or a changed link stops the skill too.
        /// </summary>
        public override void Exit() => Root.mSkill.OnStopCustomSkill();
    }

    sealed class StateChallenger : IState<ViewSinglePlayer>
    {
        /// <summary>
        /// Show, called by SetGlobalState right after this, puts the picture over the controls
        /// until OnReadyAnimaEnd.
        /// </summary>
        public override void Enter() => Root.mChoosesChallenge = true;

        public override void Exit()
        {
            Root.mChoosesChallenge = false;
            // Dead may still be active beside the challenge that ends, and its Enter does not run
            // again.
            if (Root.mIsDead) EffectScreen.Instance?.SetStateDead();   // the cards have given the picture its colour back
        }
    }
}
