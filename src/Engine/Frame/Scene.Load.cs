namespace Engine;

/// <summary>Changing what stands in the tree as a whole.</summary>
public sealed partial class Scene
{
    /// <summary>The template that was loaded last in place of another.</summary>
    public string Loaded { get; private set; } = "";

    /// <summary>
    /// Loads a template below the root, in the next frames, in place of everything that was not told to survive, or in addition.
    /// What follows runs once all of it has been created.
    /// </summary>
    public SceneLoad Load(string template, bool add = false, Action? done = null)
    {
        var load = new SceneLoad();
        Tasks.Run(Load(load, template, add, done));
        return load;
    }

    IEnumerator<Wait> Load(SceneLoad load, string template, bool add, Action? done)
    {
        yield return Wait.Frame;
        // One picture with the loading page on it, before the frame that takes longer.
        load.Progress = 0.5f;
        NextPicture.IsDue = true;
        yield return Wait.Frame;
        for (int i = 0; i < NextPicture.MostFrames && NextPicture.IsDue && Graphics is not null; i++) yield return Wait.Frame;
        if (load.Cancelled) yield break;
        if (!add)
        {
            foreach (var node in Root.Children.ToArray())
                if (!node.Survives) node.DestroyNow();
            Loaded = template;
            Platform.Window?.ReleaseMemory();
        }
        load.Root = Open(template);
        load.Progress = 1;
        done?.Invoke();
    }
}
