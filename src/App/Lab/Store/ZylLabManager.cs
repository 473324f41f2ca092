using System.Globalization;
using System.Net;
using System.Text.RegularExpressions;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;

namespace Wheelhouse.Lab.Store;

/// <summary>
/// The user's programs, the course's guides and the robot's skill slots.
/// A file that can't be written throws to the caller, who tells the user.
/// </summary>
public sealed class ZylLabManager : Singleton<ZylLabManager>
{
    readonly ZylScratchProjectExtraAttributeHelper helper = new();

    /// <summary>The user's programs by their guids. The one that was saved last comes first.</summary>
    OrderedDictionary<string, ZylScratchProject> mScratchProjectDict = [];

    ZylScratchCodeManager mCodeManager => field ??= new(GetDspEncryptKey(), GetDspEncryptVector());
    ZylScratchGuideManager mGuideManager => field ??= new(GetDspEncryptKey(), GetDspEncryptVector());

    /// <summary>What the lab's pages edit or run. The store itself never changes it.</summary>
    public ZylScratchProject? CurrentEditingProject { get; set; }

    public LabEnvironment mLabEnvironment { get; set; }
    public LabEnvironment mCourseEnvironment { get; set; }

    /// <summary>
    /// The user's programs by guid. Their folder is read when they are first asked for, and again as long as there are none.
    /// </summary>
    public OrderedDictionary<string, ZylScratchProject> ScratchProjectDictionary
    {
        get
        {
            if (mScratchProjectDict.Count == 0) mScratchProjectDict = mCodeManager.GetAllLocalProjects();
            return mScratchProjectDict;
        }
    }

    /// <summary>The user's programs, the newest first. Those whose time can't be read come last.</summary>
    public List<ZylScratchProject> ScratchProjects => [.. ScratchProjectDictionary.Values.OrderByDescending(static project =>
        DateTime.TryParse(project.ModifyTime, CultureInfo.InvariantCulture, out var time) ? time : DateTime.MinValue)];

    public List<ZylScratchProject> PythonProjects => ScratchProjects.FindAll(static project => project.CodeType == DspCodeType.Python);
    public List<ZylScratchProject> BlockProjects => ScratchProjects.FindAll(static project => project.CodeType == DspCodeType.Scratch);

    /// <summary>The programs in the robot's slots, by the slot's number as text.</summary>
    public Dictionary<string, ZylScratchProject> SkillProjects => helper.SkillItems
        .Where(slot => ScratchProjectDictionary.ContainsKey(slot.Value.Guid))
        .ToDictionary(static slot => slot.Key, slot => ScratchProjectDictionary[slot.Value.Guid]);

    public static string GetDspEncryptKey() => ZylRoboSecurity.GetSecurityKeyByKeyChainIndex(ZylKeyChainIndex.ZylDspEncryptKey);
    public static string GetDspEncryptVector() => ZylRoboSecurity.GetSecurityKeyByKeyChainIndex(ZylKeyChainIndex.ZylDspEncryptVector);

    public ZylScratchProject? GetProjectByGuid(string? guid) => guid is null ? null : ScratchProjectDictionary.GetValueOrDefault(guid);

    public string PathForProject(ZylScratchProject project) => mCodeManager.FileOf(project) ?? mCodeManager.PathForProject(project);

    public string EncryptedContentForProject(ZylScratchProject? project) => mCodeManager.EncryptedContentForProject(project);

    /// <summary>Lists a new program, which has no file until it is saved.</summary>
    public ZylScratchProject NewProject()
    {
        string title = GetCurrentUntitleName();
        var project = mCodeManager.NewProject();
        project.Title = title;
        PutFirst(project);
        return project;
    }

    /// <summary>
    /// Takes in the text of a program file, under a new guid and a free title. An invalid program is returned and not kept.
    /// </summary>
    public ZylScratchProject NewProjectWithContent(string? content)
    {
        _ = ScratchProjectDictionary;   // so that the new guid is none of theirs
        var project = mCodeManager.NewProjectWithContent(content);
        if (!project.IsValid) return project;
        project.Title = GetUnusedTitle(project.Title, project.GuidNum);
        mCodeManager.SaveProject(project);
        PutFirst(project);
        return project;
    }

    /// <summary>Lists a copy under a new guid and the same title. It has no file until it is saved.</summary>
    public ZylScratchProject AddCopy(ZylScratchProject project)
    {
        var copy = mCodeManager.NewProjectWithContent(EncryptedContentForProject(project));
        PutFirst(copy);
        return copy;
    }

    /// <summary>Takes in a file, whose path may be escaped as in an address. Null when it holds no program.</summary>
    public ZylScratchProject? OnReceivedDspFile(string path)
    {
        Debuger.Log($"lab : receive path before unescape:{path}");
        if (!File.Exists(path)) path = WebUtility.UrlDecode(path);
        Debuger.Log($"lab : receive path after unescape:{path}");
        if (ProgramFolder.ReadText(path) is not { } content) return null;
        if (NewProjectWithContent(content) is not { IsValid: true } project)
        {
            Debuger.LogError($"invaild dsp file:{path}");
            return null;
        }
        Debuger.Log($"lab: add new project : {project.Title}");
        return project;
    }

