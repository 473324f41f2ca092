using System.Security.Cryptography;
using System.Text;

namespace Wheelhouse.Frame;

/// <summary>Brings the data that comes with the program into the user's folder, and tells files apart by their digests.</summary>
public static class FilesHelper
{
    static PackagedData Data => new(Common.GetStreamingAssetsPath, Common.GetPersistentDataPath);

    public static void FilesCopy() => Data.AddMissing();

    public static void CopyFilesInFileListPath(string filelistname) => Data.AddMissing(filelistname);

    /// <summary>Copies a file that the one folder has and the other lacks.</summary>
    public static void CopyFile(string srcFolder, string dstFolder, string fileName)
    {
        if (File.Exists(Path.Combine(srcFolder, fileName))) new PackagedData(srcFolder, dstFolder).AddIfMissing(fileName);
    }

    public static void CopyFileToDataPath(string list) => Data.Refresh(list);

    public static string md5(string source) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(source)));

    public static string md5file(string file)
    {
        try
        {
            using var stream = File.OpenRead(file);
            return Convert.ToHexStringLower(MD5.HashData(stream));
        }
        catch (Exception exception)
        {
            throw new IOException($"md5file() fail, error:{exception.Message}", exception);
        }
    }
}
