using System.Numerics;

namespace Engine;

/// <summary>
/// Fills the upright <see cref="ScrollRect"/> on its node with any number of rows, of which only those in view and near it have nodes.
/// A row that leaves gives its node to the next of its kind. Rows keep the width and side margins of their template.
/// </summary>
public sealed class RecycledList : Component
{
    readonly Dictionary<int, (Node Node, string Template)> built = [];
    readonly List<(Node Node, string Template)> spare = [];
    ScrollRect scroll = null!;
    Node content = null!;
    IRows? rows;

    /// <summary>Where each row begins, and last where the final one ends.</summary>
    float[] tops = [0];

    (int First, int End) range;

    /// <summary>How far beyond the view rows are built, so that arrows find the next one.</summary>
    public float Beyond { get; set; } = 100;

    /// <summary>Room below the last row.</summary>
    public float Footer { get; set; }

    /// <summary>
    /// Shows rows, or the same ones again after they have changed. The list stays where it is, as far as it still reaches.
    /// </summary>
    public void Show(IRows source)
    {
        Release(keep: default);
        rows = source;
        tops = new float[source.Count + 1];
        for (int row = 0; row < source.Count; row++) tops[row + 1] = tops[row] + source.HeightOf(row);
        content.Height = tops[^1] + Footer;
        scroll.Offset = scroll.Offset;
        Fill();
        HideSpare();
    }

    /// <summary>The way from the upper end of the list to that of a row.</summary>
    public float TopOf(int row) => tops[row];

    /// <summary>Scrolls just so far that a row is seen whole, and gives its node.</summary>
    public Node Reveal(int row)
    {
        float top = Math.Min(Math.Max(scroll.Offset.Y, tops[row + 1] - Node.Height), tops[row]);
        scroll.Velocity = default;
        scroll.Offset = new(0, top);
        Fill();
        return built[row].Node;
    }

    protected override void OnCreate()
    {
        scroll = Node.Get<ScrollRect>() ?? throw new InvalidOperationException($"{Node.Path} has no ScrollRect");
        content = Node[scroll.Content];
        scroll.Scrolled += Fill;
    }

    /// <summary>The view may have grown with the window.</summary>
    protected override void OnLateUpdate(float seconds) => Fill();

    void Fill()
    {
        if (rows is null) return;
        float top = scroll.Offset.Y;
        var wanted = (First: RowAt(top - Beyond), End: Math.Min(RowAt(top + Node.Height + Beyond) + 1, tops.Length - 1));
        if (wanted == range) return;
        Release(keep: wanted);
        for (int row = range.First; row < range.End; row++)
        {
            if (!built.ContainsKey(row)) Build(row);
            // Tab follows the order of the nodes
            built[row].Node.ToFront();
        }
        HideSpare();
    }

    int RowAt(float y)
    {
        int found = Array.BinarySearch(tops, y);
        return Math.Max(0, found >= 0 ? found : ~found - 1);
    }

    void Build(int row)
    {
        string template = rows!.TemplateOf(row);
        var node = TakeSpare(template) ?? content[template].Clone();
        built[row] = (node, template);
        node.AnchorMin = node.AnchorMin with { Y = 1 };
        node.AnchorMax = node.AnchorMax with { Y = 1 };
        node.Pos = new Vector2(node.Pos.X, -tops[row] - (1 - node.Pivot.Y) * node.Height);
        node.Active = true;
        rows.Bind(row, node);
    }

    Node? TakeSpare(string template)
    {
        for (int i = spare.Count - 1; i >= 0; i--)
        {
            var (node, kind) = spare[i];
            if (kind != template) continue;
            spare.RemoveAt(i);
            return node;
        }
        return null;
    }

    void Release((int First, int End) keep)
    {
        for (int row = range.First; row < range.End; row++)
        {
            if (row >= keep.First && row < keep.End || !built.Remove(row, out var item)) continue;
            // Or Enter would press what the node shows next
            for (var above = Scene.Focus.Current?.Node; above is not null; above = above.Parent)
                if (above == item.Node) Scene.Focus.Set(null);
            rows!.Unbind(item.Node);
            spare.Add(item);
        }
        range = keep;
    }

    void HideSpare()
    {
        foreach (var (node, _) in spare) node.Active = false;
    }
}
