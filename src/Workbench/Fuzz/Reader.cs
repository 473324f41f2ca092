namespace Wheelhouse.Workbench;

/// <summary>A place where bytes from outside enter the program.</summary>
/// <param name="Prepare">Leads a new installation to where it reads such input, and collects good input from its writers.</param>
/// <param name="Pages">
/// Names in the <see cref="Catalog"/>. After the feeding the program starts anew with planted copies, and goes to one of them.
/// </param>
public sealed record Reader(string Name, Func<Installation, IEnumerable<Sample>> Prepare, params string[] Pages)
{
    /// <summary>Where each input starts a child process, it gets one in so many of the copies that the others get.</summary>
    public int Thinning { get; init; } = 1;

    public static IReadOnlyDictionary<string, Reader> All { get; } =
        Catalog.Create<IReaderList>().SelectMany(list => list.Readers).ToDictionary(reader => reader.Name);
}
