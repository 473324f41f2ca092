using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;

namespace Wheelhouse.Battle;

public sealed partial class SystemBattle
{
    /// <summary>The state in which a room is opened or joined, and a match awaited.</summary>
    sealed class StateRoom : ModuleState
    {
        /// <summary>How often a guest looks whether it has its seat, and how many seconds apart.</summary>
        const int Tries = 4;
        const float TrySeconds = 0.5f;

        bool _isEnterRoom;

        protected override void Enter()
        {
            var room = HostInfo.Current!;
            _isEnterRoom = false;
            if (PagesOf(room.Mode) is { } pages) ControllerFactory.Current.SendCurrState(pages.Room, ZylAppScene.Gaming);
            Handlers.Bus(EventID_UI2EnterLobby, Root.BackToLobby);
            Handlers.Bus(EventID_AddRoomFailed, Root.BackToLobby);
            Handlers.Bus(EventID_EnterBattle, OnEnterBattle);
            Handlers.Bus(EventID_EnterRoom, OnEnterRoom);
            if (Root.mLastState != State.Lobby) return;
            if (room.IsHost) RunWaiting("battle_creating_room", StartHost(room));
            else RunWaiting("battle_joining_room", StartClient(room));
        }

        void OnEnterBattle() => ChangeTo(State.Battle);

        /// <summary>The room shows now, so the rest of the waiting for it goes on unseen.</summary>
        void OnEnterRoom()
        {
            if (!_isEnterRoom && Root.mLastState == State.Lobby) Waitting.ShowWaitting();
            _isEnterRoom = true;
        }

        IEnumerable<Wait> StartHost(HostInfo room)
        {
            yield return Wait.Frame;   // a failure changes the state, which must have been entered by then
            var manager = Root.mManager!;
            if (!manager.StartHost(room))
            {
                GiveUp("battle_create_room_failed");
                yield break;
            }
            yield return Wait.Until(() => _isEnterRoom);
            manager.Discovery.StartBroadcast(room);
        }

        IEnumerable<Wait> StartClient(HostInfo room)
        {
            Root.mManager!.Discovery.StopListener();
            Root.mManager.StartClient(room);
            for (int i = 0; i < Tries && !_isEnterRoom; i++) yield return Wait.Seconds(TrySeconds);
            if (_isEnterRoom) yield return Wait.Seconds(0.25f);
            else GiveUp("battle_join_room_failed_net");
        }

        void GiveUp(string reason)
        {
            Prompts.Tell(reason);
            Root.BackToLobby();
        }
    }
}
