using Engine.Desktop;

namespace Engine.Tests.Desktop;

/// <summary>Shows a scene in a window and plays a script, which waits for one thing after the other.</summary>
sealed class ScriptedStage(DesktopWindow window, Scene scene, IEnumerator<(string What, Func<bool> Happened)> script) : IStage
{
    /// <summary>Pictures after which something that has not happened never will.</summary>
    const int Patience = 600;

    int waited;
    bool started;

    /// <summary>Draws over the scene.</summary>
    public Action<IGraphics>? Paint { get; set; }

    public bool Closed { get; private set; }

    /// <summary>Steps since the last one that could be seen.</summary>
    public int Unseen { get; private set; }

    public InputState Input => scene.Input;
    public void Resize(int width, int height) => scene.Resize(width, height);
    public void Draw(IGraphics graphics) => scene.Draw(graphics);

    public bool Step(IGraphics? graphics)
    {
        bool drawn = scene.Step(graphics);
        Unseen = graphics is null ? Unseen + 1 : 0;
        if (graphics is not null) Paint?.Invoke(graphics);
        Play();
        return drawn || Paint is not null;
    }

    public void Close()
    {
        scene.Close();
        Closed = true;
    }

    void Play()
    {
        if (started && !script.Current.Happened())
        {
            Assert.True(++waited < Patience, $"It never happened: {script.Current.What}");
        }
        else if (script.MoveNext())
        {
            started = true;
            waited = 0;
        }
        else
        {
            window.Close();
        }
    }
}
