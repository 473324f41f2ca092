using Engine;
using Engine.Desktop;
using Newtonsoft.Json;

namespace Wheelhouse.Workbench;

/// <summary>The program, started for a tool. Unless a data folder was named it gets an empty one, which is deleted with it.</summary>
public sealed class Session : IDisposable
{
    readonly DirectoryInfo? temporary;

    /// <param name="configuration">Entries for the configuration.json of an empty data folder.</param>
    /// <param name="window">With a window the program runs on the real clock, without one on a stepped clock.</param>
    /// <param name="browser">Without one web pages stay empty, which is all that tests need.</param>
    /// <param name="seed">Of the engine's random numbers.</param>
    public Session(Options options, object? configuration = null, IWindow? window = null, IBrowser? browser = null, int seed = 1)
    {
        if (!options.HasData)
        {
            temporary = Directory.CreateTempSubdirectory("wheelhouse-");
            options = options with { Data = temporary.FullName, HasData = true };
            if (configuration is not null)
                Files.Replace(Path.Combine(options.Data, "configuration.json"), JsonConvert.SerializeObject(configuration));
        }
        Clock = window is null ? new() : null;
        var wiring = temporary is null ? new Wiring(options.Data) : ToolWiring.In(options.Data);
        Application = (wiring with { Language = options.Language }).Start(new()
        {
            Fonts = Program.Fonts,
            Window = window,
            Browser = browser ?? new RecordingBrowser(),
            Clock = Clock ?? TimeProvider.System,
            Random = new(seed),
        });
        Application.Scene.Resize(options.Width, options.Height);
        // A window draws on a card of its own
        Use = new(Application.Scene, Clock, window is null ? null : () => Application.Scene.Step());
    }

    public Application Application { get; }
    public SteppedClock? Clock { get; }
    public Headless Use { get; }

    public void Dispose()
    {
        Application.Scene.Close();
        if (temporary is not null) Application.Scene.WaitForWork();   // it may be writing into the folder
        temporary?.Delete(recursive: true);
    }

    /// <summary>Runs a job on a program that draws nothing.</summary>
    public static T WithoutWindow<T>(ToolOptions options, Func<Headless, T> job)
    {
        using var session = new Session(options.Program, browser: new Chromium());
        return job(session.Use);
    }

    /// <summary>Runs a job that needs the GPU; the default of its result if it fails. The window shows only with --window.</summary>
    public static T? InWindow<T>(ToolOptions options, Func<RemoteStage, T> job)
    {
        T? result = default;
        int code = DesktopWindow.Run(new("Wheelhouse", options.Program.Width, options.Program.Height, Offscreen: !options.Window), window =>
        {
            var stage = new RemoteStage(options.Program, options.Window);
            // The window needs the main thread. If it fails there, this thread must not keep the process alive.
            new Thread(() =>
            {
                try { result = job(stage); }
                catch (Exception error) { Console.Error.WriteLine(error); }
                finally { stage.End(); }
                window.Close();
            })
            { IsBackground = true }.Start();
            return stage;
        });
        return code == 0 ? result : default;
    }
}
