using Engine;

namespace Wheelhouse.Tools;

/// <summary>Draws pages into pictures, so that people can look at them side by side.</summary>
static class Shots
{
    const string Folder = "out/shots";

    /// <param name="names">Pages to draw; all when there are none.</param>
    public static bool Take(Puppet puppet, Options options, IReadOnlyCollection<string> names)
    {
        if (names.FirstOrDefault(name => !Pages.All.ContainsKey(name)) is { } unknown)
        {
            Console.Error.WriteLine($"There is no page \"{unknown}\", only {string.Join(", ", Pages.All.Keys)}");
            return false;
        }
        foreach (var (name, reach) in Pages.All)
        {
            if (names.Count > 0 && !names.Contains(name)) continue;
            reach(puppet.Start(options.Width, options.Height));
            string file = Path.Combine(Folder, $"{name}.png");
            Files.Replace(file, puppet.Shot().ToPng());
            Console.WriteLine(file);
        }
        return true;
    }
}
