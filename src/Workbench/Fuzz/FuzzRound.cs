using System.Text;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Workbench;

/// <summary>
/// Feeds one reader changed copies in a new installation, then starts that anew with some of the accepted ones in place and uses it.
/// The seed decides the copies, so it repeats a failure.
/// </summary>
public sealed class FuzzRound(Reader reader, int seed)
{
    /// <summary>One in so many draws of a rare sample counts.</summary>
    const int Rarity = 40;

    /// <summary>Samples that are planted together; more would hide each other.</summary>
    const int MostPlanted = 8;

    /// <summary>Inputs that a failure shows, since what is accepted may fail some frames later, and the bytes of each.</summary>
    const int Remembered = 4, ShownBytes = 1500;

    public static readonly TimeSpan Longest = TimeSpan.FromSeconds(1);

    readonly Random random = new(seed);
    readonly Dictionary<Sample, byte[]> lastAccepted = [];
    readonly Dictionary<string, string> failures = [];

    /// <summary>The newest first.</summary>
    volatile (Sample Sample, byte[] Bytes)[] inputs = [];

    public Reader Reader => reader;
    public int Accepted { get; private set; }
    public int Refused { get; private set; }

    /// <summary>The input that took longest, with its report.</summary>
    public (TimeSpan Time, string Report) Slowest { get; private set; }

    /// <summary>The report of each exception's first time, by the place that threw it.</summary>
    public IReadOnlyDictionary<string, string> Failures => failures;

    public FuzzRound Run(int copies)
    {
        Guarded(() =>
        {
            using var installation = new Installation(seed, Fail);
            Feed([.. reader.Prepare(installation)], copies);
            installation.Use.Seconds(2);
            if (reader.Pages is [_, ..] pages) Visit(installation, Catalog.Pages[pages[seed % pages.Length]]);
        });
        return this;
    }

    /// <summary>Names reader, seed and the last inputs. Any thread may ask.</summary>
    public string Report(string what) =>
        $"{reader.Name}, seed {seed}: {what}" + string.Concat(inputs.Select(static input => $"\n  {input.Sample.Name}: {Show(input.Bytes)}"));

    void Feed(Sample[] samples, int copies)
    {
        var mutator = new Mutator(random);
        for (int copy = 0; copy < copies; copy++)
        {
            var sample = Draw(samples);
            byte[] bytes = mutator.Change(sample, Draw(samples).Plain);
            inputs = [(sample, bytes), .. inputs.Take(Remembered - 1)];
            bool accepted = false;
            var time = Measure.Time(() => Guarded(() => accepted = sample.Feed(bytes)));
            if (time > Slowest.Time) Slowest = (time, Report($"took {time.TotalMilliseconds:0} ms"));
            if (accepted) (Accepted, lastAccepted[sample]) = (Accepted + 1, bytes);
            else Refused++;
        }
    }

    Sample Draw(Sample[] samples)
    {
        while (true)
            if (samples[random.Next(samples.Length)] is var sample && (!sample.IsRare || random.Next(Rarity) == 0)) return sample;
    }

    void Visit(Installation installation, Page page)
    {
        var planted = lastAccepted.Where(static entry => entry.Key.Plant is not null).Select(static entry => (entry.Key, entry.Value)).ToArray();
        random.Shuffle(planted);
        inputs = planted[..Math.Min(planted.Length, random.Next(1, MostPlanted + 1))];
        installation.Stop();
        foreach (var (sample, bytes) in inputs) sample.Plant!(bytes);
        try
        {
            installation.Start();
            page.Reach(installation.Use);
            installation.Use.Seconds(1);
        }
        catch (ConfigurationException) { }   // the program refuses to start, and says why
        catch (HeadlessException) { }   // it shows something else, such as the sign-in or a prompt
    }

    void Guarded(Action work)
    {
        try { work(); }
        catch (Exception error) { Fail(error.ToString()); }
    }

    void Fail(string exception)
    {
        string[] lines = exception.Split('\n');
        string place = lines[0].Split(':')[0] + Array.Find(lines, static line => line.Contains(" at Wheelhouse.") || line.Contains(" at Engine."));
        lock (failures) failures.TryAdd(place, Report(exception));
    }

    /// <summary>Printable ASCII as it is, other bytes as \xNN.</summary>
    static string Show(byte[] bytes)
    {
        var text = new StringBuilder();
        foreach (byte part in bytes.Take(ShownBytes)) text.Append(part is >= 32 and < 127 ? $"{(char)part}" : $"\\x{part:X2}");
        return bytes.Length > ShownBytes ? $"{text}… ({bytes.Length} bytes)" : $"{text}";
    }
}
