namespace Wheelhouse.Workbench;

/// <summary>Finds the lists of pages, words and bench cases in this project, so that a new area adds a file and edits none.</summary>
public static class Catalog
{
    public static IReadOnlyDictionary<string, Page> Pages { get; } =
        Create<IPageList>().SelectMany(list => list.Pages).ToDictionary(page => page.Name);

    public static IReadOnlyDictionary<string, BenchCase> BenchCases { get; } =
        Create<IBenchCaseList>().SelectMany(list => list.Cases).ToDictionary(benchCase => benchCase.Name);

    /// <summary>One new instance of each class that implements a list's interface, ordered by class name.</summary>
    public static IEnumerable<T> Create<T>() => typeof(Catalog).Assembly.GetTypes()
        .Where(type => type.IsAssignableTo(typeof(T)) && !type.IsAbstract)
        .OrderBy(type => type.Name, StringComparer.Ordinal)
        .Select(type => (T)Activator.CreateInstance(type)!);
}
