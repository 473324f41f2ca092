namespace Engine;

/// <summary>Makes the node as large as its content wants to be: a text, a picture or a stack on the same node.</summary>
public sealed class Fit : Arranger
{
    public bool Width { get; set => Set(ref field, value); }
    public bool Height { get; set => Set(ref field, value); } = true;

    /// <summary>Bounds of the result; 0 is none.</summary>
    public float MinWidth { get; set => Set(ref field, value); }
    public float MaxWidth { get; set => Set(ref field, value); }
    public float MinHeight { get; set => Set(ref field, value); }
    public float MaxHeight { get; set => Set(ref field, value); }

    /// <summary>Breaks a text that is wider than it may be into lines about as long.</summary>
    public bool Even { get; set => Set(ref field, value); }
}
