/*
 * Fills the result page from the stored judge data, one row for each ArenaResult from the lowest
 * rank number up, with hits worked out from the damage total.
 */
using Engine;

namespace Wheelhouse.Battle;

/// <summary>The result of an Arena match.</summary>
public sealed class ViewBattleAccountsArena : ViewBattleAccountsRanked
{
    /// <summary>The damage that counts as one hit.</summary>
    const int Hit = 100;

    protected override void ShowAccounts()
    {
        foreach (var player in JudgeData.Read<ArenaResult>().OrderBy(player => player.Rank))
        {
            // The cast comes before the division, so only whole hits count: 250 damage shows 2.
            var row = AddRow(player.ID, player.Rank, player.Name, player.AvatarID, player.ColorID);
            (string Name, int Value)[] columns =
                [("Hit", (int)player.DamageDone / Hit), ("Kill", player.Kill), ("Death", player.Death), ("Score", player.Score)];
            foreach (var (column, value) in columns) row.Get<Text>(column).Value = MatchTexts.Number(value);
        }
    }
}
