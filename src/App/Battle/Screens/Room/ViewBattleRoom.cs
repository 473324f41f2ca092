using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;

namespace Wheelhouse.Battle;

/// <summary>What the room pages of all modes share: getting ready, the countdown, the way to the preview and the way out.</summary>
public abstract class ViewBattleRoom : Component
{
    /// <summary>The seconds of the countdown that are left when the loading page takes over.</summary>
    const float LoadingLead = 0.5f;

    [At("ReadyButton")] readonly Toggle mReadyButton = null!;
    [At("ReadyButton")] readonly States mReadyLooks = null!;
    [At("ReadyButton/Seconds")] readonly Text mSecondsLeft = null!;
    [At("Alone")] readonly CanvasGroup mAlone = null!;
    readonly HashSet<uint> mSeats = [];
    RoomBlock[] mBlocks = [];
    IStateMachine<ViewBattleRoom, State> mStateMachine = null!;
    FrameTask? CountDown;

    public enum State { Init, UnReady, Ready, Exit }

    /// <summary>Whether the host has accepted that this player is ready.</summary>
    public bool IsReady => mStateMachine.CurrentStateKey == State.Ready;

    public bool IsFPVExpand { get; private set; }

    /// <summary>Whether a player can still withdraw while the countdown runs.</summary>
    protected virtual bool MayCallOff => true;

    protected virtual bool VibratesWhenReady => true;

    protected ViewBattle View => Node.GetInParents<ViewBattle>()!;

    protected override void OnCreate()
    {
        Scene.Input.MultiTouch = false;
        mBlocks = [.. Node.GetAll<RoomBlock>()];
        mStateMachine = new(this);
        mStateMachine.ChangeState(State.UnReady);
        this.Bus(EventID_RoomReadySuccess, SetReady);
        this.Bus(EventID_StartRoomCountdown, OnStartRoomCountdown);
        this.Bus(EventID_UpdateLobbyPlayer, (uint seat, string _, bool _, bool ready) => OnSeat(seat, ready));
        this.Bus(EventID_DestroyLobbyPlayer, (uint seat) =>
        {
            mSeats.Remove(seat);
            ShowAlone();
        });
        this.Bus(EventID_FPVPanelExpandUI, OnFPVExpandUI);
        Scene.Focus.Set(mReadyButton);
    }

    protected override void OnDestroy() => Scene.Input.MultiTouch = true;

    protected virtual void OnReady(bool ready)
    {
        if (UIEventBlock.EventBlock(wiat: true)) EventMachine.SendEvent(EventID_UI2RoomReady, ready);
        else mReadyButton.SetSilently(IsReady);
    }

    /// <summary>The page takes no input while it makes way for the preview or comes back.</summary>
    protected virtual void OnPreviewMoves(bool expand)
    {
        Waitting.ShowWaitting();
        ClockMachine.It.CreateClock(RoomBlock.AnimTime, Waitting.CloseWitting);   // also when the room ends meanwhile
    }

    /// <summary>Opens a panel over the whole view, the robot's status included. It ends with the room at the latest.</summary>
    protected void OpenPanel(string template) => Scene.Open(template, View.Node).Name = template;

    void OnBattleParamButtonClick() => OpenPanel("BattleParamSettingPanel");

    void OnEnterLobby() => EventMachine.SendEvent(EventID_UI2EnterLobby);

    void OpenSetting() => CommonEvents.OpenView(ModuleType.MT_Setting);

    void OnRandomSkillButtonClick() => View.Guide("RandomSkillPanel").Show();

    void OnFPVButtonClick() => EventMachine.SendEvent(EventID_FPVPanelExpandUI, true);

    void SetReady(bool ready)
    {
        mReadyButton.SetSilently(ready);
        if (ready == IsReady) return;
        mStateMachine.ChangeState(ready ? State.Ready : State.UnReady);
        Scene.PlaySound(ready ? "ready" : "toggle_off");
    }

    /// <summary>A player who is ready can do nothing but withdraw.</summary>
    void ShowReady(bool ready)
    {
        mReadyButton.Cancels = ready;
        mReadyLooks.Set("ready", ready);
        View.Status.Interactable = !ready;
        foreach (var block in mBlocks) block.IsLocked = ready && block.Node != mReadyButton.Node;
    }

    void OnSeat(uint seat, bool ready)
    {
        mSeats.Add(seat);
        ShowAlone();
        if (!ready) StopCountdown();
    }

    void OnStartRoomCountdown(float seconds)
    {
        StopCountdown();
        mReadyLooks.Set("counting", true);
        mReadyButton.Interactable = MayCallOff;
        CountDown = Run(CountSeconds(seconds));
        ShowAlone();
    }

    /// <summary>A host who gets ready alone plays alone, and keeps the others out from the countdown on.</summary>
    void ShowAlone() => mAlone.Alpha = mSeats.Count == 1 && CountDown is null ? 1 : 0;

    void StopCountdown()
    {
        if (CountDown is null) return;
        if (CountDown.Done) Loading.Enable = false;
        CountDown.Stop();
        CountDown = null;
        mReadyLooks.Set("counting", false);
        mReadyButton.Interactable = true;
        ShowAlone();
    }

    IEnumerator<Wait> CountSeconds(float left)
    {
        for (int shown = 0; left >= LoadingLead; left -= Scene.FrameSeconds)
        {
            int whole = (int)(left + 0.5f);
            if (whole != shown)
            {
                shown = whole;
                mSecondsLeft.Value = MatchTexts.Number(shown);
                Scene.PlaySound("countdown");
            }
            yield return Wait.Frame;
        }
        Loading.Enable = true;
        Loading.SetTipInfo(ModuleType.MT_Battle);
    }

    void OnFPVExpandUI(bool expand)
    {
        EventMachine.SendEvent(EventID_FPVPanelExpand, expand);
        View.StatusIsOverPicture = IsFPVExpand = expand;
        foreach (var block in mBlocks) block.Slide(away: expand);
        OnPreviewMoves(expand);
        Scene.PlaySound("page_in");
        if (!expand) Scene.Focus.Set(mReadyButton);
    }

    sealed class StateInit : IState<ViewBattleRoom>;

    sealed class StateUnReady : IState<ViewBattleRoom>;

    sealed class StateReady : IState<ViewBattleRoom>
    {
        public override void Enter()
        {
            Root.ShowReady(true);
            if (Root.VibratesWhenReady) HandheldVibrate.CreateVibrateLevel2();
        }

        public override void Exit() => Root.ShowReady(false);
    }

    sealed class StateExit : IState<ViewBattleRoom>;
}
