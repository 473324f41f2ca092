namespace Engine;

/// <summary>A scene template that is being loaded.</summary>
public sealed class SceneLoad
{
    /// <summary>How far the scene is loaded, from 0 to 1.</summary>
    public float Progress { get; internal set; }

    /// <summary>Whether everything in it has been created.</summary>
    public bool Done => Progress >= 1;

    /// <summary>What was loaded; null until then.</summary>
    public Node? Root { get; internal set; }

    internal bool Cancelled { get; private set; }

    /// <summary>Gives up, if nothing has been created yet.</summary>
    public void Cancel() => Cancelled = true;
}
