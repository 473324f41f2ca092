using Engine;
using Wheelhouse.Lab.Store;

namespace Wheelhouse.Lab.Views;

/// <summary>The rows of the stored programs of one kind. Rows that are left over are hidden, and used again.</summary>
public sealed class ProgramRows : Component
{
    const float HighlightSeconds = 1, FadeSeconds = 0.8f;

    [At(".")] readonly ScrollRect scroll = null!;
    [At("Viewport/Content/ButtonSample")] readonly Node sample = null!;

    readonly List<Node> rows = [];
    List<ZylScratchProject> programs = [];

    public DspCodeType Kind { get; set; }

    public event Action<ZylScratchProject>? Opened;

    /// <summary>The user wants to edit a program. The button that was pressed comes with it.</summary>
    public event Action<ZylScratchProject, Node>? Edited;

    /// <param name="only">The one program that has changed; null when any may have.</param>
    public void Refresh(ZylScratchProject? only = null)
    {
        var now = Kind == DspCodeType.Python ? ZylLabManager.Instance.PythonProjects : ZylLabManager.Instance.BlockProjects;
        if (!now.SequenceEqual(programs))
        {
            programs = now;
            only = null;
        }
        if (sample is null) return;   // never shown yet
        while (rows.Count < programs.Count) AddRow(rows.Count);
        for (int i = 0; i < rows.Count; i++)
        {
            rows[i].Active = i < programs.Count;
            if (rows[i].Active && (only is null || only == programs[i])) Fill(rows[i], programs[i]);
        }
    }

    public void ScrollToTop() => scroll?.Offset = default;

    public void HighlightFirst()
    {
        if (rows is not [var row, ..]) return;
        var background = row.Get<Image>("Background");
        var own = sample.Get<Image>("Background").Color;
        Scene.Tweens.Stop(background);
        Scene.Tweens.Tint(background, TwiceAsBright(own), HighlightSeconds);
        Scene.Tweens.Tint(background, own, FadeSeconds).After(HighlightSeconds);
    }

    /// <summary>A colour of the same hue at twice its brightness, or at the full one.</summary>
    static Color TwiceAsBright(Color color)
    {
        int brightest = Math.Max(color.R, Math.Max(color.G, color.B));
        return Color.From(color.Rgb * Math.Min(2, 255f / Math.Max(1, brightest)), color.A / 255f);
    }

    protected override void OnCreate() => Refresh();

    void AddRow(int index)
    {
        var row = sample.Clone();
        var edit = row.Get<Button>("Background/EditBtn");
        row.Name = $"Row{index}";
        row.Get<Button>()!.Click += () => Opened?.Invoke(programs[index]);
        edit.Click += () => Edited?.Invoke(programs[index], edit.Node);
        rows.Add(row);
    }

    static void Fill(Node row, ZylScratchProject program)
    {
        row.Get<Text>("Background/Title").Value = program.Title;
        row.Get<Text>("Background/Time").Value = program.CreatDate;
        row["Background/Type"].Active = ZylLabManager.Instance.IsSkill(program);
    }
}
