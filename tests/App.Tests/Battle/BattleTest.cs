using System.Runtime.CompilerServices;
using Wheelhouse.Battle;

namespace App.Tests.Battle;

/// <summary>Several whole applications, P0, P1 and so on, each with its robot, on one network in memory.</summary>
public abstract class BattleTest : IDisposable
{
    protected Testbed Testbed { get; } = new();
    protected List<Contestant> P { get; } = [];

    public void Dispose() => Testbed.Dispose();

    /// <summary>Starts so many more applications and takes them to the lobby.</summary>
    protected void ToLobby(int count)
    {
        int first = P.Count;
        for (int i = 0; i < count; i++) P.Add(new(Testbed.Add().Start()));
        Seconds(3);
        for (int i = first; i < P.Count; i++) P[i].OpenLobby($"P{i}", avatar: (3 + i) % 8);
        Seconds(3);
    }

    /// <summary>P0 hosts an Arena room, and the others sit in it in their order.</summary>
    protected void ToRoom(int count)
    {
        ToLobby(count);
        P[0].Create();
        foreach (var guest in P.Skip(1)) Join(guest, P[0]);
        Seconds(1);
    }

    protected void Join(Contestant guest, Contestant host)
    {
        Until(() => guest.Heard?.Ip == host.App.Machine.Address, seconds: 2);
        guest.Join(guest.Heard!);
        Until(() => guest.Seat is not null, seconds: 2);
    }

    /// <summary>All in the room get ready, and play has begun.</summary>
    protected void ToPlay()
    {
        var seated = P.FindAll(player => player.App.Running is not null && player.State == SystemBattle.State.Room);
        foreach (var player in seated) player.Ready();
        Until(() => seated.TrueForAll(player => player.Plays), seconds: 30);
        Seconds(0.5f);
    }

    protected void SetRoom(int minutes = 3, int armor = 12, int gun = 1, int speed = 1)
    {
        P[0].Send(BattleArenaEventID.EventID_SetRoomInfo, minutes, armor, gun, speed);
        Seconds(0.5f);
    }

    protected void Seconds(float seconds) => P[0].App.Headless.Seconds(seconds);

    /// <returns>The seconds that it took.</returns>
    protected double Until(Func<bool> happened, double seconds, [CallerArgumentExpression(nameof(happened))] string what = "")
    {
        int frames = 0;
        for (; !happened(); frames++)
        {
            Assert.True(frames < seconds * 60, $"Not within {seconds} s: {what}");
            P[0].App.Headless.Run();
        }
        return frames / 60.0;
    }
}
