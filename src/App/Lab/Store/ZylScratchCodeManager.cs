namespace Wheelhouse.Lab.Store;

/// <summary>The files of the user's programs. A program has one, named by its title and guid.</summary>
public sealed class ZylScratchCodeManager(string encryptKey, string encryptVector)
    : ProgramFolder("dsp_projects", encryptKey, encryptVector)
{
    /// <summary>The files that hold a program now, by its guid. Their names can be any: an older title, or a copy made by hand.</summary>
    readonly Dictionary<string, HashSet<string>> files = [];

    /// <summary>
    /// The programs in the folder by their guids. The one that was saved last comes first. Of two files with one guid the newer counts.
    /// </summary>
    public OrderedDictionary<string, ZylScratchProject> GetAllLocalProjects()
    {
        OrderedDictionary<string, ZylScratchProject> projects = [];
        files.Clear();
        foreach (var (project, path) in ReadAll())
        {
            projects.TryAdd(project.GuidNum, project);
            FilesOf(project.GuidNum).Add(path);
        }
        return projects;
    }

    public void SaveProjects(IEnumerable<ZylScratchProject> projects)
    {
        Directory.CreateDirectory(mFolderPath);
        foreach (var project in projects) SaveProject(project);
    }

    /// <summary>Writes a program's file. Its older files go only after that, so that a failure loses nothing.</summary>
    public void SaveProject(ZylScratchProject project)
    {
        string path = PathForProject(project);
        Write(project, path);
        var known = FilesOf(project.GuidNum);
        // Where the file system ignores case, a title that differs in nothing else names the file just written
        known.RemoveWhere(old => old == path || string.Equals(old, path, StringComparison.OrdinalIgnoreCase) && !IsListed(old));
        Delete(known);
        known.Add(path);
    }

    public ZylScratchProject NewProject()
    {
        var project = new ZylScratchProject();
        while (files.ContainsKey(project.GuidNum)) project.GuidNum = ZylScratchProject.NewGuid();
        return project;
    }

    /// <summary>A copy of a program, under a new guid.</summary>
    public ZylScratchProject CopyProject(ZylScratchProject project)
    {
        var copy = NewProject();
        copy.Creeator = project.Creeator;
        copy.CreatDate = project.CreatDate;
        copy.FirmwareDependencyVersion = project.FirmwareDependencyVersion;
        copy.Title = project.Title;
        copy.CodeType = project.CodeType;
        copy.AppMinVersion = project.AppMinVersion;
        copy.AppMaxVersion = project.AppMaxVersion;
        copy.PythonCode = project.PythonCode;
        copy.ScratchDescription = project.ScratchDescription;
        return copy;
    }

    /// <summary>A copy of the program in a file's text, or the invalid program when it holds none.</summary>
    public ZylScratchProject NewProjectWithContent(string? content) =>
        Decipher(content) is var source && source.IsValid ? CopyProject(source) : source;

    public void deleteProjectWithGuid(string guid, string title)
    {
        var known = FilesOf(guid);
        known.Add(PathForGuid(guid, title));
        Delete(known);
    }

    public string PathForGuid(string guid, string title) => PathOf(SafeName(title) + UniqueName(guid));

    public string PathForProject(ZylScratchProject project) => PathForGuid(project.GuidNum, project.Title);

    /// <summary>The file that holds a program now, which need not be named after it; null while it has none.</summary>
    public string? FileOf(ZylScratchProject project) => FilesOf(project.GuidNum).FirstOrDefault(File.Exists);

    public string EncryptedContentForProject(ZylScratchProject? project) =>
        project is not null && FileOf(project) is { } path ? ReadText(path) ?? "" : "";

    HashSet<string> FilesOf(string guid)
    {
        if (!files.TryGetValue(guid, out var known))
        {
            known = [];
            files.Add(guid, known);
        }
        return known;
    }

    bool IsListed(string path) => Directory.GetFiles(mFolderPath).Contains(path);

    static void Delete(HashSet<string> paths)
    {
        foreach (string path in paths.Where(File.Exists)) File.Delete(path);
        paths.Clear();
    }
}
