using Wheelhouse.Battle;
using static Wheelhouse.Battle.BattleEventID;

namespace App.Tests.Battle.Screens;

public sealed class LobbyPageTests : ScreenTest
{
    const string Columns = "BottomBar/Content";

    static readonly RoomInfo room = new("ARENA", "Arena", 0, 0, 2, "one", 1) { Players = [("Ada", 1)] };

    public LobbyPageTests() => ToLobby(1);

    string[] Cards => [.. Use.Find(Columns).Children.Where(card => card.Shown).Select(card => card.Name)];

    void Hear(RoomInfo heard, string from = "10.0.0.9") => P[0].Send(EventID_UpdateRoomInfo, $"{from}@@@{heard.GetBaseInfo()}");

    [Fact]
    public void A_card_follows_its_announcements_and_offers_to_join_only_when_that_can_work()
    {
        (RoomInfo Heard, string Card)[] cases =
        [
            (room, "Arena Ada Join"),
            (room with { Players = [("Bo", 1)] }, "Arena Bo Join"),
            (room with { Players = [("Bo", 1), ("Cy", 2)] }, "Arena Bo Cy Room is full"),
            (room with { IsPlaying = true }, "Arena Ada Battle under way"),
            (room with { MaxNum = 9, Players = [.. "abcdefg".Select(name => ($"{name}", 99))] }, "Arena a b c d e f Join"),
        ];
        foreach (var (heard, card) in cases)
        {
            Hear(heard);
            Assert.Equal(card, Rows(Columns)[0]);
            Assert.Equal(3, Cards.Length);
        }
    }

    [Fact]
    public void Rooms_are_told_apart_by_guid_and_address_and_go_after_two_silent_seconds()
    {
        Hear(room);
        Hear(room, from: "127.0.0.1");
        Hear(room with { Guid = "odd", Mode = "Chess" });
        Seconds(1);
        Hear(room with { Guid = "two", Players = [("Bo", 1)] });
        Seconds(0.9f);
        Assert.Equal(["Arena[10.0.0.9]", "RaceNode", "TeamNode", "Arena[127.0.0.1]", "Arena[10.0.0.9]"], Cards);
        Seconds(0.2f);
        Assert.Equal(("Arena Bo Join", 3), (Rows(Columns)[0], Cards.Length));
        Seconds(1);
        Assert.Equal(["ArenaNode", "RaceNode", "TeamNode"], Cards);
    }

    [Fact]
    public void A_double_click_asks_once()
    {
        Hear(room with { BattleVersion = 2 });
        Use.Run();
        var join = Use.Find("Arena[10.0.0.9]/Button").Get<Engine.Button>()!;
        join.Press();
        join.Press();
        Assert.Equal(["10.0.0.9 ARENA Arena 0 0 2 1 False one 2"], P[0].Said(EventID_UI2EnterRoom));
    }
}
