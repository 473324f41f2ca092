using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Security.Cryptography;
using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Wheelhouse.Frame;

namespace Wheelhouse;

/// <summary>
/// What belongs to one installation, from the file configuration.json that only its user can read.
/// A value that is missing there has its default; one that must differ everywhere is generated at the first start and written into it.
/// Each area declares its values in a file of its own beside this one, as properties that are named like their entries.
/// </summary>
public sealed partial class Configuration
{
    readonly string path = Path.Combine(Application.Current.Folder, "configuration.json");
    JObject values;
    readonly ConcurrentDictionary<string, object?> parsed = new();

    public static Configuration Current => Application.Current.Part<Configuration>();

    /// <summary>Reads every value once, so that a mistake in the file stops the start and not a page later on.</summary>
    public Configuration()
    {
        values = Checked(Read);
        foreach (var property in typeof(Configuration).GetProperties(BindingFlags.Public | BindingFlags.Instance))
            property.GetValue(this, BindingFlags.DoNotWrapExceptions, null, null, null);
        CheckHosts();
    }

    JObject Read() => File.Exists(path) ? JObject.Parse(File.ReadAllText(path)) : [];

    T Value<T>(T otherwise, [CallerMemberName] string name = "") =>
        parsed.GetOrAdd(name, static (name, self) => self.Parse<T>(name), this) is T value ? value : otherwise;

    object? Parse<T>(string name) => values[name] is { } value ? Checked(value.ToObject<T>) : null;

    /// <summary>Random hexadecimal digits, made once and kept in the file.</summary>
    string Generated(int length, [CallerMemberName] string name = "") => Checked(() =>
    {
        if (values[name] is null) Generate(length, name);
        string value = $"{values[name]}";
        return value.Length == length ? value : throw new FormatException($"{name} must have {length} characters");
    });

    /// <summary>Of two first starts at once, as after a double click, one makes the value and the other reads it.</summary>
    void Generate(int length, string name)
    {
        using var turn = DataFolder.LockFiles();
        values = Read();
        if (values[name] is not null) return;
        if (!DataFolder.CanBeWritten())
            throw new ConfigurationException($"The data folder {Application.Current.Folder} can't be written.");
        values[name] = RandomNumberGenerator.GetHexString(length, lowercase: true);
        Files.Replace(path, values.ToString(), secret: true);
    }

    /// <summary>Going on without the file would generate new keys, and so cost the user all that the old ones guard.</summary>
    T Checked<T>(Func<T> read)
    {
        try { return read(); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or JsonException or FormatException
            or ArgumentException or OverflowException)
        {
            throw new ConfigurationException($"{path}: {error.Message}");
        }
    }
}
