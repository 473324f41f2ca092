namespace Engine;

/// <summary>What a window shows: it is told of input and size, and stepped 60 times a second.</summary>
public interface IStage
{
    InputState Input { get; }
    void Resize(int width, int height);

    /// <summary>
    /// One frame of 1/60 s; it draws its picture where graphics are given. A window that falls behind draws only the last of several.
    /// False when it drew nothing, because the picture before still holds.
    /// </summary>
    bool Step(IGraphics? graphics = null);

    /// <summary>Draws the picture again, without time passing.</summary>
    void Draw(IGraphics graphics);

    /// <summary>
    /// Whether something still has to be stored before <see cref="Close"/>, for which some more steps are needed. Asking has it begin.
    /// </summary>
    bool IsSaving => false;

    /// <summary>The window closes: everything that saves when it ends does so now.</summary>
    void Close();
}
