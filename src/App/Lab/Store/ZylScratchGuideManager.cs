namespace Wheelhouse.Lab.Store;

/// <summary>The course's work and progress: a program file for each name, of which only the blocks count.</summary>
public sealed class ZylScratchGuideManager(string encryptKey, string encryptVector)
    : ProgramFolder("guide_projects", encryptKey, encryptVector)
{
    Dictionary<string, ZylScratchProject> mGuideProjects = [];

    /// <summary>The guides by name. Their folder is read when they are first asked for, and again as long as there are none.</summary>
    public Dictionary<string, ZylScratchProject> Guides
    {
        get
        {
            if (mGuideProjects.Count == 0) mGuideProjects = GetAllLocalGuides();
            return mGuideProjects;
        }
    }

    /// <summary>The guides in the folder by their names. A name that is unfit for a file is found again in the title.</summary>
    public Dictionary<string, ZylScratchProject> GetAllLocalGuides()
    {
        Directory.CreateDirectory(mFolderPath);
        Dictionary<string, ZylScratchProject> found = [];
        foreach (var (guide, path) in ReadAll())
            found.TryAdd(GuidePathWithName(guide.Title) == path ? guide.Title : Path.GetFileNameWithoutExtension(path), guide);
        return found;
    }

    public void SaveGuideWithName(string name, string scratchDescription)
    {
        if (!Guides.TryGetValue(name, out var guide)) guide = mGuideProjects[name] = new();
        guide.Title = name;
        guide.CodeType = DspCodeType.Scratch;
        guide.ScratchDescription = scratchDescription;
        Write(guide, GuidePathWithName(name));
    }

    public string ScratchDescriptionWithName(string name) => Guides.GetValueOrDefault(name)?.ScratchDescription ?? "";

    public string GuidePathWithName(string name) => PathOf(UniqueName(name));
}
