namespace Engine;

/// <summary>Work spread over frames, written as an iterator. It ends when its owner is hidden or destroyed.</summary>
public sealed class FrameTask
{
    readonly IEnumerator<Wait> steps;
    readonly Node? owner;
    readonly int hidings;
    float waited;
    long stepped;
    bool stopped, stepping;

    internal FrameTask(Node? owner, IEnumerator<Wait> steps) => (this.owner, this.steps, hidings) = (owner, steps, owner?.Hidings ?? 0);

    public bool Done => stopped || owner is not null && (owner.Hidings != hidings || !owner.Shown);

    /// <summary>Ends the task; a step that is running finishes first.</summary>
    public void Stop()
    {
        stopped = true;
        if (!stepping) steps.Dispose();
    }

    internal void Begin(long frame) => Step(frame);

    internal void Continue(float seconds, long frame, bool endOfFrame)
    {
        if (Done || steps.Current.AtEndOfFrame != endOfFrame || !endOfFrame && frame == stepped) return;
        waited += seconds;
        if (steps.Current.IsOver(waited)) Step(frame);
    }

    void Step(long frame)
    {
        waited = 0;
        stepped = frame;
        stepping = true;
        try
        {
            if (!steps.MoveNext()) stopped = true;
        }
        catch
        {
            stopped = true;
            throw;
        }
        finally
        {
            stepping = false;
            if (Done) Stop();
        }
    }
}
