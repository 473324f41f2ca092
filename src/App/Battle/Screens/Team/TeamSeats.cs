/*
 * Mirrors the host's seating of both teams. Seat events change mPlayerDic, and after each change
 * Draw repaints all the slots from it, so no row has to remember who sat there. Pressing a free
 * slot only sends a request; the picture changes when the host's update comes back.
 */
using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleTeamEventID;

namespace Wheelhouse.Battle;

/// <summary>The slots of both teams in a room. A free one is a button that asks the host for it.</summary>
public sealed class TeamSeats : Component
{
    /// <summary>
    /// The seats by their key as text. A player who changes slot keeps the key, so the new entry
    /// replaces the old and the former slot falls free.
    /// </summary>
    readonly Dictionary<string, BattleLobbyPlayerTeam> mPlayerDic = [];

    protected override void OnCreate()
    {
        for (int number = 0; number < 2 * Teams.Slots; number++)
        {
            var (team, slot) = Teams.SlotOf(number);
            var row = Card(team)["Slots"].Children[slot];
            // The handler needs its own copy: the loop variable is shared, and after the loop all
            // the buttons would ask for number 2 * Teams.Slots.
            int chosen = number;
            row.Get<Button>("Take").Click += () => OnChangeTeam(chosen);
            row.Get<Arc>("Player/AvatarImageBg/PlayerColor").Color = Teams.ColorOf(team);
        }
        this.Bus(EventID_UpdateLobbyPlayerInfo, OnSeat);
        // The seat comes as a number here and as text in the next event; it is made text to match
        // the dictionary's keys.
        this.Bus(BattleEventID.EventID_DestroyLobbyPlayer, (uint seat) => Remove($"{seat}"));
        this.Bus(EventID_PlayerExitRoom, (string seat) =>
        {
            Debuger.Log("退出房间");
            Remove(seat);
        });
    }

    Node Card(int team) => Node[team == Teams.Red ? "RedPlayers" : "BluePlayers"];

    /// <summary>
    /// Null means that the slot is free.
    /// </summary>
    BattleLobbyPlayerTeam? GetPlayerByIndexAndTeam(int slot, int team) =>
        mPlayerDic.Values.FirstOrDefault(seat => seat.Index == slot && seat.TeamID == team);

    void OnSeat(BattleLobbyPlayerTeam seat)
    {
        Debuger.Log($"TeamBatle--->count:{mPlayerDic.Count} {seat.TeamID} {seat.Index} netid {seat.Key}");
        mPlayerDic[seat.Key] = seat;
        Debuger.Log($"TeamBatle--->{mPlayerDic.Count}");
        Draw();
    }

    /// <summary>
    /// A seat that is already gone does no harm, so both leaving events may name the same one.
    /// </summary>
    void Remove(string seat)
    {
        mPlayerDic.Remove(seat);
        Draw();
    }

    void OnChangeTeam(int number)
    {
        // The request is sent only if the block lets this press through.
        if (!UIEventBlock.EventBlock(wiat: true)) return;
        Debuger.LogWarning($"OnChangeTeam:{number}");
        var (team, slot) = Teams.SlotOf(number);
        EventMachine.SendEvent(EventID_UI2RoomRequestChangeIndex, team, slot);
    }

    void Draw()
    {
        foreach (int team in (int[])[Teams.Red, Teams.Blue])
        {
            Card(team).Get<Text>("Head/Num").Value = $"{mPlayerDic.Values.Count(seat => seat.TeamID == team)} / {Teams.Slots}";
            for (int slot = 0; slot < Teams.Slots; slot++) Draw(Card(team)["Slots"].Children[slot], GetPlayerByIndexAndTeam(slot, team));
        }
    }

    /// <summary>
    /// Fills one slot, or frees it when seat is null. The focus is moved first, while "Take" is
    /// still active.
    /// </summary>
    void Draw(Node row, BattleLobbyPlayerTeam? seat)
    {
        // Left alone, the focus would fall back to where it came from, which may be the button that leaves the room
        if (seat is not null && Scene.Focus.Current?.Node == row["Take"]) Scene.Focus.Set(Node.Parent!.Get<Toggle>("ReadyButton"));
        var player = row["Player"];
        player.Active = seat is not null;
        row["NoPlayer"].Active = row["Take"].Active = seat is null;
        // A free slot keeps its last player's texts, hidden with the node; the next player
        // overwrites them.
        if (seat is null) return;
        player.Get<Text>("Name").Value = seat.PlayerName;
        player.Get<PlayerPicture>("AvatarImageBg/Avatar").Avatar = seat.AvatarID;
        player["SelfBg"].Active = seat.IsMine;
        player["Ready"].Active = seat.IsReady;
        SeatList.ShowRole(player, seat.IsHost, seat.IsMine);
    }
}
