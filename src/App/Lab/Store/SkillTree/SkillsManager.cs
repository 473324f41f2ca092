/*
 * Holds a tree of program entries in memory, which is read from an enciphered file at first use.
 * Each entry is a child of the root under its id, and its fields are children of the entry, so
 * GetValue and SetValue take a path such as id, then "type". Changes reach the file only through
 * SaveLABToXML, so a caller that adds, sets or deletes something has to save it.
 */
using Wheelhouse.Frame;

namespace Wheelhouse.Lab.Store;

/// <summary>Block programs as entries of one enciphered tree. The lab's pages keep theirs in <see cref="ZylLabManager"/>.</summary>
public sealed class SkillsManager
{
    const string RootKey = "SkillsData";
    const int Ordinary = 0, CustomSkill = 1;

    BaseData? mRootData;

    static SkillsManager It => Application.Current.Part<SkillsManager>();
    static string mFilePath => Common.DataPath + "LAB.xml";
    static BaseData Root => It.mRootData ?? LoadSkillsFormXML();

    public static BaseData LoadSkillsFormXML()
    {
        // A tree that is already in memory is written first, or reading the file again would drop
        // its unsaved changes.
        if (It.mRootData is not null) SaveLABToXML();
        var entries = File.Exists(mFilePath) ? XmlTool.DecryptLoadData(new(RootKey, null), mFilePath).Children : [];
        return It.mRootData = new(RootKey, Application.Version, [.. entries]);
    }

    public static void SaveLABToXML() => XmlTool.EncryptSaveData(Root, mFilePath);

    /// <summary>
    /// The path must lead to an existing child, since a missing one is not handled here.
    /// </summary>
    public static T GetValue<T>(params string[] keys) => Root.FindChild(keys)!.GetValue<T>();

    public static void SetValue(object value, params string[] keys) => Root.FindChild(keys)!.Value = value;

    /// <summary>
    /// Returns the "id" fields, which callers use as keys, so that field has to stay equal to the
    /// entry's own key.
    /// </summary>
    public static List<string> GetAllSkillsNode() => [.. Root.Children.Select(static entry => GetValue<string>(entry.Key, "id"))];

    public static string? GetCustomSkillNode() => GetAllSkillsNode().FindLast(static id => GetValue<int>(id, "type") == CustomSkill);

    /// <summary>Gives an entry a type, and takes it from whichever had it.</summary>
    public static void UploadSkillType(string id, int type)
    {
        if (Root.FindChild(id) is null) return;
        // The entry itself may be among those that are reset here, so its new type is set only
        // after the loop.
        foreach (string other in GetAllSkillsNode().Where(other => GetValue<int>(other, "type") == type)) SetValue(Ordinary, other, "type");
        SetValue(type, id, "type");
    }

    /// <returns>The new entry's key.</returns>
    public static string? SaveSkillsData(string? content)
    {
        if (content is null) return null;
        var now = Application.Current.Scene.Platform.Clock.GetLocalNow();
        int scriptId = ConvertDateTimeInt(now);
        while (Root.FindChild($"id{scriptId}") is not null) scriptId++;   // two within one second
        string id = $"id{scriptId}", date = $"{now.Year}{now.Month}{now.Day}";
        var entry = Root.CreatChildData(id, "");
        (string, object)[] fields =
        [
            ("title", date), ("updateTime", date), ("scriptId", scriptId), ("content", content),
            ("type", Ordinary), ("id", id), ("python", ""), ("upload", false),
        ];
        foreach (var (key, value) in fields) entry.CreatChildData(key, value);
        return id;
    }

    public static void DeleteSkillsData(string id) => Root.DeleteChildData(id);

    public static int ConvertDateTimeInt(DateTimeOffset time) => (int)time.ToUnixTimeSeconds();
}
