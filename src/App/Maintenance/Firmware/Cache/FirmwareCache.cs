using System.Text;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Maintenance;

/// <summary>The folder with the newest release and the version lists. Whatever here touches files belongs beside the main thread.</summary>
/// <param name="folder">Ends with a slash.</param>
public sealed class FirmwareCache(string folder)
{
    /// <param name="Release">Valid when all its modules are intact; null when there is no description.</param>
    /// <param name="IsDamaged">A module had the wrong digest, and was deleted.</param>
    public sealed record Contents(FirmwareRelease? Release, bool IsDamaged, Dictionary<ZylLanguageType, List<VersionFile>> Lists);

    /// <summary>Plain firmware would have a folder of its own; the server hands out none.</summary>
    const bool mIsEncrypted = true;
    const string Description = "applocalcfg.cfg";

    public static string sFirmwareUpgradeDirectory => Common.DataPath + "FirmwareUpgrade/";
    public static string sAppLocalCfgPath => sFirmwareUpgradeDirectory + Description;
    public static string sEncryptedFirmwareUpgradeDirectory => Common.DataPath + "FirmwareUpgradeEncrypted/";
    public static string sEncryptedAppLocalCfgPath => sEncryptedFirmwareUpgradeDirectory + Description;
    public static string FirmwareUpgradeDirectory => mIsEncrypted ? sEncryptedFirmwareUpgradeDirectory : sFirmwareUpgradeDirectory;

    public string Folder => folder;
    public string AppLocalCfgPath => folder + Description;

    public string ReleaseFolder(string version) => $"{folder}{version}/";
    public string PackagePath(string version) => $"{folder}{version}.tar";

    /// <summary>The description as it was received, which goes into the package.</summary>
    public string SignaturePath(string version) => $"{ReleaseFolder(version)}{version}.cfg.sig";

    /// <summary>Reads all modules, up to the first that is missing or damaged.</summary>
    public Contents Check()
    {
        var release = FirmwareUtils.ParserCFGByFileNmae(AppLocalCfgPath, folder);
        if (release is not { mModuleList.Count: > 0 } || !File.Exists(SignaturePath(release.version))) return new(null, false, []);
        var failed = release.mModuleList.FirstOrDefault(module => !IsIntact(module));
        bool isDamaged = failed is not null && File.Exists(failed.filename);
        if (isDamaged)
        {
            Debuger.LogWarning("下载的固件文件校验失败");
            File.Delete(failed!.filename);
        }
        return new(release with { isValid = failed is null }, isDamaged, ReadLists());
    }

    public void StoreList(ZylLanguageType language, byte[] reply) => Files.Replace(ListPath(language), reply, flush: false);

    /// <summary>Makes a release the cache's own, in place of one with another version.</summary>
    public void StoreDescription(FirmwareRelease release, string text, byte[] reply)
    {
        if (FirmwareUtils.ParserCFGByFileNmae(AppLocalCfgPath, folder) is { } old && old.version != release.version)
        {
            if (Directory.Exists(ReleaseFolder(old.version))) Directory.Delete(ReleaseFolder(old.version), recursive: true);
            File.Delete(PackagePath(old.version));
        }
        Files.Replace(SignaturePath(release.version), reply, flush: false);
        Files.Replace(AppLocalCfgPath, [.. Encoding.UTF8.Preamble, .. Encoding.UTF8.GetBytes(text)], flush: false);
    }

    static bool IsIntact(FirmwareModule module)
    {
        try { return File.Exists(module.filename) && FilesHelper.md5file(module.filename) == module.md5; }
        catch (IOException) { return false; }
    }

    string ListPath(ZylLanguageType language) => $"{folder}localverlist_{language}.verlist";

    Dictionary<ZylLanguageType, List<VersionFile>> ReadLists()
    {
        Dictionary<ZylLanguageType, List<VersionFile>> lists = [];
        foreach (var language in Enum.GetValues<ZylLanguageType>())
            if (VersionFile.ParseVersionList(FirmwareUtils.LoadFile(ListPath(language))) is { } list) lists[language] = list;
        return lists;
    }
}
