using static Engine.Desktop.Sdl;

namespace Engine.Desktop;

/// <summary>The machine's loudspeakers and microphone. What is missing is reported once.</summary>
public sealed class SoundDevice : ISoundDevice
{
    readonly Action<string> report;
    readonly HashSet<string> missing = [];

    public SoundDevice(Action<string> report)
    {
        this.report = report;
        SDL_InitSubSystem(SDL_INIT_AUDIO);
    }

    public IDisposable? Play(int rate, int channels, SoundBlock fill)
    {
        if (Open("loudspeaker", rate, channels, fill) is { } stream) return stream;
        // Nobody hears this driver, but it asks for blocks like any other, so what counts by them goes on.
        SDL_AudioInit("dummy");
        return Open("loudspeaker", rate, channels, fill);
    }

    public IDisposable? Record(int rate, int channels, SoundBlock take) => Open("microphone", rate, channels, take);

    unsafe SoundStream? Open(string kind, int rate, int channels, SoundBlock block)
    {
        var stream = new SoundStream(block, channels);
        if (stream.Open(kind == "microphone", rate)) return stream;
        if (missing.Add(kind)) report($"There is no {kind}: {Text(SDL_GetError())}");
        return null;
    }
}
