/*
 * Sorts the requested names into pages, which go to FrameBench in one batch, and bench cases,
 * which are looked up in the Catalog and measured one after another. Frames come first, and if
 * they can't be measured no bench case runs. Tables are printed as results arrive, while JSON is
 * held back until the end so that it forms one object. Limits belong to figures alone, so a slow
 * page doesn't make Run return false.
 */
using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Wheelhouse.Workbench;

/// <summary>Runs the measurements that were asked for, and prints them as tables or as one JSON object.</summary>
static class Bench
{
    /// <summary>
    /// Keys of Catalog.BenchCases. They pass the same check as typed names, so one that is missing
    /// there makes the short bench throw.
    /// </summary>
    static readonly string[] shortCases = ["start", "cockpit", "headless"];

    /// <param name="names">Pages and bench cases, or "all"; none for the short bench.</param>
    /// <returns>False if something can't be measured or is above its limit.</returns>
    public static bool Run(ToolOptions options, string[] names)
    {
        // Video is added by hand, because FrameBench builds that page itself instead of taking it
        // from the Catalog.
        string[] pages = [FrameBench.Video, .. Catalog.Pages.Keys];
        if (options.Help) return PrintHelp(pages);
        // "all" has its meaning only as the sole argument; beside other names it is checked like
        // an ordinary one.
        names = names switch
        {
            [] => [FrameBench.Video, .. Catalog.Pages.Values.Where(page => page.InShortBench).Select(page => page.Name), .. shortCases],
            ["all"] => [.. pages, .. Catalog.BenchCases.Keys],
            _ => names,
        };
        // Checked before anything is measured, so that a mistyped last name doesn't cost the time
        // of those before it.
        if (names.Except(pages).Except(Catalog.BenchCases.Keys).FirstOrDefault() is { } unknown)
            throw new FormatException($"There is no page or bench case \"{unknown}\"; --help lists them");

        // Intersect, like Except below, also drops duplicates: a page named twice is measured
        // once. Without pages the list is empty, not null, and the run goes on.
        if (FrameBench.MeasureAll([.. names.Intersect(pages)]) is not { } frames) return false;
        if (!options.Json) Print(frames);
        List<Figure> figures = [];
        foreach (string name in names.Except(pages))
        {
            foreach (var figure in Catalog.BenchCases[name].Measure(options))
            {
                figures.Add(figure);
                if (!options.Json) Print(figure);
            }
        }
        if (options.Json) Console.WriteLine(JsonConvert.SerializeObject(new { pages = frames, figures }, CamelCase));
        // A comparison with a null limit is false, so figures without one can't fail. A value
        // equal to its limit passes, as 0 failures do with a limit of 0.
        return !figures.Any(figure => figure.Value > figure.Limit);
    }

    /// <summary>A number that a case takes from an environment variable; null if it isn't set.</summary>
    public static int? Setting(string name) =>
        int.TryParse(Environment.GetEnvironmentVariable(name), CultureInfo.InvariantCulture, out int value) ? value : null;

    static JsonSerializerSettings CamelCase => new() { ContractResolver = new CamelCasePropertyNamesContractResolver() };

    static bool PrintHelp(string[] pages)
    {
        foreach (var (name, description, _) in Catalog.BenchCases.Values) Console.WriteLine($"{name,-20}{description}");
        Console.WriteLine($"\nPages: {string.Join(", ", pages)}");
        return true;
    }

    static void Print(List<FrameCost> frames)
    {
        if (frames.Count == 0) return;
        Console.WriteLine($"{"a frame of",-28}{"ms",7}{"ratio",8}{"CPU ms",9}{"bytes",8}");
        foreach (var (name, ms, cpuMs, allocated, ratio) in frames)
        {
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"{name,-28}{ms,7:0.00}{ratio,8:0.0}{cpuMs,9:0.0}{allocated,8:0}"));
        }
        Console.WriteLine("Ratios are to the bare window, that of Video to the bare window with video. Bytes are the mean.\n");
    }

    /// <summary>
    /// Marks a figure by the same comparison that Run returns false for.
    /// </summary>
    static void Print(Figure figure) => Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
        $"{figure.Name,-50}{figure.Value,10:0.##}{(figure.Limit is null ? "" : $"   at most {figure.Limit}")}")
        + (figure.Value > figure.Limit ? "   TOO HIGH" : ""));
}
