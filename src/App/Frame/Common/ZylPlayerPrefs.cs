/*
 * Keeps preferences as one flat JSON object in memory and writes it out whole when something
 * changes. The static methods find the running application's instance, which loads the file once,
 * when it is made; later reads come from memory. Keys and texts are encoded on their way in, while
 * numbers stay plain JSON. Set and Get carry the calls for single values, and Save does the
 * writing for every change.
 */
using System.Text;
using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Wheelhouse.Frame;

/// <summary>Small values that last from one run to the next, on disk as soon as they change. Keys and texts can't be read there at a glance.</summary>
public sealed class ZylPlayerPrefs
{
    readonly string path = Path.Combine(Application.Current.Folder, "preferences.json");
    readonly JObject entries = [];

    public ZylPlayerPrefs()
    {
        try
        {
            // Without a file the entries stay empty. They also do when parsing fails, and the next
            // Save then replaces the damaged file. Failures to read the file are not caught here.
            if (File.Exists(path)) entries = JObject.Parse(File.ReadAllText(path));
        }
        catch (JsonException exception)
        {
            Debuger.LogError($"{path} is damaged, all preferences begin anew: {exception.Message}");
        }
    }

    /// <summary>
    /// Looked up anew at each call, so applications that run side by side each reach their own
    /// preferences.
    /// </summary>
    static ZylPlayerPrefs It => Application.Current.Part<ZylPlayerPrefs>();

    public static void SetString(string key, string value) => It.Set(key, Encode(value));

    /// <summary>Several texts that belong together, in one writing of the file. Null deletes its key.</summary>
    public static void SetStrings(IEnumerable<(string Key, string? Value)> texts)
    {
        // Compared with the result below, this copy spares the disk a batch that changes nothing,
        // such as deleting a key that isn't there.
        var before = It.entries.DeepClone();
        foreach (var (key, value) in texts)
        {
            if (value is null) It.entries.Remove(Encode(key));
            else It.entries[Encode(key)] = Encode(value);
        }
        if (!JToken.DeepEquals(before, It.entries)) It.Save();
    }

    public static void SetInt(string key, int value) => It.Set(key, value);

    public static void SetFloat(string key, float value) => It.Set(key, value);

    /// <summary>
    /// Decoding runs inside Get, so text that isn't valid Base64 gives the default instead of an
    /// exception.
    /// </summary>
    public static string GetString(string key, string otherwise = "") => It.Get(key, JTokenType.String, entry => Decode((string)entry!), otherwise);

    public static int GetInt(string key, int otherwise = 0) => It.Get(key, JTokenType.Integer, entry => (int)entry, otherwise);

    /// <summary>
    /// 2f is written as 2.0 and so is still a Float after loading. An entry made by SetInt is an
    /// Integer and gives the default here.
    /// </summary>
    public static float GetFloat(string key, float otherwise = 0) => It.Get(key, JTokenType.Float, entry => (float)entry, otherwise);

    /// <summary>
    /// Looks at the key alone, so it can be true where a getter for another type gives its default.
    /// </summary>
    public static bool HasKey(string key) => It.entries.ContainsKey(Encode(key));

    public static void DeleteKey(string key)
    {
        if (It.entries.Remove(Encode(key))) It.Save();
    }

    public static void DeleteAll()
    {
        It.entries.RemoveAll();
        It.Save();
    }

    void Set(string key, JToken value)
    {
        key = Encode(key);
        if (JToken.DeepEquals(value, entries[key])) return;
        entries[key] = value;
        Save();
    }

    /// <summary>A damaged entry counts as missing.</summary>
    T Get<T>(string key, JTokenType type, Func<JToken, T> read, T otherwise)
    {
        if (entries[Encode(key)] is not { } entry || entry.Type != type) return otherwise;
        try
        {
            // The right type can still fail: 3000000000 is an Integer but overflows an int.
            return read(entry);
        }
        catch (Exception exception) when (exception is FormatException or OverflowException)
        {
            Debuger.LogError($"Preference {key} is damaged: {exception.Message}");
            return otherwise;
        }
    }

    /// <summary>With the next change the whole file is tried again.</summary>
    void Save()
    {
        // When writing fails, the change stays in memory, and getters give the new value for the
        // rest of the run.
        try { Files.Replace(path, entries.ToString(), secret: true); }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Debuger.LogError($"{path} keeps what it holds: {exception.Message}");
        }
    }

    /// <summary>
    /// Lookups encode the key again, so equal texts must encode alike each time. With another
    /// Scrambler, entries stored earlier are no longer found.
    /// </summary>
    static string Encode(string text) => Convert.ToBase64String(Configuration.Current.Scrambler.SimpleEncrypt(Encoding.UTF8.GetBytes(text)));

    static string Decode(string text) => Encoding.UTF8.GetString(Configuration.Current.Scrambler.SimpleDecrypt(Convert.FromBase64String(text)));
}
