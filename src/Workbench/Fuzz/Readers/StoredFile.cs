using System.Text.RegularExpressions;
using Engine;

namespace Wheelhouse.Workbench;

/// <summary>A kind of file in the data folder that the program reads back.</summary>
/// <param name="Pattern">A regular expression for the whole path within the folder.</param>
/// <param name="Read">Has the running program read the file at a path, and tells whether it was accepted.</param>
/// <param name="Pages">Where its values are used.</param>
public sealed record StoredFile(string Name, string Pattern, Func<Installation, string, bool> Read, params string[] Pages)
{
    public Cipher? Cipher { get; init; }

    /// <summary>What happens in the used installation before the feeding.</summary>
    public Action<Installation>? Before { get; init; }

    /// <inheritdoc cref="Reader.Thinning"/>
    public int Thinning { get; init; } = 1;

    public Reader Reader => new(Name, Samples, Pages) { Thinning = Thinning };

    public bool Covers(string path) => Regex.IsMatch(path, $"^({Pattern})$");

    IEnumerable<Sample> Samples(Installation app)
    {
        UsedFolder.Fill(app);
        Before?.Invoke(app);
        var files = UsedFolder.Files(app).Where(Covers).Select(name => Path.Combine(app.Folder, name))
            .ToDictionary(static path => path, File.ReadAllBytes);
        return files.Select(file =>
            new Sample(Path.GetFileName(file.Key), Cipher?.Decipher(file.Value) ?? file.Value, content => Feed(file.Key, content))
            {
                Wrap = Cipher is null ? null : Cipher.Encipher,
                Plant = content => Write(file.Key, content),
            });

        bool Feed(string path, byte[] content)
        {
            Write(path, content);
            bool accepted = Read(app, path);
            foreach (var (other, good) in files)
                if (!File.Exists(other) || !File.ReadAllBytes(other).SequenceEqual(good)) Write(other, good);
            return accepted;
        }
    }

    static void Write(string path, byte[] content) => Files.Replace(path, content, flush: false);
}
