using Engine;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;

namespace Wheelhouse.Play;

public sealed partial class ViewSinglePlayer
{
    /// <summary>What the user does beside driving, one thing at a time. Being out and being in a challenge go with each.</summary>
    public enum State { Safe, Follow, Zoom, CustomSkill = 4 }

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
    [At("SettingButton")] readonly Button setting = null!;
    [At("PauseButton")] readonly Node pauseButton = null!;
    [At("Hints")] readonly Node hints = null!;
    [At("ChallengerPanel")] readonly Node challengerPanel = null!;
    [At("ChallengerPanel/ViewChallenger")] readonly ViewChallenger challenger = null!;
    [At("ChallengerPanel/ViewChallenger/ChallengerButtons")] readonly Node challengerButtons = null!;
    readonly RobotLock dead = new();
    bool countsHealth, isChallenger, choosesChallenge, offersRevival;

    public State Current { get; private set; }

    protected override void OnEnable() => Show();

    /// <summary>"Revive" takes the focus whenever it comes into reach: at once, or when what lay over it has gone.</summary>
    protected override void OnLateUpdate(float seconds)
    {
        bool offered = offersRevival;
        offersRevival = dead.Held && Scene.Focus.IsReachable(revive.Node);
        if (offersRevival && !offered) Scene.Focus.Set(revive);
    }

    void ChangeState(State next)
    {
        if (next == Current) return;
        var before = Current;
        Current = next;
        Turn(before, on: false);
        Turn(next, on: true);
        Show();
    }

    void Turn(State state, bool on)
    {
        switch (state)
        {
            case State.Zoom:
                Scene.PlaySound(on ? "zoom_in" : "zoom_out");
                EventMachine.SendEvent(SPEventID.Event_UI2RobotCameraDigitalZoom, on ? Zoomed : SystemSinglePlayer.WholePicture);
                break;
            case State.Follow when on: Scene.Open(FollowTemplate, followPanel); break;
            case State.Follow: followPanel.Find(FollowTemplate)?.Destroy(); break;
            case State.CustomSkill when !on: skill.OnStopCustomSkill(); break;
        }
    }

    void SetDead(bool isDead)
    {
        if (isDead == dead.Held) return;
        if (isDead) ChangeState(State.Safe);
        dead.Held = sounds.KnockedOut = isDead;
        Scene.PlaySound(isDead ? "knocked_out" : "revived");
        Show();
    }

    void SetCountsHealth(bool on)
    {
        countsHealth = on;
        Show();
    }

    void OnOpenChallenger() => challenger.Node.Active = true;

    void OnStartChallengerMode()
    {
        if (Current == State.Safe) SetChallenger(true);
    }

    void SetChallenger(bool on)
    {
        isChallenger = choosesChallenge = on;
        if (!on && dead.Held) EffectScreen.Instance?.SetStateDead();   // the cards have given the picture its colour back
        Show();
    }

    void OnReadyAnimaEnd()
    {
        choosesChallenge = false;
        Show();
    }

    void Show()
    {
        bool idle = Current == State.Safe;
        skill.Node.Active = Current == State.CustomSkill;
        zoom.Node.Active = Current is State.Safe or State.Zoom;
        zoom.Node.Get<States>()!.Set("on", Current == State.Zoom);
        autoFollow.Interactable = idle && !dead.Held && !isChallenger;
        customSkill.Interactable = idle;
        challengerButtons.Active = idle || isChallenger;
        pauseButton.Active = Current != State.Follow && !isChallenger;   // the button that ends them takes its place
        setting.Node.Active = idle && !isChallenger;
        setting.Interactable = UIViewRoot.HasTemplate(ModuleType.MT_Setting);
        reticle.Active = robotInfo.Active = hints.Active = Current != State.Follow;
        hpPanel.Active = countsHealth && !isChallenger;
        revived.Active = dead.Held;
        Node.Get<States>()!.Set("challenge", isChallenger);

        // The picture hides the controls by lying over them
        picture.ToBack();
        if (paused.Held || choosesChallenge) picture.SiblingIndex = (paused.Held ? pause.Node : challengerPanel).SiblingIndex - 1;
    }
}
