using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>A striped list with a row for each player. Its first child is hidden, and the rows are copies of it.</summary>
public sealed class PlayerRows : Component
{
    public IEnumerable<Node> Rows => Node.Children.Skip(1);

    /// <summary>The row of a name; a new one comes last.</summary>
    public Node Row(string name)
    {
        if (Node.Find(name) is { } known) return known;
        var row = Node.Children[0].Clone();
        row.Name = name;
        row.Active = true;
        Stripe();
        return row;
    }

    public void MoveToTop(Node row)
    {
        row.SiblingIndex = 1;
        Stripe();
    }

    public void Remove(string name)
    {
        Node.Find(name)?.DestroyNow();
        Stripe();
    }

    public void Clear()
    {
        foreach (var row in Rows.ToArray()) row.DestroyNow();
    }

    /// <summary>Fills what all copies of the template "PlayerRow" have.</summary>
    public static void ShowPlayer(Node row, string name, int avatar, int color, bool isOwn)
    {
        row.Get<Text>("Name").Value = name;
        row.Get<PlayerPicture>("AvatarImageBg/Avatar").Avatar = avatar;
        row.Get<Arc>("AvatarImageBg/PlayerColor").Color = BattleData.ColorOf(color);
        row["SelfBg"].Active = isOwn;
    }

    void Stripe()
    {
        for (int i = 1; i < Node.Children.Count; i++) Node.Children[i]["bgLight"].Active = i % 2 == 0;
    }
}
