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

    public Reader Reader => new(Name, Samples, Pages);

    public bool Covers(string path) => Regex.IsMatch(path, $"^({Pattern})$");

    IEnumerable<Sample> Samples(Installation app)
    {
        UsedFolder.Fill(app);
        Before?.Invoke(app);
        return UsedFolder.Files(app).Where(Covers).Select(name => Sample(app, name));
    }

    Sample Sample(Installation app, string name)
    {
        string path = Path.Combine(app.Folder, name);
        byte[] good = File.ReadAllBytes(path);
        return new(name, Cipher?.Decipher(good) ?? good, Feed) { Wrap = Cipher is null ? null : Cipher.Encipher, Plant = Write };

        void Write(byte[] content) => Files.Replace(path, content, flush: false);

        bool Feed(byte[] content)
        {
            Write(content);
            try { return Read(app, path); }
            finally { Write(good); }
        }
    }
}
