/*
 * Runs the module while a match is played. Enter marks the room as playing, tells the robot the
 * page and the rules, and listens for the ways out: to the lobby, or to the room with the network
 * kept. Exit takes back the mark and ends the count of the stay.
 */
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;

namespace Wheelhouse.Battle;

public sealed partial class SystemBattle
{
    /// <summary>The state while a match runs.</summary>
    sealed class StateBattle : ModuleState
    {
        protected override void Enter()
        {
            var control = ControllerFactory.Current;
            Root.mManager!.Discovery.IsPlaying = true;
            if (PagesOf(BattleData.Mode) is { } pages)
            {
                control.SendCurrState(pages.Match, ZylAppScene.Gaming);
                CountStay(pages.Name, begins: true);
            }
            MatchRules.SwitchOff();
            control.SendJudgeConfiguration(GameRules.Match.Table);
            Handlers.Bus(EventID_UI2EnterLobby, OnBackToLobby);
            Handlers.Bus(EventID_ReturnToRoom, OnBackToRoom);
            Handlers.Bus(EventID_EnterRoom, OnBackToRoom);   // a guest has no referee to tell it
        }

        public override void Exit(SystemBattle owner)
        {
            base.Exit(owner);
            // The manager must still exist here, which is why stop leaves the state before it
            // closes the network.
            Root.mManager!.Discovery.IsPlaying = false;
            // Closes the count that Enter began under the same name; without a room or with an
            // unknown mode there is none to close.
            if (HostInfo.Current is { } room && PagesOf(room.Mode) is { } pages) CountStay(pages.Name, begins: false);
        }

        void OnBackToLobby()
        {
            // Sent while the match is still the current state, before BackToLobby tears it down.
            EventMachine.SendEvent(EventID_BattleEnd, 0);
            Root.BackToLobby();
        }

        void OnBackToRoom()
        {
            Root.mManager!.ReturnToRoom();
            ChangeTo(State.Room);
        }

        static void CountStay(string name, bool begins) =>
            EventMachine.SendEvent(CommonEventID.Event_Analytic, "qx_app_function_stay_duration", name, begins);
    }
}
