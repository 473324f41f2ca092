using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Security.Cryptography;
using System.Text.RegularExpressions;
using Microsoft.Build.Framework;
using Microsoft.Build.Utilities;

/// <summary>Makes a table of texts for each language, and the lists by which the program copies its data into a user's folder.</summary>
public sealed class DataMaker : Task
{
    const string NoBreak = "\u00A0", NarrowNoBreak = "\u202F";

    /// <summary>In the order of the enumeration.</summary>
    string[] languages;

    /// <summary>The texts of a key by language, in the order of the files.</summary>
    readonly Dictionary<string, Dictionary<string, string>> texts = new();

    /// <summary>File and line of each key, with "-" for "_": the program takes the two for the same.</summary>
    readonly Dictionary<string, string> origins = new();

    /// <summary>The file with the enumeration of all languages.</summary>
    public string Languages { get; set; }

    /// <summary>Files with blocks of texts.</summary>
    public ITaskItem[] Texts { get; set; }

    /// <summary>Files for the user's folder: each says which "List" names it.</summary>
    public ITaskItem[] Files { get; set; } = { };

    /// <summary>Gets the tables and lists.</summary>
    public string Folder { get; set; }

    public override bool Execute()
    {
        string names = Regex.Match(File.ReadAllText(Languages), @"enum \w+\s*\{([^}]*)\}").Groups[1].Value;
        languages = names.Split(',').Select(name => name.Trim()).ToArray();
        foreach (var file in Texts) Read(file.ItemSpec);
        if (Log.HasLoggedErrors) return false;
        var files = Files.Select(file => (Source: file.ItemSpec, Path: PathOf(file), List: file.GetMetadata("List"))).ToList();
        Directory.CreateDirectory(Folder + "i18n");
        foreach (string language in languages)
        {
            string path = $"i18n/{language}.csv";
            Write(path, texts.Select(text => $"{text.Key},{Cell(Typeset(language, text.Value[language]))}").Prepend("key," + language));
            files.Add((Folder + path, path, "FileList"));
        }
        foreach (string list in new[] { "FileList", "webviewcopyfiles" })
            Write(list + ".txt", files.Where(file => file.List == list).Select(file => $"{file.Path}|{Digest(file.Source)}"));
        foreach (string list in new[] { "CopyIfNotExist", "OnlyCopyOnce" })
            Write(list + ".txt", files.Where(file => file.List == list).Select(file => file.Path + ","));
        return true;
    }

    /// <summary>A key at the edge, and set in below it each language with its text; or beside the key one text for all of them.</summary>
    void Read(string file)
    {
        var places = new Dictionary<string, int>();
        string key = "";
        int number = 0;
        foreach (string line in File.ReadLines(file))
        {
            number++;
            if (line.Trim() == "" || line[0] == '#') continue;
            // A key with a blank in it stands between quotes
            string[] parts = line[0] == '"' ? line.Substring(1).Split(new[] { '"' }, 2) : line.Trim().Split(new[] { ' ' }, 2);
            string name = parts[0], text = parts.Length > 1 ? parts[1].Trim() : "";
            if (line[0] != ' ')
            {
                key = name;
                if (origins.TryGetValue(key.Replace('_', '-'), out string first)) Fail(number, $"{key} is already defined in {first}");
                origins[key.Replace('_', '-')] = $"{file}:{number}";
                texts[key] = text == "" ? new() : languages.ToDictionary(language => language, _ => text);
                places[key] = number;
            }
            else if (!places.ContainsKey(key) || !languages.Contains(name) || text == "")
                Fail(number, $"\"{line.Trim()}\" is no text of a key in a language");
            else if (texts[key].ContainsKey(name)) Fail(number, $"{key} has a text in {name} already");
            else texts[key][name] = text;
        }
        foreach (var place in places)
            if (languages.Except(texts[place.Key].Keys).ToList() is { Count: > 0 } missing)
                Fail(place.Value, $"{place.Key} has no text in {string.Join(", ", missing)}");

        void Fail(int at, string message) => Log.LogError(null, null, null, file, at, 0, 0, 0, message);
    }

    /// <summary>Puts in the spaces where no line may break: before units, French signs and dashes, after short Russian words.</summary>
    static string Typeset(string language, string text)
    {
        text = Regex.Replace(text, @"(?<=\d\}?) (?=[\p{L}%])", NoBreak);
        if (language == "fr") text = Regex.Replace(Regex.Replace(text, " (?=[;!?])", NarrowNoBreak), "(?<=«) | (?=[:»])", NoBreak);
        if (language == "ru") text = Regex.Replace(text, @"(?<=\b[вксиоу]) | (?=—)", NoBreak, RegexOptions.IgnoreCase);
        return text;
    }

    static string PathOf(ITaskItem file) =>
        (file.GetMetadata("RecursiveDir") + file.GetMetadata("Filename") + file.GetMetadata("Extension")).Replace('\\', '/');

    static string Cell(string text) => $"\"{text.Replace("\"", "\"\"")}\"";

    void Write(string path, IEnumerable<string> lines) =>
        File.WriteAllText(Folder + path, string.Concat(lines.Select(line => line + "\r\n")));

    static string Digest(string file)
    {
        using var md5 = MD5.Create();
        return string.Concat(md5.ComputeHash(File.ReadAllBytes(file)).Select(b => b.ToString("x2")));
    }
}
