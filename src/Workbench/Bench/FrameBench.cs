using Engine;
using Engine.Desktop;
using Newtonsoft.Json;

namespace Wheelhouse.Workbench;

/// <summary>Measures what a frame of a page costs beside one of a bare window. Each runs in a process of its own.</summary>
static class FrameBench
{
    /// <summary>The argument that makes a process measure one page.</summary>
    public const string ChildCommand = "measure-frames";

    /// <summary>The menu over a moving picture.</summary>
    public const string Video = "Video";

    public const string Bare = "bare window", BareVideo = "bare window with video";

    /// <summary>Measures all stages; null if one of them can't be measured.</summary>
    public static List<FrameCost>? MeasureAll(string[] pages)
    {
        List<FrameCost> costs = [];
        foreach (string name in pages.Select(Baseline).Distinct().Concat(pages))
        {
            if (Child.Answer<FrameCost>(ChildCommand, name) is not { } cost) return null;
            costs.Add(name is Bare or BareVideo ? cost : cost with { Ratio = cost.Ms / costs.First(c => c.Name == Baseline(name)).Ms });
        }
        return costs;
    }

    /// <summary>Measures one page and prints the result. It runs in the child process.</summary>
    public static bool MeasureHere(ToolOptions options, string name)
    {
        var cost = name switch
        {
            Bare or BareVideo => OfBareWindow(name),
            Video => OfPage(options.Program, new(Video, MovingPicture.ShowBehindMenu)),
            _ => OfPage(options.Program, Catalog.Pages[name]),
        };
        Console.WriteLine(JsonConvert.SerializeObject(cost));
        return cost is not null;
    }

    static string Baseline(string page) => page == Video ? BareVideo : Bare;

    static FrameCost OfBareWindow(string name)
    {
        var meter = new FrameMeter();
        using var window = new BareWindow(meter, name == BareVideo);
        window.Run();
        return meter.Cost(name, 0);
    }

    static FrameCost? OfPage(Options options, Page page)
    {
        var meter = new FrameMeter();
        MeteredStage? stage = null;
        int code = DesktopWindow.Run(new("Wheelhouse", options.Width, options.Height, Unpaced: true),
            window => stage = new(new Session(options, page.Configuration, window, new Chromium()), meter, window, page.Reach));
        return code == 0 ? meter.Cost(page.Name, stage!.MeanBytes) : null;
    }
}
