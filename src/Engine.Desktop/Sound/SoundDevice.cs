using static Engine.Desktop.Sdl;

namespace Engine.Desktop;

/// <summary>The machine's loudspeakers and microphone. What is missing is reported once.</summary>
public sealed unsafe class SoundDevice : ISoundDevice
{
    /// <summary>Frames from one look after lost devices to the next.</summary>
    const int Pause = 120;

    readonly Action<string> report;
    readonly HashSet<string> missing = [];
    readonly List<SoundStream> streams = [];

    /// <summary>The driver that had a loudspeaker.</summary>
    string? driver;
    int frames;

    public SoundDevice(Action<string> report)
    {
        this.report = report;
        SDL_InitSubSystem(SDL_INIT_AUDIO);
    }

    static string CurrentDriver => Text(SDL_GetCurrentAudioDriver());

    public IDisposable? Play(int rate, int channels, SoundBlock fill)
    {
        if (Open("loudspeaker", rate, channels, fill) is { } stream)
        {
            driver = CurrentDriver;
            return stream;
        }
        PlayToNobody();
        return Open("loudspeaker", rate, channels, fill);
    }

    public IDisposable? Record(int rate, int channels, SoundBlock take) => Open("microphone", rate, channels, take);

    /// <summary>
    /// A sound service that restarts takes its devices along, and only a new start of its driver finds it again.
    /// Any other driver could take the hardware away from the service.
    /// </summary>
    public void Step()
    {
        if (driver is null || ++frames % Pause != 0) return;
        if (CurrentDriver == driver && !streams.Exists(static stream => stream.IsLost)) return;
        SDL_AudioInit(driver);
        streams.ForEach(static stream => stream.Open());
        if (!streams.Exists(static stream => stream.IsLost)) return;
        PlayToNobody();
        streams.ForEach(static stream => stream.Open());
    }

    /// <summary>Nobody hears this driver, but it asks for blocks like any other, so what counts by them goes on.</summary>
    static void PlayToNobody() => SDL_AudioInit("dummy");

    SoundStream? Open(string kind, int rate, int channels, SoundBlock block)
    {
        var stream = new SoundStream(kind == "microphone", rate, channels, block, closed => streams.Remove(closed));
        if (stream.Open())
        {
            streams.Add(stream);
            return stream;
        }
        if (missing.Add(kind)) report($"There is no {kind}: {Text(SDL_GetError())}");
        return null;
    }
}
