using Engine;

namespace Wheelhouse.Tools;

/// <summary>Draws pages into pictures, so that people can look at them side by side.</summary>
static class Shots
{
    /// <param name="names">Pages to draw; all when there are none.</param>
    public static bool Take(Headless use, Func<Bitmap> shot, IReadOnlyList<string> names, string folder)
    {
        foreach (string name in names.Count > 0 ? names : [.. use.Scene.Templates.Views])
        {
            var page = use.Scene.Open(name, use.Find("UIViewRoot"));
            use.Seconds(1);
            Files.Replace(Path.Combine(folder, $"{name}.png"), shot().ToPng());
            Console.WriteLine($"{name}.png");
            page.DestroyNow();
        }
        return true;
    }
}
