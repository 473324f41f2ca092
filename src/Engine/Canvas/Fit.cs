namespace Engine;

/// <summary>Makes the node as large as its content wants to be: a text, a picture or a stack on the same node.</summary>
public sealed class Fit : Component
{
    public bool Width { get; set; }
    public bool Height { get; set; } = true;

    /// <summary>Bounds of the result; 0 is none.</summary>
    public float MinWidth { get; set; }
    public float MaxWidth { get; set; }
    public float MinHeight { get; set; }
    public float MaxHeight { get; set; }

    protected override void OnEnable() => Layout.Changed(Node);
}
