using Engine;
using Wheelhouse.World;

namespace Wheelhouse.Battle;

/// <summary>A result without teams: the own robot and its rank beside a table of all players.</summary>
public abstract class ViewBattleAccountsRanked : ViewBattleAccounts
{
    /// <summary>How many of the first ranks stand out.</summary>
    const int Podium = 3;

    [At("Stage")] readonly RobotStage stage = null!;
    [At("RankResultPanel/Trophy")] readonly Node trophy = null!;
    [At("RankResultPanel/RankText")] readonly Text rankText = null!;
    [At("PlayersInfo/Players")] readonly PlayerRows rows = null!;

    /// <summary>Adds a row below the others, for the mode to fill its own columns.</summary>
    /// <param name="rank">Below 0 for a player who didn't finish.</param>
    protected Node AddRow(int id, int rank, string name, int avatar, int color)
    {
        bool isOwn = id == Math.Max(0, BattleData.LocalID);
        var row = rows.Row($"Player{id}");
        PlayerRows.ShowPlayer(row, name, avatar, color, isOwn);
        row.Get<Text>("Rank").Value = rank < 0 ? "*" : MatchTexts.Number(rank);
        row.Get<States>()!.Set("podium", rank is > 0 and <= Podium);
        if (!isOwn) return row;
        trophy.Active = rank >= 0;
        rankText.Value = MatchTexts.Rank(rank);
        stage.Robot.Lights.Set(BattleData.ColorOf(color));
        return row;
    }
}
