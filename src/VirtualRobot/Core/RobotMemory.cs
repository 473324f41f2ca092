using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Wheelhouse.Frame;

namespace Wheelhouse.Virtual;

/// <summary>
/// What the robot keeps across a restart, by name: one file in the data folder that only the user can read. Two windows may share it:
/// each writes only what its robot has changed.
/// </summary>
public sealed class RobotMemory
{
    public const string FileName = "robot.json";

    readonly string path;
    readonly JObject entries = [];

    /// <summary>The names whose entries are newer here than in the file.</summary>
    readonly HashSet<string> changed = [];

    /// <summary>Whether the file may be written; false where one exists that could not be read and must not be replaced.</summary>
    readonly bool maySave = true;
    bool saves;

    public RobotMemory(string folder)
    {
        path = Path.Combine(folder, FileName);
        try
        {
            entries = Load();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            maySave = false;
            Debuger.LogWarning($"The robot's memory can't be read: {error.Message}");
        }
    }

    /// <summary>What was set under this name; the fallback if there is nothing, or nothing of this type.</summary>
    public T Get<T>(string name, T fallback) => Get(name, typeof(T)) is T value ? value : fallback;

    public object? Get(string name, Type type)
    {
        try
        {
            return entries[name]?.ToObject(type);
        }
        catch (Exception error) when (error is JsonException or FormatException or ArgumentException or OverflowException)
        {
            Debuger.LogWarning($"The robot's memory of {name} is damaged");
            return null;
        }
    }

    /// <summary>Keeps a copy of anything that has a JSON form. It is saved within a second, and when the program ends.</summary>
    public void Set(string name, object value)
    {
        var entry = JToken.FromObject(value);
        if (JToken.DeepEquals(entries[name], entry)) return;
        entries[name] = entry;
        Change(name);
    }

    public void Forget(string name)
    {
        if (entries.Remove(name)) Change(name);
    }

    public void Save()
    {
        if (!saves || !maySave) return;
        saves = false;
        try
        {
            var stored = File.Exists(path) ? Load() : (JObject)entries.DeepClone();
            foreach (string name in changed)
            {
                if (entries[name] is { } entry) stored[name] = entry;
                else stored.Remove(name);
            }
            Files.Replace(path, stored.ToString(), secret: true);
            changed.Clear();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Debuger.LogWarning($"The robot's memory can't be saved: {error.Message}");
        }
    }

    void Change(string name)
    {
        changed.Add(name);
        saves = true;
    }

    JObject Load()
    {
        if (!File.Exists(path)) return [];
        try
        {
            return JsonText.ParseObject(File.ReadAllText(path));
        }
        catch (JsonException)
        {
            File.Move(path, $"{path}.damaged", overwrite: true);
            Debuger.LogWarning($"The robot's memory was damaged and is set aside as {FileName}.damaged");
            return [];
        }
    }
}
