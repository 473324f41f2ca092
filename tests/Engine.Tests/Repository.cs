namespace Engine.Tests;

/// <summary>Where the sources lie while the tests run.</summary>
public static class Repository
{
    public static string Folder { get; } = Find(AppContext.BaseDirectory);

    static string Find(string folder) =>
        File.Exists(Path.Combine(folder, "Wheelhouse.slnx")) ? folder : Find(Path.GetDirectoryName(folder)!);
}