    public void SaveProject(ZylScratchProject project)
    {
        bool listed = ScratchProjectDictionary.GetValueOrDefault(project.GuidNum) == project;
        mCodeManager.SaveProject(project);
        if (listed) PutFirst(project);
    }

    public void SaveProjects() => mCodeManager.SaveProjects(ScratchProjectDictionary.Values.Reverse());

    public void SaveCurrentProject()
    {
        if (CurrentEditingProject is { } project) SaveProject(project);
    }

    /// <summary>Saves a program under another title. When that fails, it keeps its old title and file.</summary>
    public void RenameProject(ZylScratchProject project, string title)
    {
        var (before, time) = (project.Title, project.ModifyTime);
        project.Title = title;
        try { SaveProject(project); }
        catch
        {
            project.Title = before;
            project.ModifyTime = time;
            throw;
        }
    }

    public void DeleteProject(ZylScratchProject project)
    {
        DeleteProjectFile(project);
        ScratchProjectDictionary.Remove(project.GuidNum);
        EmptySlotsOf(project);
    }

    public void DeleteProjectFile(ZylScratchProject project) => mCodeManager.deleteProjectWithGuid(project.GuidNum, project.Title);

    public string GetCurrentUntitleName()
    {
        string prefix = Languages.CurrentLanguageType == ZylLanguageType.zh ? "未命名-" : "Untitled-";
        return $"{prefix}{FindNameNumberWithRegex($"^{prefix}([0-9]+)$", "")}";
    }

    /// <summary>A free title: the one that is asked for, with the first free number behind it when another program has it.</summary>
    public string GetUnusedTitle(string title, string dismissProjectGuid) => TitlesBut(dismissProjectGuid).Contains(title)
        ? $"{title} ({FindNameNumberWithRegex($@"^{Regex.Escape(title)} \(([0-9]+)\)$", dismissProjectGuid)})" : title;

    /// <summary>The smallest positive number that the pattern's first group finds in no title.</summary>
    public int FindNameNumberWithRegex(string regString, string dismissProjectGuid)
    {
        HashSet<int> taken = [];
        var matches = TitlesBut(dismissProjectGuid).Select(title => Regex.Match(title, regString));
        foreach (var match in matches.Where(static match => match.Success))
        {
            string digits = match.Groups[1].Value;
            try { taken.Add(int.Parse(digits, CultureInfo.InvariantCulture)); }
            catch (OverflowException error) { Debuger.LogError($"lab : untitle number too large: {digits} ,error : {error.Message}"); }
        }
        return Enumerable.Range(1, taken.Count + 1).First(number => !taken.Contains(number));
    }

    public ZylScratchProject? ProjectBySkillIndex(string index) => GetProjectByGuid(helper.SkillItems.GetValueOrDefault(index)?.Guid);

    public bool IsSkill(ZylScratchProject? project) => SkillTypeForProject(project) != (int)ZylScratchProjectSkillType.Normal;

    /// <summary>The number of the slot that holds a program, or -1.</summary>
    public int SkillTypeForProject(ZylScratchProject? project) =>
        SkillProjects.FirstOrDefault(slot => slot.Value.GuidNum == project?.GuidNum).Key is { } index
            ? int.Parse(index, CultureInfo.InvariantCulture) : (int)ZylScratchProjectSkillType.Normal;

    /// <summary>Moves a program into a slot, or with -1 out of its slot. The robot is told by <see cref="SystemUploadDsp"/>.</summary>
    public void SetSkillProjectType(ZylScratchProject project, int type)
    {
        EmptySlotsOf(project);
        if (type == (int)ZylScratchProjectSkillType.Normal) return;
        helper.SetSkillGuidWithIndex(project.GuidNum, type.ToString(CultureInfo.InvariantCulture));
        helper.Save();
    }

    public void SaveSkillXml() => helper.Save();

    public void SaveGuideWithName(string name, string scratchDescription) => mGuideManager.SaveGuideWithName(name, scratchDescription);

    public string GetGuideWithName(string name) => mGuideManager.ScratchDescriptionWithName(name);

    void EmptySlotsOf(ZylScratchProject project)
    {
        helper.Refresh();
        int slots = helper.SkillItems.Values.Count(item => item.Guid == project.GuidNum);
        for (; slots > 0; slots--) helper.UnsetSkill(project.GuidNum);
    }

    IEnumerable<string> TitlesBut(string guid) =>
        ScratchProjectDictionary.Where(entry => entry.Key != guid).Select(static entry => entry.Value.Title);

    void PutFirst(ZylScratchProject project)
    {
        var programs = ScratchProjectDictionary;
        programs.Remove(project.GuidNum);
        programs.Insert(0, project.GuidNum, project);
    }
}
