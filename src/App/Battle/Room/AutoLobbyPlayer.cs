using Wheelhouse.Accounts;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;
using static Wheelhouse.Battle.BattleParamEventID;

namespace Wheelhouse.Battle;

/// <summary>A seat: stands for one machine in a room, through all its matches. Each mode adds its settings.</summary>
public abstract class AutoLobbyPlayer : NetObject
{
    public readonly Action<string, bool, bool, int, int> CmdUpdatePlayerInfo;
    public readonly Action<int> CmdChangeTeamID, CmdChangeID, CmdChangeTeamNum;
    public readonly Action<bool> CmdSetReady, CmdRequestReady;
    public readonly Action CmdSetSimulator, CmdSyncBattleParamDataToClient;

    protected readonly Synced<int> mTeamID;
    readonly Synced<string> mName;
    readonly Synced<bool> mIsHost, mIsReady;
    readonly Synced<int> mTeamNum, mID, mAvatarID;
    readonly Action<float> RpcRoomAllReady;
    readonly Action<bool> RpcSetSimulator;
    readonly Action<bool, string> RpcReadyResult;
    readonly Action<string> RpcSyncBattleParamData;
    bool mStarted;

    /// <summary>On the host: the name that the seat asked for last.</summary>
    string mWantedName = "";

    protected AutoLobbyPlayer()
    {
        mName = Sync("", SetName, BattleValues.IsName);
        mIsHost = Sync(false, SetIsHost);
        mIsReady = Sync(false, SetIsReady);
        mTeamID = Sync(0, SetTeamID, BattleValues.IsPlayer);
        mTeamNum = Sync(0, SetTeamNum, BattleValues.IsTeamCount);
        mID = Sync(0, SetID, BattleValues.IsPlayer);
        mAvatarID = Sync(0, SetAvatarID, BattleValues.IsAvatar);
        EndOfBaseValues();

        // Host flag, readiness, id and team count are the host's to give, whatever a guest's command says
        CmdUpdatePlayerInfo = Command<string, bool, bool, int, int>(SetPlayerInfo);
        CmdChangeTeamID = Command<int>(team => mTeamID.Value = GrantTeam(team));
        CmdSetReady = Command<bool>(_ => mIsReady.Repeat());
        CmdChangeID = Command<int>(id => mID.Value = FromHost ? id : ID);
        CmdChangeTeamNum = Command<int>(count => mTeamNum.Value = FromHost ? count : TeamNum);
        RpcSetSimulator = HostCall<bool>(static on => GlobeValue.IsRoomSimulator = on);
        CmdSetSimulator = Command(() =>
        {
            if (FromHost) RpcSetSimulator(GlobeValue.IsSimulator);
        });
        CmdRequestReady = Command<bool>(RequestReady);
        CmdSyncBattleParamDataToClient = Command(SendBattleParams);
        RpcRoomAllReady = HostCall<float>(static seconds =>
        {
            Require(seconds is >= 0 and <= AutoNetworkManager.CountdownSeconds);
            EventMachine.SendEvent(EventID_StartRoomCountdown, seconds);
        });
        RpcReadyResult = HostCall<bool, string>(OnReadyResult);
        RpcSyncBattleParamData = HostCall<string>(OnBattleParams);
    }

    public string PlayerName => mName.Value;
    public bool IsHost => mIsHost.Value;
    public bool IsReady => mIsReady.Value;
    public int TeamID => mTeamID.Value;
    public int TeamNum => mTeamNum.Value;
    public int ID => mID.Value;
    public int AvatarID => mAvatarID.Value;

    protected internal override bool OutlastsScenes => true;

    bool IsInMatch => Room.SceneName == AutoNetworkManager.PlayScene;

    /// <summary>On the host, sets the values with which the seat appears on every machine.</summary>
    protected internal virtual void Prepare(bool isHost, IReadOnlyList<AutoLobbyPlayer> others) => mIsHost.Value = isHost;

    /// <summary>
    /// Called in the own seat's first frame: the moment to listen to the mode's room page. The handlers end with the seat.
    /// </summary>
    protected abstract void start();

    /// <summary>Called when the own seat goes.</summary>
    protected virtual void stop() { }

    /// <summary>Tells the room page, and for the own seat the battle data and the robot, what the seat is now.</summary>
    protected abstract void UpdatePlayerInfo();

    /// <summary>The host's test of a request to be ready.</summary>
    /// <param name="info">Why not, for the player who asked.</param>
    protected virtual bool CanReady(out string info)
    {
        info = "";
        return true;
    }

    /// <summary>On the host: the team that the seat gets when it asks for one.</summary>
    protected abstract int GrantTeam(int wanted);

    /// <summary>
    /// Shows the room page what has changed: the hook of all values that it shows. It waits for the first frame, so pages hear of seats as
    /// they joined.
    /// </summary>
    protected void Refresh()
    {
        if (mStarted) UpdatePlayerInfo();
    }

    /// <summary>Writes the own seat into the battle data.</summary>
    protected void WriteLocalPlayerData(int teamCount, params (string, object)[] more) =>
        BattleData.Write(BattleData.LocalPlayerData, "localplayer",
        [
            ("Name", PlayerName), BattleData.TeamID.With(TeamID), BattleData.PlayerID.With(ID),
            ("IsHost", IsHost), ("TeamCount", teamCount), ("AvatarID", AvatarID),
            .. more,
        ]);

