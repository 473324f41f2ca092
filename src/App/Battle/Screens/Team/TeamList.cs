/*
 * Keeps a row for each player of one team, found again by the name "Player-" and the player's
 * number. Robot info creates or refreshes a row, buff events switch its icons, and a leaving
 * player's row is destroyed. FitRows must follow a change in the number of rows, since the list's
 * height is worked out from it.
 */
using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;

namespace Wheelhouse.Battle;

/// <summary>One team during a match: a row for each player, with health and effects. Its first child is hidden; rows are copies.</summary>
public sealed class TeamList : Component
{
    public ETeamType Team { get; set; }

    Node Rows => Node["Rows"];

    protected override void OnCreate()
    {
        this.Bus(EventID_SycnRobotInfo, OnRobotInfo);
        this.Bus(EventID_RobotBuff, (int buff, bool added, int player) => Row(player)?.Find($"Buffs/Buff{buff}")?.Active = added);
        this.Bus(EventID_DestroyBattlePlayer, (int player) =>
        {
            // The row has to be gone before FitRows counts the children.
            Row(player)?.DestroyNow();
            FitRows();
        });
    }

    /// <summary>Fills a "TeamHealth" bar; it turns red from a third down.</summary>
    public static void ShowHealth(Node bar, float health, float most)
    {
        // Without a maximum the bar is full, which also avoids a division by zero.
        float part = most > 0 ? Math.Clamp(health / most, 0, 1) : 1;
        bar.Get<Image>("Fill").Fill = part;
        bar.Get<States>()!.Set("low", part <= 1 / 3f);
    }

    Node? Row(int player) => Rows.Find($"Player-{player}");

    void OnRobotInfo(object?[] args)
    {
        if (args is not [int player, int team, float health, float most, string name, int avatar]) return;
        if (team != (int)Team) return;
        var row = Row(player) ?? Rows.Children[0].Clone();
        // Read before ShowHealth overwrites it, so that a drop can be told below.
        float before = row.Get<Image>("Health/Fill").Fill;
        row.Name = $"Player-{player}";
        row.Active = true;
        row["SelfBg"].Active = player == BattleData.LocalID;
        row.Get<Text>("Name").Value = name;
        row.Get<PlayerPicture>("Avatar").Avatar = avatar;
        // Negative health is drawn as a full bar and, not being 0, does not count as dead.
        ShowHealth(row["Health"], health < 0 ? most : health, most);
        row.Get<States>()!.Set("PlayerDead", health == 0);
        if (row.Shown && row.Get<Image>("Health/Fill").Fill < before) row.Get<Animator>()!.Play("PlayerHited");
        FitRows();
    }

    /// <summary>
    /// The hidden first child is not counted: four children make the height of three rows.
    /// </summary>
    void FitRows() => Node.Height = Rows.Children[0].Height * (Rows.Children.Count - 1);
}
