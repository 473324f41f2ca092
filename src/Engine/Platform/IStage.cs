namespace Engine;

/// <summary>What a window shows: it is told of input and size, stepped 60 times a second and drawn once a picture.</summary>
public interface IStage
{
    InputState Input { get; }
    void Resize(int width, int height);

    /// <summary>One frame of 1/60 s.</summary>
    void Step();

    void Draw(IGraphics graphics);

    /// <summary>The window closes: everything that saves when it ends does so now.</summary>
    void Close();
}
