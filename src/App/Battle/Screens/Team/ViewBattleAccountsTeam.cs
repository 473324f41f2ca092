using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>The result of a Team match: both teams side by side, and a badge for the best player.</summary>
public sealed class ViewBattleAccountsTeam : ViewBattleAccounts
{
    [At("TimeLeft/Time")] readonly Text time = null!;

    protected override void ShowAccounts()
    {
        time.Value = TimeTexts.Clock(Math.Max(0, BattleData.Value(nameof(JudgeData), "Time", 0)));
        var players = JudgeData.Read<TeamResult>();
        var best = TeamResult.Best(players);
        if (best is not null) Debuger.Log($"battleTeam----> maxid:{players.TakeWhile(p => p != best).Count()} maxpoint{best.Score()}");
        foreach (var player in players)
        {
            var table = Node[player.TeamID == Teams.Red ? "Tables/RedPanel" : "Tables/BluePanel"];
            var rows = table.Get<PlayerRows>("Players");
            Fill(rows.Row($"Player_{player.ID}"), player, isBest: player == best);
            table.Get<Text>("Head/Num").Value = MatchTexts.Number(rows.Rows.Count());
        }
    }

    static void Fill(Node row, TeamResult player, bool isBest)
    {
        PlayerRows.ShowPlayer(row, player.Name, player.AvatarID, player.TeamID, isOwn: player.ID == BattleData.LocalID);
        row.Get<Arc>("AvatarImageBg/PlayerColor").Color = Teams.ColorOf(player.TeamID);
        TeamList.ShowHealth(row["hp"], player.HP, MatchRules.Get("MaxHP"));
        row.Get<Text>("hurt").Value = BattleText.Of(player.DamageDone);
        (string Name, int Value)[] columns = [("kill", player.KillCount), ("deadnum", player.DeadCount), ("hold", player.HoldCount)];
        foreach (var (column, value) in columns) row.Get<Text>(column).Value = MatchTexts.Number(value);
        row["MVP"].Active = isBest;
    }
}
