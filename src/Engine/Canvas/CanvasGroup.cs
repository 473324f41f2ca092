namespace Engine;

/// <summary>Sets the opacity and the answer to pointers of a node with everything below it. Even invisible, it still takes pointers.</summary>
public sealed class CanvasGroup : Component
{
    float alpha = 1, light = 1;

    public float Alpha { get => alpha; set { if (alpha != value) { alpha = value; Node?.Redraw(); } } }

    /// <summary>1 as it is, less for darker, more for lighter.</summary>
    public float Light { get => light; set { if (light != value) { light = value; Node?.Redraw(); } } }

    /// <summary>Off: widgets below look and act disabled.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>Off: pointers go through to what lies beneath.</summary>
    public bool BlocksPointers { get; set; } = true;
}
