namespace Engine;

/// <summary>The frame tasks of a scene, resumed in the order in which they were started.</summary>
public sealed class FrameTasks(Scene scene)
{
    readonly List<FrameTask> tasks = [];

    /// <summary>Starts a task, its first step inside this call. Without an owner it runs until it ends or is stopped.</summary>
    public FrameTask Run(Node? owner, IEnumerator<Wait> steps)
    {
        var task = new FrameTask(owner, steps);
        if (task.Done) return task;
        tasks.Add(task);
        try { task.Begin(scene.Frame); }
        catch (Exception error) { scene.Report(error); }
        return task;
    }

    public FrameTask Run(IEnumerator<Wait> steps) => Run(null, steps);

    internal void Step(float seconds, bool endOfFrame)
    {
        // Tasks started by these steps have had their first step already and go on in the next frame.
        int count = tasks.Count;
        for (int i = 0; i < count; i++)
        {
            try { tasks[i].Continue(seconds, scene.Frame, endOfFrame); }
            catch (Exception error) { scene.Report(error); }
        }
        if (endOfFrame) Sweep();
    }

    internal void StopAll()
    {
        foreach (var task in tasks.ToArray()) task.Stop();
        tasks.Clear();
    }

    void Sweep()
    {
        int kept = 0;
        for (int i = 0; i < tasks.Count; i++)
        {
            if (tasks[i].Done) tasks[i].Stop();
            else tasks[kept++] = tasks[i];
        }
        tasks.RemoveRange(kept, tasks.Count - kept);
    }
}
