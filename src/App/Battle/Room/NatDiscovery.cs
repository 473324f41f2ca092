using System.Text;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>Lets machines find rooms without a server: a host announces its room, and those in the lobby listen.</summary>
public sealed class NatDiscovery : Component
{
    /// <summary>An announcement has fewer characters.</summary>
    const int TooLong = 1024;

    /// <summary>Seconds between two looks for a change, which goes out at once, and between two announcements without one.</summary>
    const float LookSeconds = 0.25f, RepeatSeconds = 0.5f;

    IRoomAir? air;
    bool listens = true;

    /// <summary>Whether the announced room is in a match.</summary>
    public bool IsPlaying { get; set; }

    public void StopListener() => listens = false;

    /// <summary>Announces a room for as long as this component lives.</summary>
    public void StartBroadcast(HostInfo room)
    {
        StopListener();
        Run(Announce(new(room.Name, room.Mode, room.Time, room.HPMax, room.MaxNum, room.Guid, room.BattleVersion)));
    }

    protected override void OnCreate()
    {
        air = Outside.Current.Rooms?.OpenAir(Configuration.Current.BattleAddress, Configuration.Current.RoomPort);
        if (air is not null) Own(air);
    }

    protected override void OnUpdate(float seconds)
    {
        while (air is not null && air.TryHear(out var heard))
        {
            if (!listens) continue;
            string text = Encoding.UTF8.GetString(heard.Text);
            if (text.Length < TooLong && text.Split('\0')[0].EndsWith(RoomInfo.Separator, StringComparison.Ordinal))
                EventMachine.SendEvent(BattleEventID.EventID_UpdateRoomInfo, heard.Address + RoomInfo.Separator + text);
        }
    }

    IEnumerator<Wait> Announce(RoomInfo room)
    {
        var manager = Node.Get<AutoNetworkManager>()!;
        string? last = null;
        for (float silent = 0; ; silent += LookSeconds)
        {
            var players = manager.Seats.Reverse().Select(static seat => (seat.PlayerName, seat.AvatarID));
            string text = (room with { IsPlaying = IsPlaying, Players = [.. players] }).GetBaseInfo();
            if (text.Length < TooLong && (text != last || silent >= RepeatSeconds))
            {
                air?.Announce(Encoding.UTF8.GetBytes(text));
                (last, silent) = (text, 0);
            }
            yield return Wait.Seconds(LookSeconds);
        }
    }
}
