/*
 * Builds the result page in one pass from JudgeData: headline and time first, then a row for each
 * player in the table of that player's team. The best player is picked before the rows are filled,
 * because Fill places the badge. Last, the height that neither table needs goes to the robot's
 * stage.
 */
using System.Numerics;
using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.World;

namespace Wheelhouse.Battle;

/// <summary>The result of a Team match: who has won, both teams side by side, and a badge for the best player.</summary>
public sealed class ViewBattleAccountsTeam : ViewBattleAccounts
{
    /// <summary>How wide the best player's name may be, so that the badge has room behind it.</summary>
    const float BestName = 128;

    [At("RankResultPanel/Trophy")] readonly Node trophy = null!;
    [At("RankResultPanel/RankText")] readonly Text headline = null!;
    [At("TimeLeft/Time")] readonly Text time = null!;
    [At("Tables")] readonly Node tables = null!;
    [At("Stage")] readonly RobotStage stage = null!;

    protected override void ShowAccounts()
    {
        // A time below zero is shown as zero.
        time.Value = TimeTexts.Clock(Math.Max(0, JudgeData.Time));
        int winner = JudgeData.Winner;
        trophy.Active = winner != Teams.Draw;
        // A winner that is neither red nor blue reads as a draw.
        headline.Key = winner switch
        {
            Teams.Red => "battle_account_red_wins",
            Teams.Blue => "battle_account_blue_wins",
            _ => "battle_play_draw",
        };
        var players = JudgeData.Read<TeamResult>();
        // Best may find nobody; then no player matches it and no badge appears.
        var best = TeamResult.Best(players);
        // Counting the players ahead of the best gives that player's index.
        if (best is not null) Debuger.Log($"battleTeam----> maxid:{players.TakeWhile(p => p != best).Count()} maxpoint{best.Score()}");
        foreach (var player in players)
        {
            var table = Node[player.TeamID == Teams.Red ? "Tables/RedPanel" : "Tables/BluePanel"];
            var rows = table.Get<PlayerRows>("Players");
            Fill(rows.Row($"Player_{player.ID}"), player, isBest: player == best);
            // Rewritten with each row, so it ends at the team's full count.
            table.Get<Text>("Headings/Team/Num").Value = MatchTexts.Number(rows.Rows.Count());
            if (player.ID == BattleData.LocalID) stage.Robot.Lights.Set(Teams.ColorOf(player.TeamID));
        }
        // The larger team decides, as both tables share one height: with two red and three blue
        // players, three rows stay.
        int red = players.Count(static player => player.TeamID == Teams.Red);
        HideEmptyRows(Math.Max(red, players.Count - red));
    }

    /// <summary>Hides the rows without a player, so that the robot gets the room below the last one.</summary>
    void HideEmptyRows(int used)
    {
        // What the tables lose the stage gains, so their sum is unchanged. The heights are changed
        // by a difference, so a second call would take the rows away again.
        float empty = (Teams.Slots - used) * tables["RedPanel/Players"].Children[0].Height;
        tables.Height -= empty;
        stage.Node.Height += empty;
    }

    static void Fill(Node row, TeamResult player, bool isBest)
    {
        PlayerRows.ShowPlayer(row, player.Name, player.AvatarID, player.TeamID, isOwn: player.ID == BattleData.LocalID);
        row.Get<Arc>("AvatarImageBg/PlayerColor").Color = Teams.ColorOf(player.TeamID);
        // The maximum comes from the match's rules, not from the player's result.
        TeamList.ShowHealth(row["hp"], player.HP, GameRules.Match.MaxHP.Value);
        row.Get<Text>("hurt").Value = BattleText.Of(player.DamageDone);
        (string Name, int Value)[] columns = [("kill", player.KillCount), ("deadnum", player.DeadCount), ("hold", player.HoldCount)];
        foreach (var (column, value) in columns) row.Get<Text>(column).Value = MatchTexts.Number(value);
        if (isBest) ShowBadge(row["MVP"], row.Get<Text>("Name"));
    }

    static void ShowBadge(Node badge, Text name)
    {
        const float Gap = 14;
        // The width must be set before the badge is placed by it. A name that wants 200 is cut to
        // 128 and the badge stands 142 from its start; one that wants 60 keeps it, and the badge
        // stands at 74.
        name.Node.Width = Math.Min(name.WantedWidth, BestName);
        badge.Pos = name.Node.Pos + new Vector2(name.Node.Width + Gap, 0);
        badge.Active = true;
    }
}
