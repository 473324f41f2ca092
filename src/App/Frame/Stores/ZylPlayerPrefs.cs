using System.Text;
using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using static Wheelhouse.Frame.ZylCommonAlgorithm;

namespace Wheelhouse.Frame;

/// <summary>
/// Small values that last from one run to the next, on disk as soon as they change. Keys and texts can't be read there at a glance.
/// </summary>
public sealed class ZylPlayerPrefs
{
    readonly string path = Path.Combine(Application.Current.Folder, "preferences.json");

    /// <summary>What the file has not been told yet; null for an entry that was deleted.</summary>
    readonly Dictionary<string, JToken?> changes = [];
    JObject entries = [];

    public ZylPlayerPrefs() => Synchronize();

    static ZylPlayerPrefs It => Application.Current.Part<ZylPlayerPrefs>();

    public static void SetString(string key, string value) => It.Set(key, Encode(value));
    public static void SetInt(string key, int value) => It.Set(key, value);
    public static void SetFloat(string key, float value) => It.Set(key, value);

    /// <summary>Several texts that belong together, in one writing of the file. Null deletes its key.</summary>
    public static void SetStrings(IEnumerable<(string Key, string? Value)> texts)
    {
        foreach (var (key, value) in texts) It.changes[Encode(key)] = value is null ? null : (JToken)Encode(value);
        It.Synchronize();
    }

    public static string GetString(string key, string otherwise = "") =>
        It.Get(key, JTokenType.String, entry => Decode((string)entry!), otherwise);

    public static int GetInt(string key, int otherwise = 0) => It.Get(key, JTokenType.Integer, entry => (int)entry, otherwise);
    public static float GetFloat(string key, float otherwise = 0) => It.Get(key, JTokenType.Float, entry => (float)entry, otherwise);

    public static bool HasKey(string key) => It.Find(Encode(key)) is not null;
    public static void DeleteKey(string key) => It.Set(key, null);

    public static void DeleteAll()
    {
        foreach (string key in It.entries.Properties().Select(entry => entry.Name).Union(It.changes.Keys).ToArray()) It.changes[key] = null;
        It.Synchronize();
    }

    /// <summary>Every change saves itself, so this only matters after one that could not be written.</summary>
    public static void Save() => It.Synchronize();

    JToken? Find(string code) => changes.GetValueOrDefault(code, entries[code]);

    void Set(string key, JToken? value)
    {
        changes[Encode(key)] = value;
        Synchronize();
    }

    /// <summary>A damaged entry counts as missing.</summary>
    T Get<T>(string key, JTokenType type, Func<JToken, T> read, T otherwise)
    {
        if (Find(Encode(key)) is not { } entry || entry.Type != type) return otherwise;
        try
        {
            return read(entry);
        }
        catch (Exception exception) when (exception is FormatException or OverflowException)
        {
            Debuger.LogError($"Preference {key} is damaged: {exception.Message}");
            return otherwise;
        }
    }

    /// <summary>
    /// Adds the changes to what the file holds by now: another window on the same folder may have written it.
    /// What fails is tried again with the next change.
    /// </summary>
    void Synchronize()
    {
        try
        {
            using var turn = changes.Count > 0 ? DataFolder.LockFiles() : null;
            if (File.Exists(path)) entries = Read();
            var changed = (JObject)entries.DeepClone();
            foreach (var (code, value) in changes)
            {
                if (value is null) changed.Remove(code);
                else changed[code] = value;
            }
            if (!JToken.DeepEquals(changed, entries)) Files.Replace(path, changed.ToString(), secret: true);
            entries = changed;
            changes.Clear();
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Debuger.LogError($"{path} keeps what it holds: {exception.Message}");
        }
    }

    JObject Read()
    {
        try { return JObject.Parse(File.ReadAllText(path)); }
        catch (JsonException exception)
        {
            Debuger.LogError($"{path} is damaged and begins anew: {exception.Message}");
            return entries;
        }
    }

    static string Encode(string text) => Base64Encode(SimpleEncrypt(Encoding.UTF8.GetBytes(text)));
    static string Decode(string text) => Encoding.UTF8.GetString(SimpleDecrypt(Base64Decode(text)));
}
