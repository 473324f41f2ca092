using Engine;

namespace Wheelhouse.Settings;

/// <summary>A row that grows to show a group of further controls below its first line.</summary>
public sealed class FoldingRow : Component
{
    const float Seconds = 0.2f;

    /// <summary>The height of the first line, which is all of a closed row.</summary>
    const float FirstLine = 138;

    /// <summary>How far the group comes down while it fades in.</summary>
    const float Slide = 50;

    float part;
    float? restingY;

    /// <summary>The name of the child that is shown while the row is open.</summary>
    public string Group { get; set; } = "MoveNode";

    public float OpenHeight { get; set; }

    public void SetOpen(bool open, bool animated = true)
    {
        Scene.Tweens.Stop(this);
        var (from, to) = (part, open ? 1f : 0);
        if (animated && from != to) Scene.Tweens.Run(this, Seconds, t => Show(float.Lerp(from, to, t))).With(Eases.SineOut);
        else Show(to);
    }

    protected override void OnCreate() => Show(part);

    void Show(float opened)
    {
        part = opened;
        var (group, line) = (Node[Group], Node.Get<Stack>()!);
        Node.Height = float.Lerp(FirstLine, OpenHeight, part);
        line.Padding = line.Padding with { W = part * (OpenHeight - FirstLine) };
        group.Active = part > 0;
        group.Get<CanvasGroup>()!.Alpha = part;
        group.Pos = group.Pos with { Y = (restingY ??= group.Pos.Y) + (1 - part) * Slide };
    }
}
