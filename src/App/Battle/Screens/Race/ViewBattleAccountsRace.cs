/*
 * Fills the table of a race's result with one row per player, adding checkpoint and time to the
 * columns that AddRow fills.
 */
using Engine;

namespace Wheelhouse.Battle;

/// <summary>The result of a race.</summary>
public sealed class ViewBattleAccountsRace : ViewBattleAccountsRanked
{
    protected override void ShowAccounts()
    {
        // AddRow puts each new row last, so the order of SortKey becomes the order on the page.
        foreach (var player in JudgeData.Read<RaceResult>().OrderBy(static player => player.SortKey()))
        {
            var row = AddRow(player.ID, player.FinalRank, player.Name, player.AvatarID, player.ColorID);
            row.Get<Text>("CheckPointNum").Value = MatchTexts.Number(player.CurrentCheckPointID);
            row.Get<Text>("Time").Value = MatchTexts.RaceClock(player.CurrentCheckPointTime);
            row.Get<States>()!.Set("unfinished", player.FinalRank < 0);
        }
    }
}
