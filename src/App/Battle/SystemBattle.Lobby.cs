/*
 * Starts the network afresh on entry, so that announced rooms can be heard, and turns the screens'
 * requests into a room. A request to create or enter is unpacked into a HostInfo, which EnterRoom
 * stores before it changes to the room state; opening or joining is done there. Going back to the
 * menu closes the network instead.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;

namespace Wheelhouse.Battle;

public sealed partial class SystemBattle
{
    /// <summary>The state outside any room, in which the announcements of rooms are heard.</summary>
    sealed class StateLobby : ModuleState
    {
        /// <summary>What stands in for the guid of a request that has none.</summary>
        const string NoGuid = "xxx";

        /// <summary>Taking the network down and up sends events, whose handlers must not start it a second time.</summary>
        bool mIsNatReStartLock;

        protected override void Enter()
        {
            RunWaiting("battle_init_net", InitNat());
            ControllerFactory.Current.SendCurrState(ZylAppPage.MultiPlayerLobby, ZylAppScene.Normal);
            Handlers.Bus(EventID_UI2CreateRoom, OnCreateRoom);
            Handlers.Bus(EventID_UI2EnterRoom, OnEnterRoom);
            Handlers.Bus(EventID_UI2BackToMenu, OnBackToMenu);
            Handlers.Bus(EventID_UIConfigurationDone, OnConfigurationDone);
            Handlers.Bus(EventID_UIConfigurationRestore, OnConfigurationRestore);
        }

        IEnumerable<Wait> InitNat()
        {
            // A run that starts while another is inside RestartNetwork ends here at once. The
            // finally below frees the lock even when the restart throws, so a later entry can try
            // again.
            if (mIsNatReStartLock) yield break;
            mIsNatReStartLock = true;
            try { RestartNetwork(); }
            finally { mIsNatReStartLock = false; }
        }

        void RestartNetwork()
        {
            var scene = Application.Current.Scene;
            // The old manager has to be gone before a new one is created, and the old match's
            // judge data goes with it.
            Root.CloseNetwork();
            JudgeData.Clear();
            Root.mManager = AutoNetworkManager.Create();
            Root.mManager.Discovery.StartListener();
            // The scene of a room may hold a whole arena
            if (scene.Loaded is AutoNetworkManager.RoomScene or AutoNetworkManager.PlayScene) scene.Load("Module");
            // Comes last, when the new manager is already listening, because the view opens its
            // lobby pages on this event.
            EventMachine.SendEvent(EventID_EnterLobby);
        }

        void OnCreateRoom(object?[] args)
        {
            // The first six values must have these types, or the request is ignored. What follows
            // may hold a guid and a version.
            if (args is not [string name, string mode, int time, int hpMax, int most, int teamCount, .. var rest]) return;
            var (guid, version) = Identity(rest);
            EnterRoom(new(name == "" ? "Default Room" : name, mode, time, hpMax, most, teamCount, HostInfo.Here, guid, version));
        }

        void OnEnterRoom(object?[] args)
        {
            // The seventh and eighth values must be there but are not used. The team count is
            // passed as 0.
            if (args is not [string ip, string name, string mode, int time, int hpMax, int most, _, _, .. var rest]) return;
            var (guid, version) = Identity(rest);
            // The text names this side's version: a room of version 3 met by an application of
            // version 2 gets "lower". Only equal versions may play together.
            if (version > GlobeValue.BattleVersion) Prompts.Tell("battle_lobby_version_mismatch_lower");
            else if (version < GlobeValue.BattleVersion) Prompts.Tell("battle_lobby_version_mismatch_higher");
            else EnterRoom(new(name, mode, time, hpMax, most, TeamCount: 0, ip, guid, version));
        }

        /// <summary>
        /// Both values must be there in this order; otherwise the version is 0, which OnEnterRoom
        /// then compares like any other.
        /// </summary>
        static (string Guid, int Version) Identity(object?[] values) =>
            values is [string guid, int version, ..] ? (guid, version) : (NoGuid, 0);

        void EnterRoom(HostInfo room)
        {
            // The room state reads the room as it is entered, so it must be stored first.
            CreateHostInfoData(room);
            ChangeTo(State.Room);
        }

        static void OnConfigurationDone() => ConfigurationManager.SaveSettingToXml();

        static void OnConfigurationRestore() => ConfigurationManager.ResetAllConfiguration();

        void OnBackToMenu() => RunWaiting("battle_close_net", ShutdownNetwork());

        /// <summary>
        /// Has no waits of its own; it is a sequence only so that RunWaiting can run it as a task.
        /// </summary>
        IEnumerable<Wait> ShutdownNetwork()
        {
            Root.CloseNetwork();
            EventMachine.SendEvent(CommonEventID.Event_Logic_EnterMenu);
            yield break;
        }
    }
}
