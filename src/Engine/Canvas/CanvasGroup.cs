namespace Engine;

/// <summary>
/// Sets the opacity and the answer to pointers of a node with everything below it. Even invisible, it still takes pointers.
/// </summary>
public sealed class CanvasGroup : Component
{
    public float Alpha { get; set => Set(ref field, value); } = 1;

    /// <summary>How light the group is: 1 as it is, less for darker, more for lighter.</summary>
    public float Light { get; set => Set(ref field, value); } = 1;

    /// <summary>Off: widgets below look and act disabled.</summary>
    public bool Interactable
    {
        get;
        set
        {
            field = value;
            if (Node is null) return;
            // A widget under the pointer may add a component to light up
            foreach (var widget in Node.GetAll<Widget>().ToList()) widget.ShowUsable();
        }
    } = true;

    /// <summary>Off: pointers go through to what lies beneath.</summary>
    public bool BlocksPointers { get; set; } = true;

    void Set(ref float field, float value)
    {
        if (field == value) return;
        field = value;
        Node?.Redraw();
    }
}
