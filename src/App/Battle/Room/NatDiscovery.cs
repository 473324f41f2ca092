using System.Text;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>Lets machines find rooms without a server: a host announces its room, and those in the lobby listen.</summary>
public sealed class NatDiscovery : Component
{
    /// <summary>The number of characters from which an announcement is dropped.</summary>
    const int TooLong = 1024;

    /// <summary>Seconds between two looks for a change, which goes out at once, and between two announcements without one.</summary>
    const float LookSeconds = 0.25f, RepeatSeconds = 0.5f;

    readonly StateMachine<NatDiscovery, State> mStateMachine;
    IRoomAir? mAir;
    RoomInfo? mHostInfo;

    /// <summary>The text that is broadcast.</summary>
    string mBroadcastData = "";

    /// <summary>The roles: silent as a guest of a room, listening in the lobby, announcing as a host.</summary>
    public enum State { State_None, State_Client, State_Host }

    public NatDiscovery()
    {
        mStateMachine = new(this);
        mStateMachine.Add(State.State_None, new StateNode());
        mStateMachine.Add(State.State_Client, new StateClient());
        mStateMachine.Add(State.State_Host, new StateHost());
        mStateMachine.SetCurrentState(State.State_None);
    }

    /// <summary>Whether the announced room is in a match.</summary>
    public bool IsPlaying
    {
        get => mHostInfo is { IsPlaying: true };
        set => mHostInfo = mHostInfo is null ? null : mHostInfo with { IsPlaying = value };
    }

    static int mPort => Configuration.Current.RoomPort;

    public void StartListener() => ChangeState(State.State_Client);

    public void StopListener() => ChangeState(State.State_None);

    public void CloseDiscovery() => ChangeState(State.State_None);

    public void StartBroadcast(HostInfo room)
    {
        mHostInfo = new(room.Name, room.Mode, room.Time, room.HPMax, room.MaxNum, room.Guid, room.BattleVersion);
        ChangeState(State.State_Host);
    }

    protected override void OnCreate()
    {
        mAir = Outside.Current.Rooms?.OpenAir(Configuration.Current.BattleAddress, mPort);
        if (mAir is not null) Own(mAir);
    }

    protected override void OnUpdate(float seconds)
    {
        // In every role, or what came meanwhile would pile up
        while (mAir is not null && mAir.TryHear(out var heard))
            if (mStateMachine.CurrentState is StateClient) StateClient.Hear(heard.Address, Encoding.UTF8.GetString(heard.Text));
    }

    void ChangeState(State role)
    {
        if (role != mStateMachine.CurrentStateKey) mStateMachine.ChangeState(role);
    }

    void SetBroadCastData() => mBroadcastData = mHostInfo!.GetBaseInfo();

    /// <summary>Brings the announcement up to date; true when that has changed it.</summary>
    bool UpdateBroadcast()
    {
        var players = Node.Get<AutoNetworkManager>()!.Seats.Reverse().Select(static seat => (seat.PlayerName, seat.AvatarID));
        mHostInfo = mHostInfo! with { Players = [.. players] };
        string before = mBroadcastData;
        SetBroadCastData();
        return mBroadcastData != before;
    }

    IEnumerator<Wait> Announce()
    {
        for (float silent = RepeatSeconds; ; silent += LookSeconds)
        {
            if ((UpdateBroadcast() || silent >= RepeatSeconds) && mBroadcastData.Length < TooLong)
            {
                mAir?.Announce(Encoding.UTF8.GetBytes(mBroadcastData));
                silent = 0;
            }
            yield return Wait.Seconds(LookSeconds);
        }
    }

    sealed class StateNode : State<NatDiscovery>;

    sealed class StateClient : State<NatDiscovery>
    {
        public static void Hear(string address, string text)
        {
            if (text.Length < TooLong && text.Split('\0')[0].EndsWith(RoomInfo.Separator, StringComparison.Ordinal))
                EventMachine.SendEvent(BattleEventID.EventID_UpdateRoomInfo, address + RoomInfo.Separator + text);
        }
    }

    sealed class StateHost : State<NatDiscovery>
    {
        FrameTask? announcing;

        public override void Enter(NatDiscovery owner) => announcing = owner.Run(owner.Announce());

        public override void Exit(NatDiscovery owner)
        {
            announcing?.Stop();
            // Or others would try to join for as long as they wait for the next announcement
            owner.mAir?.Announce(Encoding.UTF8.GetBytes((owner.mHostInfo! with { MaxNum = RoomInfo.Closed }).GetBaseInfo()));
        }
    }
}
