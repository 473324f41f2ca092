using System.Formats.Tar;
using System.Security.Cryptography;
using Wheelhouse.Frame;
using Wheelhouse.Maintenance;

namespace Wheelhouse.Virtual;

/// <summary>Checks the robot's new files against their description, beside the main thread. What can't be read throws.</summary>
static class FirmwareFiles
{
    const string DescriptionEnding = ".cfg.sig";

    /// <summary>
    /// The version in a package; null unless it holds a description and every module of it, with the right size and digest.
    /// </summary>
    public static string? PackageVersion(string package)
    {
        using var tar = new TarReader(File.OpenRead(package));
        FirmwareRelease? release = null;
        Dictionary<string, (long, string?)> files = [];
        while (tar.GetNextEntry() is { } entry)
        {
            var content = entry.DataStream ?? Stream.Null;
            if (entry.Name.EndsWith(DescriptionEnding, StringComparison.Ordinal))
                release = FirmwareUtils.ParserCFGByContent(new StreamReader(content).ReadToEnd(), "");
            else files[entry.Name] = (entry.Length, Convert.ToHexStringLower(MD5.HashData(content)));
        }
        bool isWhole = release is { mModuleList.Count: > 0 }
            && release.mModuleList.All(module => files.GetValueOrDefault(Path.GetFileName(module.filename)) == (module.size, module.md5));
        return isWhole ? release!.version : null;
    }

    /// <summary>
    /// The version of a gamepad's file; null unless the description beside the file names it as the gamepad's, with its digest.
    /// </summary>
    public static string? GamepadVersion(string file)
    {
        string digest = FilesHelper.md5file(file);
        return Directory.GetFiles(Path.GetDirectoryName(file)!, $"*{DescriptionEnding}")
            .SelectMany(description => FirmwareUtils.ParserCFGByFileNmae(description, "")?.mModuleList ?? [])
            .FirstOrDefault(module => module.id == Maintenance.FirmwareModule.GamePadId && module.md5 == digest)?.version;
    }
}
