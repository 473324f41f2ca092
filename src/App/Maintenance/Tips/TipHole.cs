using System.Numerics;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Maintenance;

/// <summary>A ring of a tip through which the page beneath shows and can be pressed. Its texts are its children.</summary>
public sealed class TipHole : Component
{
    const float Margin = 14;

    Node? target;
    Button[] buttons = [];

    /// <summary>A button that the ring lies around was pressed, whatever with.</summary>
    public event Action? Used;

    /// <summary>The path of the node to lie around, from anywhere below the views. Without one the ring stays where it is.</summary>
    public string Around { get; set; } = "";

    /// <summary>Whether the ring keeps its own size and doesn't take that of the node that it lies around.</summary>
    public bool KeepsSize { get; set; }

    /// <summary>Hides the ring until the page beneath shows what it lies around. To be called in every frame.</summary>
    public void FindTarget()
    {
        if (Around == "" || target is { Shown: true }) return;
        Watch(Search(UIViewRoot.Instance!.Node));
        Node.Active = target is not null;
    }

    protected override void OnLateUpdate(float seconds)
    {
        if (target is not { Destroyed: false }) return;
        if (!KeepsSize) Node.Size = target.Size + new Vector2(2 * Margin);
        Node.WorldPosition = Vector3.Transform(new Vector3(target.Corner + target.Size / 2, 0), target.World);
    }

    protected override void OnDestroy() => Watch(null);

    void Watch(Node? found)
    {
        if (found == target) return;
        foreach (var button in buttons) button.Click -= Use;
        target = found;
        buttons = [.. found?.GetAll<Button>() ?? []];
        foreach (var button in buttons) button.Click += Use;
    }

    void Use() => Used?.Invoke();

    Node? Search(Node below)
    {
        if (below.Find(Around) is { Shown: true } found) return found;
        for (int i = 0; i < below.Children.Count; i++)
            if (below.Children[i].Active && Search(below.Children[i]) is { } deeper) return deeper;
        return null;
    }
}
