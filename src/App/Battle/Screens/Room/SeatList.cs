/*
 * Draws the lobby's seats as rows that follow two events: an update fills the row of its seat, a
 * removal takes it away. Both build the row's name from the seat number, so the two spellings must
 * stay alike. ShowRole serves TeamSeats too, which passes its own player nodes.
 */
using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;

namespace Wheelhouse.Battle;

/// <summary>The seats of a room without teams, the host's first.</summary>
public sealed class SeatList : Component
{
    [At("Players")] readonly PlayerRows rows = null!;

    protected override void OnCreate()
    {
        this.Bus(EventID_UpdateLobbyPlayer, OnUpdateLobbyPlayer);
        this.Bus(EventID_DestroyLobbyPlayer, (uint seat) => rows.Remove($"Player{seat}"));
    }

    void OnUpdateLobbyPlayer(object?[] args)
    {
        if (args is not [uint seat, string name, bool isHost, bool isReady, _, int avatar, bool isOwn, int color]) return;
        var row = rows.Row($"Player{seat}");
        PlayerRows.ShowPlayer(row, name, avatar, color, isOwn);
        row["Ready"].Active = isReady;
        ShowRole(row, isHost, isOwn);
        if (isHost) rows.MoveToTop(row);
    }

    /// <summary>Says below the name whether a seat is the user's or the host's.</summary>
    internal static void ShowRole(Node row, bool isHost, bool isOwn)
    {
        var looks = row.Get<States>()!;
        looks.Set("host", isHost);
        looks.Set("own", isOwn);
        // A seat that is neither the user's nor the host's gets the host's key as well; the looks
        // set above tell it apart.
        row.Get<Text>("Role").Key = !isOwn ? "battle_room_host"
            : isHost ? "battle_room_you_host"
            : "battle_room_you";
    }
}
