namespace Wheelhouse.Frame;

public sealed partial class Common
{
    const string VersionKey = "Version", OpenCountKey = "OpenCount";

    int mOpenCount = -1;

    /// <summary>Stores an int, a float or a text; a value of another type is not stored.</summary>
    public static void Save<T>(string key, T value)
    {
        switch (value)
        {
            case int whole: ZylPlayerPrefs.SetInt(key, whole); break;
            case float number: ZylPlayerPrefs.SetFloat(key, number); break;
            case string text: ZylPlayerPrefs.SetString(key, text); break;
        }
    }

    /// <summary>A stored int, float or text; 0 or an empty text, with a warning, when there is none.</summary>
    public static T Load<T>(string key)
    {
        WarnIfMissing(key);
        if (typeof(T) == typeof(int)) return (T)(object)ZylPlayerPrefs.GetInt(key);
        if (typeof(T) == typeof(float)) return (T)(object)ZylPlayerPrefs.GetFloat(key);
        return (T)(object)ZylPlayerPrefs.GetString(key);
    }

    /// <summary>A stored int, float or text. When there is none, the default is stored and returned.</summary>
    public static T Load<T>(string key, T defaultValue)
    {
        if (!Exist(key)) Save(key, defaultValue);
        return Load<T>(key);
    }

    public static bool Exist(string key) => ZylPlayerPrefs.HasKey(key);

    public static void DeleteKey(string key)
    {
        WarnIfMissing(key);
        ZylPlayerPrefs.DeleteKey(key);
    }

    public static void DeleteAllKey() => ZylPlayerPrefs.DeleteAll();

    /// <summary>How many earlier runs of this version have asked; the first call of a run counts it.</summary>
    public static int AppOpenedCount()
    {
        if (It.mOpenCount >= 0) return It.mOpenCount;
        bool isKnown = Exist(OpenCountKey) && ZylPlayerPrefs.GetString(VersionKey) == Application.Version;
        It.mOpenCount = isKnown ? Load<int>(OpenCountKey) + 1 : 0;
        Save(VersionKey, Application.Version);
        Save(OpenCountKey, It.mOpenCount);
        return It.mOpenCount;
    }

    static void WarnIfMissing(string key)
    {
        if (!Exist(key)) Debuger.LogWarning($"Key为{key}的数据没用存储在本地！");
    }
}
