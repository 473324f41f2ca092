using Engine;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;

namespace Wheelhouse.Battle;

/// <summary>
/// The battle's view. It holds the pages of one phase at a time; a mode's are the templates named after it:
/// "ArenaRoomPanel", "ArenaAccountsPanel" and "ArenaBattlePanel".
/// </summary>
public sealed class ViewBattle : UIView
{
    public enum State { State_Lobby, State_Room, State_Battle }

    [At("RobotInfoNode")] readonly Button mStatus = null!;
    [At("Panels")] readonly Node mPanels = null!;
    readonly StateMachine<ViewBattle, State> mStateMachine;

    /// <summary>What is still to be seen of the last phase while it fades over the next one; null for its ground.</summary>
    Node? mLeaving;

    public ViewBattle() => mStateMachine = new(this);

    /// <summary>The robot's status, which all pages share. Each phase begins with it shown and usable.</summary>
    public Button Status => mStatus;

    /// <summary>Whether the status looks as it does in a cockpit.</summary>
    public bool StatusIsOverPicture { set => mStatus.Node.Get<States>()!.Set("cockpit", value); }

    public GuidePanel Guide(string name) => mPanels.Get<GuidePanel>($"{name}Node/{name}");

    protected override void OnStart()
    {
        mStateMachine.Add(State.State_Lobby, new StateLobby());
        mStateMachine.Add(State.State_Room, new StateRoom());
        mStateMachine.Add(State.State_Battle, new StateBattle());
        mStateMachine.SetCurrentState(State.State_Lobby);
        this.Bus(EventID_EnterRoom, () => mStateMachine.ChangeState(State.State_Room));
        this.Bus(EventID_EnterLobby, () => mStateMachine.ChangeState(State.State_Lobby));
        this.Bus(EventID_EnterBattle, () => mStateMachine.ChangeState(State.State_Battle));
        this.Bus(EventID_Disconnect, static () => Prompts.Tell("battle_lose_connect_server"));
        this.Bus(EventID_AddRoomFailed, static () => Prompts.Tell("battle_join_room_failed"));
    }

    Node AddPage(string template, string name)
    {
        var page = Scene.Open(template, Node);
        page.Name = name;
        return page;
    }

    /// <summary>Removes the pages of a phase at once: the next phase's sticks and locks must not meet those of the last.</summary>
    void RemovePages()
    {
        foreach (var page in Node.Children.Where(child => child != mStatus.Node && child != mPanels && child != mLeaving).ToArray())
            page.DestroyNow();
        foreach (var guide in mPanels.GetAll<GuidePanel>()) guide.Node.Active = false;
        mStatus.Node.Active = mStatus.Interactable = true;
        StatusIsOverPicture = false;
    }

    abstract class Phase : State<ViewBattle>
    {
        /// <summary>The last pages are gone at once, so the new ones come out of the ground that all have in common.</summary>
        public override void Enter(ViewBattle view)
        {
            Open(view);
            if (view.mLeaving is { } leaving)
            {
                view.mLeaving = null;
                leaving.ToFront();
                PageFade.Out(leaving);
            }
            else
            {
                PageFade.Leave(view.Node);
            }
        }

        public override void Exit(ViewBattle view) => view.RemovePages();

        protected abstract void Open(ViewBattle view);
    }

    sealed class StateLobby : Phase
    {
        protected override void Open(ViewBattle view)
        {
            view.AddPage("LobbyPanel", "LobbyPanel").ToBack();
            if (!UIViewRoot.ViewIsExist(ModuleType.MT_Loading)) return;
            Debuger.Log("StateLobby----->loading quit");
            Loading.SetValue(1);
        }
    }

    sealed class StateRoom : Phase
    {
        protected override void Open(ViewBattle view)
        {
            view.AddPage($"{BattleData.Mode}AccountsPanel", "AccountsPanel");
            view.AddPage($"{BattleData.Mode}RoomPanel", "RoomPanel").ToBack();
        }
    }

    sealed class StateBattle : Phase
    {
        protected override void Open(ViewBattle view)
        {
            view.AddPage($"{BattleData.Mode}BattlePanel", "BattlePanel").ToBack();
            view.AddPage("FPVBattlePanel", "FPVBattlePanel").ToBack();
        }

        /// <summary>A match is bright, and its result dark: between them the picture fades.</summary>
        public override void Exit(ViewBattle view)
        {
            view.mLeaving = view.Node["FPVBattlePanel/FPVScreen/Screen"];
            view.mLeaving.SetParent(view.Node, keepPlace: false);
            base.Exit(view);
        }
    }
}