    protected void TellRoomPage(params object[] more) =>
        EventMachine.SendEvent(EventID_UpdateLobbyPlayer, [NetId, PlayerName, IsHost, IsReady, TeamID, AvatarID, IsMine, .. more]);

    internal void Unready() => mIsReady.Value = false;

    /// <summary>Answers the seat's player "not ready" without a request. Called on the host.</summary>
    internal void CallOff()
    {
        Unready();
        RpcReadyResult(false, "");
    }

    protected internal override void BecameOwn()
    {
        Scene.Try(EventID_EnterRoom, static entered => EventMachine.SendEvent(entered));
        var account = AccountManager.Instance;
        string name = !account.isLogin ? $"Player : {NetId}"
            : account.GetCurrentUserName() is { Length: > 0 } known ? known
            : Languages.GetTextByKey("menu_player");   // as the menu says
        int avatar = account.isLogin && BattleValues.IsAvatar(account.GetCurrentUserAvatarId()) ? account.GetCurrentUserAvatarId() : 0;
        ControllerFactory.Current.SetRobotState(RobotState.Revive);
        CmdUpdatePlayerInfo(BattleText.SafeName(name), IsOnHost, false, TeamID, avatar);
        foreach (var seat in Room.All<AutoLobbyPlayer>()) ClockMachine.It.CreateClock(0.5f, seat.Refresh);
    }

    protected override void OnStart()
    {
        mStarted = true;
        UpdatePlayerInfo();
        if (IsMine)
        {
            this.Bus(EventID_UI2RoomChangeTeam, OnChangeTeam);
            this.Bus(EventID_UI2RoomReady, OnSetReady);
            this.Bus(SyncBattleParamData, OnSyncBattleParamData);
            if (IsOnHost)
            {
                ConfigurationManager.LoadBattleParamConfigurationFromXml();   // another room may have left its host's
                this.Bus(EventID_RoomAllReady, OnRoomAllReady);
                this.Bus(UI2SyncBattleParamData, OnUI2SyncBattleParamData);
            }
            start();
        }
        CmdSyncBattleParamDataToClient();
    }

    protected override void OnDestroy()
    {
        EventMachine.SendEvent(EventID_DestroyLobbyPlayer, NetId);
        if (!IsMine) return;
        BattleData.Delete(BattleData.LocalPlayerData);
        BattleData.Delete(BattleData.LocalJudgeData);
        stop();
    }

    void SetName(string name) => Refresh();
    void SetIsHost(bool isHost) => Refresh();
    void SetIsReady(bool ready) => Refresh();
    void SetTeamID(int team) => Refresh();
    void SetTeamNum(int count) => Refresh();
    void SetID(int id) => Refresh();
    void SetAvatarID(int avatar) => Refresh();

    void OnChangeTeam(int team) => CmdChangeTeamID(team);

    void OnRoomAllReady(float seconds) => RpcRoomAllReady(seconds);

    void OnUI2SyncBattleParamData(string text) => RpcSyncBattleParamData(text);

    void SetPlayerInfo(string name, bool isHost, bool ready, int team, int avatar)
    {
        Require(BattleValues.IsPlayer(team) && BattleValues.IsAvatar(avatar));
        mName.Value = GrantName(BattleText.SafeName(name));
        mIsHost.Repeat();
        mIsReady.Value = ready && IsReady;
        mTeamID.Value = GrantTeam(team);
        mAvatarID.Value = avatar;
    }

    /// <summary>A seat asks again after each match, and keeps its number then.</summary>
    string GrantName(string name)
    {
        if (name == mWantedName) return PlayerName;
        mWantedName = name;
        return BattleText.FreeName(name, [.. Room.All<AutoLobbyPlayer>().Where(seat => seat != this).Select(seat => seat.PlayerName)]);
    }

    void OnSetReady(bool ready)
    {
        bool connected = ControllerFactory.Current.IsConnect;
        if (ready && !connected)
            Prompts.Tell("battle_room_connectrobot", until: () => Destroyed || ControllerFactory.Current.IsConnect);
        CmdRequestReady(ready && connected);
    }

    void RequestReady(bool ready)
    {
        if (IsInMatch) return;   // the request has crossed the start
        string info = "";
        mIsReady.Value = ready && CanReady(out info);
        RpcReadyResult(IsReady, info);
    }

    void OnReadyResult(bool ready, string info)
    {
        EventMachine.SendEvent(EventID_RPCRoomReadySuccess, ready);
        if (!IsMine) return;
        CmdSetReady(ready);
        EventMachine.SendEvent(EventID_RoomReadySuccess, ready);
        if (!ready && info != "") InfoShow.ShowPrompt(info, until: () => Destroyed || CanReady(out _));
    }

    void SendBattleParams()
    {
        if (!IsInMatch) EventMachine.SendEvent(UI2SyncBattleParamData, new BattleParamEntity().GetSeriData());
    }

    void OnBattleParams(string text)
    {
        Debuger.LogWarning("AutoLobbyPlayer----->:RpcSyncBattleParamData");   // not the text, which a stranger may make long
        try { EventMachine.SendEvent(SyncBattleParamData, text); }
        catch (FormatException error) { throw new BadMessageException(error.Message); }
        Refresh();
    }

    static void OnSyncBattleParamData(string text)
    {
        Debuger.Log("AutoLobbyPlayer----->OnSyncBattleParamData");
        BattleParamEntity.GetEntityFromData(text).SaveToCache();
    }
}
