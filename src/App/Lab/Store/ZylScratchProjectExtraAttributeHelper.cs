using System.Globalization;
using System.Xml.Linq;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Lab.Store;

/// <summary>The file that remembers which program sits in which of the robot's slots.</summary>
public sealed class ZylScratchProjectExtraAttributeHelper
{
    public const string kSkillsElementName = "skills", kSkillProjectElementName = "skill_project";

    const string RootName = "zyl";

    XElement? skills;

    public string SkillManagmentFilePath { get; } = Common.DataPath + "skills.xml";

    /// <summary>The entries of the file by their slots; none while it can't be read.</summary>
    public Dictionary<string, ZylScratchProjectSkillItem> SkillItems
    {
        get
        {
            try { return Items(Skills); }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                Debuger.LogError($"{SkillManagmentFilePath} can't be read: {error.Message}");
                return [];
            }
        }
    }

    /// <summary>
    /// The element that holds the slots. It throws while the file can't be read, so that no change is made that would overwrite it unseen.
    /// </summary>
    XElement Skills => skills ??= Read(SkillManagmentFilePath);

    /// <summary>Has the file read again before a change: another window may have written it.</summary>
    public void Refresh() => skills = null;

    public Dictionary<string, ZylScratchProjectSkillItem> loadSkillItemWithPath(string path)
    {
        skills = Read(path);
        return Items(skills);
    }

    public string GetSkillGuidWithIndex(string index) => SkillItems.GetValueOrDefault(index)?.Guid ?? "";

    /// <summary>Puts a program into a slot. The caller saves.</summary>
    public void SetSkillGuidWithIndex(string guid, string index)
    {
        if (!Items(Skills).TryGetValue(index, out var item))
        {
            var element = new XElement(kSkillProjectElementName);
            Skills.Add(element);
            item = new(element);
        }
        item.Guid = guid;
        item.Index = index;
    }

    /// <summary>Empties the first slot that holds a program, and saves.</summary>
    public void UnsetSkill(string guid)
    {
        if (SkillItems.Values.FirstOrDefault(item => item.Guid == guid)?.Index is not { } slot) return;
        Skills.Elements(kSkillProjectElementName).Where(element => new ZylScratchProjectSkillItem(element).Index == slot).Remove();
        Save();
    }

    /// <summary>Writes the file. After a failure the slots are again those of the file.</summary>
    public void Save()
    {
        var document = Skills.Document!;
        try { Files.Replace(SkillManagmentFilePath, document.ToString()); }
        catch
        {
            skills = null;
            throw;
        }
    }

    /// <summary>The entries below an element, by their slots. Of two for one slot the later counts.</summary>
    static Dictionary<string, ZylScratchProjectSkillItem> Items(XElement skills)
    {
        Dictionary<string, ZylScratchProjectSkillItem> items = [];
        foreach (var item in skills.Elements(kSkillProjectElementName).Select(static element => new ZylScratchProjectSkillItem(element)))
        {
            if (item.Guid != "" && int.TryParse(item.Index, NumberStyles.None, CultureInfo.InvariantCulture, out _))
                items[item.Index] = item;
        }
        return items;
    }

    /// <summary>Reads the file. One that is damaged or something else is set aside, and a new one begun.</summary>
    static XElement Read(string path)
    {
        if (File.Exists(path))
        {
            if (SafeXml.Parse(File.ReadAllText(path))?.Element(RootName)?.Element(kSkillsElementName) is { } stored) return stored;
            File.Move(path, path + ".damaged", overwrite: true);
            Debuger.LogWarning($"{path} holds no skill slots and was set aside");
        }
        return new XDocument(new XElement(RootName, new XElement(kSkillsElementName))).Root!.Element(kSkillsElementName)!;
    }
}
