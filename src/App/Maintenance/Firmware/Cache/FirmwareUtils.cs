using System.Formats.Tar;
using System.Globalization;
using System.Xml.Linq;
using Wheelhouse.Frame;

namespace Wheelhouse.Maintenance;

/// <summary>Rules about firmware that need no robot. They may be used on any thread.</summary>
public static class FirmwareUtils
{
    /// <summary>The endings of what systems and editors leave in folders.</summary>
    static readonly string[] exts = [".DS_Store", ".meta"];

    /// <summary>
    /// Compares two versions: 1 when the first is newer, -1 when it is older. Only the parts that both have count; an empty one equals any.
    /// </summary>
    public static int CompareVersion(string? a, string? b) => string.IsNullOrEmpty(a) || string.IsNullOrEmpty(b) ? 0
        : a.Split('.').Zip(b.Split('.'), static (x, y) => Number(x).CompareTo(Number(y))).FirstOrDefault(static order => order != 0);

    /// <summary>Whether a version or a name from outside may become part of a path: it leads to no other folder on any system.</summary>
    public static bool IsPlainName(string? name) =>
        name is not null && name.Trim('.', ' ').Length > 0 && !name.Any(static c => c is '/' or '\\' or ':' || char.IsControl(c));

    /// <summary>Whether a file belongs into a package.</summary>
    public static bool CanCopy(string name) => !Array.Exists(exts, ending => name.EndsWith(ending, StringComparison.Ordinal));

    /// <summary>The text of a file; empty when there is none.</summary>
    public static string LoadFile(string path) => File.Exists(path) ? File.ReadAllText(path) : "";

    public static FirmwareRelease? ParserCFGByFileNmae(string path, string folder) =>
        File.Exists(path) ? ParserCFGByContent(LoadFile(path), folder) : null;

    /// <summary>
    /// Reads a release description: some header, then XML. Null when it is none.
    /// One that names a path in place of a file tells its version, and has no modules.
    /// </summary>
    /// <param name="folder">Holds a folder of modules for each version; it ends with a slash.</param>
    public static FirmwareRelease? ParserCFGByContent(string text, string folder)
    {
        int start = text.IndexOf("<zyl>", StringComparison.Ordinal);
        if (start <= 0) return Refuse("CFG 文件错误");
        if (SafeXml.Parse(text[start..].Trim('\0'), out string? fault) is not { } document) return Refuse($"CFG 文件错误：{fault}");
        var device = FirstChild(document.Root);
        if (FirstChild(FirstChild(device)) is not { } release) return Refuse("解析CFG文件错误");
        string? version = Value(release, "version");
        if (!IsPlainName(version)) return Refuse("解析CFG文件错误");
        bool hasPlainFiles = release.Elements().All(static module => IsPlainName(module.Value));
        if (!hasPlainFiles) Debuger.LogWarning("解析CFG文件错误");
        return new()
        {
            deviceid = Value(device!, "id"),
            version = version!,
            antirollback = Value(release, "antirollback"),
            antirollback_ext = Value(release, "antirollback_ext"),
            enforce_ext = Value(release, "enforce_ext"),
            enforce_time = Value(release, "enforce_time"),
            from = Value(release, "from"),
            expire = Value(release, "expire"),
            mModuleList = hasPlainFiles ? [.. release.Elements().Select(module => ReadModule(module, $"{folder}{version}/"))] : [],
        };
    }

    /// <summary>Unpacks an archive; false when it is missing or damaged, or has an entry that would land outside the folder.</summary>
    public static bool UnpackTarFiles(string tar, string folder)
    {
        if (!File.Exists(tar)) return false;
        try
        {
            Directory.CreateDirectory(folder);
            TarFile.ExtractToDirectory(tar, folder, overwriteFiles: true);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException or FormatException)
        {
            return false;
        }
    }

    static FirmwareModule ReadModule(XElement module, string folder) => new(Value(module, "id"), Value(module, "version"),
        Value(module, "type"), Value(module, "group"), Number(Value(module, "size")), Value(module, "md5"), folder + module.Value);

    static FirmwareRelease? Refuse(string reason)
    {
        Debuger.LogWarning(reason);
        return null;
    }

    static XElement? FirstChild(XElement? element) => element?.Elements().FirstOrDefault();
    static string? Value(XElement element, string attribute) => element.Attribute(attribute)?.Value;
    static int Number(string? text) => int.TryParse(text, CultureInfo.InvariantCulture, out int number) ? number : 0;
}
