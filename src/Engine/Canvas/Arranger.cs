namespace Engine;

/// <summary>A component that affects the layout: whatever is set on it has its node laid out again.</summary>
public abstract class Arranger : Component
{
    protected override void OnEnable() => Layout.Changed(Node);

    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        if (Node is not null) Layout.Changed(Node);
    }
}
