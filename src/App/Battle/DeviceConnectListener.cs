using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;
using static Wheelhouse.Frame.CommonEventID;

namespace Wheelhouse.Battle;

/// <summary>
/// Takes a player out of a match whose robot is lost, and tells the module when the Wi-Fi changes or the system stops the application.
/// </summary>
public sealed class DeviceConnectListener : Component
{
    /// <summary>Seconds that a robot has to come back.</summary>
    const float GraceSeconds = 10;

    /// <summary>The real robot's: a simulated one has no link to lose.</summary>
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

        var native = ZylControllerManager.Instance!.GetNativeController();
        var network = ZylNetworkManager.DefaultManager;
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

    /// <summary>This machine's player; null also for the moments before the match has created it.</summary>
    static BattlePlayer? OwnPlayer => AutoNetworkManager.Instance?.OwnPlayer;

    /// <summary>Whether the match waits for a lost robot.</summary>
    bool IsCounting => mCountdown is { Done: false };

    /// <summary>A player who is done loses nothing with its robot, and still wants to see the result.</summary>
    static bool NeedsRobot => OwnPlayer is null or { NeedsRobot: true };

    void OnEnterLobby() => EndWatch();

    void OnEnterRoom() => EndWatch();

    void OnInBackground(bool inBackground)
    {
        if (inBackground) EndWatch();
    }

    void OnEnterBattle()
    {
        isBattleState = !ControllerFactory.IsSimulated;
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
            mCountdown?.Stop();
            // A robot that was away when the match began hears of it only now, and runs no game until then
            if (OwnPlayer is { Course.HasBegun: true }) mController.PullValue(ZylKeys.ZylVyrmekSystemIsGameRunning, OnIsGameRunning);
        }
        else if (!IsCounting && NeedsRobot)
        {
            mCountdown = Run(DeviceDisconnectCountdown());
            Prompts.Tell("battle_loseconnect", until: () => !IsCounting);
        }
    }

    void OnIsGameRunning(bool running)
    {
        // No game runs on a robot that has finished its race, nor on any between the end of play and the room
        if (isBattleState && !running && NeedsRobot) Run(Leave("battle_check_robot_status"));
    }

    IEnumerator<Wait> DeviceDisconnectCountdown()
    {
        yield return Wait.Seconds(GraceSeconds);
        if (NeedsRobot) Run(Leave("battle_checkconnect"));
    }

    static IEnumerator<Wait> Leave(string reason)
    {
        EventMachine.SendEvent(EventID_UI2EnterLobby);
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
