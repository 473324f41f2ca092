using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;
using static Wheelhouse.Frame.CommonEventID;

namespace Wheelhouse.Battle;

/// <summary>
/// Takes a player out of a match whose robot is lost, and tells the module when the window is minimised or the Wi-Fi changes.
/// </summary>
public sealed class DeviceConnectListener : Component
{
    /// <summary>Seconds that a robot has to come back.</summary>
    const float GraceSeconds = 10;

    /// <summary>Only this one has a link to lose; a simulated robot is merely searched for at the start of a match.</summary>
    readonly IControl mController = RealController.Instance!;
    FrameTask? mFirstCheck, mCountdown;
    bool isBattleState;
    string? mWifiName;

    protected override void OnCreate()
    {
        Own(new Subscriptions(mController)).Robot(ZylKeys.ZylVyrmekSystemConnection, OnVyrmekSystemConnection);
        this.Bus(EventID_EnterLobby, OnEnterLobby);
        this.Bus(EventID_EnterRoom, OnEnterRoom);
        this.Bus(EventID_InBackground, OnInBackground);
        this.Bus(EventID_EnterBattle, OnEnterBattle);

        var (native, network) = (ZylControllerManager.Instance!.GetNativeController(), ZylNetworkManager.DefaultManager);
        mWifiName = network.SSID;
        native.AppDidEnterBackground += OnEnterBackground;
        native.AppDidEnterForeground += OnEnterForeground;
        network.OnSSIDChanged += OnWifiSSIDChange;
        AtEnd(() =>
        {
            native.AppDidEnterBackground -= OnEnterBackground;
            native.AppDidEnterForeground -= OnEnterForeground;
            network.OnSSIDChanged -= OnWifiSSIDChange;
        });
    }

    void OnEnterLobby() => EndWatch();

    void OnEnterRoom() => EndWatch();

    void OnInBackground(bool inBackground)
    {
        if (inBackground) EndWatch();
    }

    void OnEnterBattle()
    {
        isBattleState = !GlobeValue.IsSimulator;
        mFirstCheck = Run(CheckSoon());
    }

    IEnumerator<Wait> CheckSoon()
    {
        yield return Wait.Seconds(2);
        if (!mController.IsConnect) OnVyrmekSystemConnection(false);
    }

    void EndWatch()
    {
        isBattleState = false;
        mFirstCheck?.Stop();
        mCountdown?.Stop();
    }

    void OnVyrmekSystemConnection(bool connected)
    {
        if (!isBattleState) return;
        if (connected)
        {
            InfoShow.ClosePrompt();
            mCountdown?.Stop();
            mController.PullValue(ZylKeys.ZylVyrmekSystemIsGameRunning, OnIsGameRunning);
        }
        else if (mCountdown is not { Done: false })
        {
            Prompts.Tell("battle_loseconnect");
            mCountdown = Run(DeviceDisconnectCountdown());
        }
    }

    void OnIsGameRunning(bool running)
    {
        // No game runs on a robot that has finished its race, nor on any between the end of play and the room
        bool isOver = AutoNetworkManager.Instance is { } manager && (manager.Judge is { IsOver: true }
            || manager.Room.All<BattlePlayer>().Any(static p => p is { IsMine: true, HasFinished: true }));
        if (isBattleState && !running && !isOver) Run(Leave("battle_check_robot_status"));
    }

    IEnumerator<Wait> DeviceDisconnectCountdown()
    {
        yield return Wait.Seconds(GraceSeconds);
        Run(Leave("battle_checkconnect"));
    }

    static IEnumerator<Wait> Leave(string reason)
    {
        EventMachine.SendEvent(EventID_UI2EnterLobby);
        InfoShow.ClosePrompt();
        yield return Wait.Seconds(0.5f);
        Prompts.Tell(reason);
    }

    void OnEnterBackground()
    {
        Debuger.Log("[UC] APP Enter Background！！");
        EventMachine.SendEvent(EventID_InBackground, true);
    }

    void OnEnterForeground()
    {
        Debuger.Log("[UC] APP Enter Foreground！！");
        EventMachine.SendEvent(EventID_InBackground, false);
    }

    void OnWifiSSIDChange(string? name)
    {
        if (name == mWifiName) return;
        mWifiName = name;
        EventMachine.SendEvent(EventID_WifiSSIDChange, name);
    }
}
