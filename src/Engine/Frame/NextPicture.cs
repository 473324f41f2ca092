namespace Engine;

/// <summary>
/// Says when the window shows a new picture. Where that would lack something, such as a camera's first picture, the last one holds.
/// </summary>
sealed class NextPicture(Scene scene)
{
    /// <summary>Frames for which anything waits for a picture. A minimised window, which shows none, must stop nothing.</summary>
    public const int MostFrames = 12;

    bool mayWait, lacksSomething;
    long begun;

    /// <summary>Whether something has changed that no picture shows yet.</summary>
    public bool IsDue { get; set; }

    /// <summary>Whether it took long to make something for it. What can wait is then left to the frame after it.</summary>
    public bool TakesLong { get; set; }

    /// <summary>Whether the last picture holds. Nothing that is seen moves meanwhile, or it would jump.</summary>
    public bool IsAwaited => lacksSomething && scene.Frame - begun <= MostFrames;

    /// <param name="mayWait">Whether a later frame can bring what this one lacks.</param>
    public void Begin(bool mayWait)
    {
        this.mayWait = mayWait;
        IsDue = lacksSomething = TakesLong = false;
        begun = scene.Frame;
    }

    /// <summary>Leaves something to a later frame. If it would be seen, the last picture holds until then.</summary>
    /// <returns>False when the window can't wait.</returns>
    public bool Postpone(bool isSeen)
    {
        if (!mayWait) return false;
        IsDue = true;
        lacksSomething |= isSeen;
        return true;
    }
}
