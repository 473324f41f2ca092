namespace Wheelhouse.Workbench;

/// <summary>A measurement other than that of a page's frames, run by ./bench NAME.</summary>
/// <param name="Name">In lower case, since pages begin with a capital.</param>
/// <param name="Description">Its line in ./bench --help.</param>
public sealed record BenchCase(string Name, string Description, Func<ToolOptions, IEnumerable<Figure>> Measure);
