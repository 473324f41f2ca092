/*
 * Shows players as a column of rows and keeps the node exactly as high as those rows. Show
 * rebuilds the list in the order its caller has settled, while the destroy event takes one row out
 * and renumbers the rest. Both end in FitRows, since the height follows from the number of rows.
 */
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>The running ranking of a match without teams. It is as high as its rows.</summary>
public sealed class RankList : Component
{
    const float RowHeight = 54;

    [At("RankPanel")] readonly PlayerRows rows = null!;

    /// <param name="players">Best first; the value is what they are ranked by.</param>
    public void Show(IEnumerable<(int ID, int Rank, int Color, string Name, int Value)> players)
    {
        rows.Clear();
        foreach (var player in players)
        {
            var row = rows.Row($"RankCell{player.ID}");
            row.Get<Text>("Rank").Value = MatchTexts.Number(player.Rank);
            row.Get<Image>("PlayerColor").Color = BattleData.ColorOf(player.Color);
            row.Get<Text>("PlayerName").Value = player.Name;
            row.Get<Text>("PlayerScore").Value = MatchTexts.Number(player.Value);
            row["SelfBg"].Active = player.ID == BattleData.LocalID;
        }
        FitRows();
    }

    protected override void OnCreate() => this.Bus(BattleEventID.EventID_DestroyBattlePlayer, OnDestroyBattlePlayer);

    void OnDestroyBattlePlayer(int player)
    {
        if (rows.Node.Find($"RankCell{player}") is null) return;
        rows.Remove($"RankCell{player}");
        // Index 0 is the hidden template of PlayerRows, so the first row has SiblingIndex 1 and
        // its index is its rank.
        foreach (var row in rows.Rows) row.Get<Text>("Rank").Value = MatchTexts.Number(row.SiblingIndex);
        FitRows();
    }

    void FitRows() => Node.Height = RowHeight * rows.Rows.Count();
}
