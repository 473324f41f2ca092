using Engine;
using Wheelhouse.Battle;
using Wheelhouse.Frame;

namespace Wheelhouse.Workbench;

/// <summary>The computers of one act. They share a clock and a local network, and none of them reaches the internet.</summary>
sealed class Classroom : IDisposable
{
    /// <summary>Seconds; an act that takes longer hangs.</summary>
    const int LongestAct = 900;

    static readonly (int Width, int Height)[] windowSizes = [(1280, 720), (1600, 900), (1280, 800), (1920, 1080)];

    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("wheelhouse-");
    readonly List<Pupil> pupils = [];
    readonly List<string> faults = [];

    public Classroom(int seed)
    {
        Random = new(seed);
        Network = new(Clock, seed) { Delay = (0.002, 0.03), Loss = 0.02 };
        string[] languages = Enum.GetNames<ZylLanguageType>();
        (Language, WindowSize) = (languages[seed % languages.Length], Pick(windowSizes));
    }

    public SteppedClock Clock { get; } = new();
    public MemoryNetwork Network { get; }
    public Random Random { get; }
    public string Language { get; }
    public (int Width, int Height) WindowSize { get; }

    /// <summary>Seconds since the act began.</summary>
    public double Time { get; private set; }

    public IEnumerable<string> Faults => faults.Distinct();

    /// <summary>The time, and what is on the screens.</summary>
    public string Situation =>
        $"After {Time:0.0} s in language {Language}: {string.Join(" | ", pupils.Select(static pupil => pupil.Screen))}";

    public T Pick<T>(params T[] choices) => choices[Random.Next(choices.Length)];

    /// <summary>One more pupil at a computer with an empty data folder, on which the program has not been started yet.</summary>
    public Pupil Add()
    {
        pupils.Add(new(this, folder.CreateSubdirectory($"{pupils.Count}").FullName));
        return pupils[^1];
    }

    /// <summary>One frame on all computers. No time passes while any of them waits for another thread.</summary>
    public void Step()
    {
        if (Time > LongestAct) throw new TimeoutException("the act doesn't end");
        foreach (var pupil in pupils) pupil.WaitForWork();
        Clock.Advance(Headless.FrameTime);
        Time += Headless.FrameTime.TotalSeconds;
        foreach (var pupil in pupils) pupil.Step();
    }

    /// <summary>Notes a fault, from any thread. The act goes on.</summary>
    public void Fail(string fault)
    {
        lock (faults) faults.Add(fault);
    }

    public void Dispose()
    {
        foreach (var pupil in pupils) pupil.Stop();
        folder.Delete(recursive: true);
    }
}
