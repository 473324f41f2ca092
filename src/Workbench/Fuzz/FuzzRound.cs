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

    /// <summary>Inputs that a failure shows, since what is accepted may fail some frames later.</summary>
    const int Remembered = 4;

    public static readonly TimeSpan Longest = TimeSpan.FromSeconds(1);

    readonly Random random = new(seed);
    readonly Dictionary<Sample, Copy> lastAccepted = [];
    readonly Dictionary<string, string> failures = [];

    /// <summary>The newest first.</summary>
    volatile Copy[] inputs = [];

    /// <summary>What the time of an input is measured with.</summary>
    Func<Action, TimeSpan> Meter { get; init; } = Measure.Time;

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
            Feed([.. reader.Prepare(installation)], copies / reader.Thinning);
            installation.Use.Seconds(2);
            if (reader.Pages is [_, ..] pages) Visit(installation, Catalog.Pages[pages[seed % pages.Length]]);
        });
        lastAccepted.Clear();   // their samples hold on to the whole application
        inputs = [];
        return this;
    }

    /// <summary>A new round that will feed the same.</summary>
    public FuzzRound Again(Func<Action, TimeSpan> meter) => new(reader, seed) { Meter = meter };

    /// <summary>Names reader, seed and the last inputs. Any thread may ask.</summary>
    public string Report(string what) =>
        string.Join("\n  ", [$"{reader.Name}, seed {seed}: {what}", .. inputs.Select(static copy => $"{copy}")]);

    void Feed(Sample[] samples, int copies)
    {
        var mutator = new Mutator(random);
        while (Accepted + Refused < copies)
        {
            var copy = mutator.Change(Draw(samples), Draw(samples).Plain);
            inputs = [copy, .. inputs.Take(Remembered - 1)];
            bool accepted = false;
            var time = Time();
            if (time > Longest) time = Time();   // a busy machine can stall any input once
            if (time > Slowest.Time) Slowest = (time, Report($"took {time.TotalMilliseconds:0} ms"));
            if (accepted)
            {
                Accepted++;
                lastAccepted[copy.Sample] = copy;
            }
            else
            {
                Refused++;
            }

            TimeSpan Time() => Meter(() => Guarded(() => accepted = copy.Sample.Feed(copy.Bytes)));
        }
    }

    Sample Draw(Sample[] samples)
    {
        while (true)
            if (samples[random.Next(samples.Length)] is var sample && (!sample.IsRare || random.Next(Rarity) == 0)) return sample;
    }

    void Visit(Installation installation, Page page)
    {
        Copy[] planted = [.. lastAccepted.Values.Where(static copy => copy.Sample.Plant is not null)];
        random.Shuffle(planted);
        inputs = planted[..Math.Min(planted.Length, random.Next(1, MostPlanted + 1))];
        installation.Stop();
        foreach (var copy in inputs) copy.Sample.Plant!(copy.Bytes);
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
        string place = lines[0].Split(':')[0]
            + Array.Find(lines, static line => line.Contains(" at Wheelhouse.") || line.Contains(" at Engine."));
        lock (failures) failures.TryAdd(place, Report(exception));
    }
}
