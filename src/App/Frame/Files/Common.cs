using System.Numerics;
using Engine;

namespace Wheelhouse.Frame;

/// <summary>Folders, the size of the live picture, and short ways to preferences and copies.</summary>
public sealed partial class Common
{
    /// <summary>The preference that keeps the firmware version of the robot that was connected last.</summary>
    public const string FirmwareVersionKey = "FirmwareVersionKey";

    /// <summary>The shape of the robot's picture.</summary>
    const float Wide = 16f / 9;

    Vector2 gScreenSize;

    static Common It => Application.Current.Part<Common>();

    /// <summary>The user's folder, for everything that is written.</summary>
    public static string GetPersistentDataPath => Application.Current.Folder;

    /// <summary>The user's folder, with a slash behind.</summary>
    public static string DataPath => GetPersistentDataPath + "/";

    /// <summary>What comes with the program, to be copied into the user's folder.</summary>
    public static string GetStreamingAssetsPath { get; } = Path.Combine(AppContext.BaseDirectory, "Data");

    public static IDataNode? FindData(params ReadOnlySpan<string> keys) => DataPool.FindChild(keys);

    /// <summary>The size of the canvas that holds the views, in its units. A size that is set holds until it is set to zero.</summary>
    public static Vector2 ScreenZize
    {
        get => It.gScreenSize != default ? It.gScreenSize : UIViewRoot.Instance?.Node.Size ?? Canvas.Reference;
        set => It.gScreenSize = value;
    }

    /// <summary>The size of the live picture: covering the canvas, or as large as fits when all of it is to be seen.</summary>
    public static Vector2 GetFPVSize(bool isFullDisplay) => GetFPVSize(isFullDisplay, ScreenZize);

    /// <summary>The size of a live picture that covers a part of the canvas, or fits into it when all of it is to be seen.</summary>
    public static Vector2 GetFPVSize(bool isFullDisplay, Vector2 screen)
    {
        bool byHeight = screen.X < screen.Y * Wide != isFullDisplay;
        return byHeight ? new(screen.Y * Wide, screen.Y) : new(screen.X, screen.X / Wide);
    }

    /// <summary>Copies a folder with all below it, over what is there.</summary>
    public static void CopyFolder(string srcPath, string tarPath)
    {
        Directory.CreateDirectory(srcPath);
        Directory.CreateDirectory(tarPath);
        CopyFile(srcPath, tarPath);
        foreach (string folder in Directory.GetDirectories(srcPath))
        {
            string target = Path.Combine(tarPath, Path.GetFileName(folder));
            Debuger.Log(target);
            CopyFolder(folder, target);
        }
    }

    /// <summary>Copies the files that lie directly in a folder, but not those that editors and file managers leave there.</summary>
    public static void CopyFile(string srcPath, string tarPath)
    {
        foreach (string file in Directory.GetFiles(srcPath))
        {
            if (file.EndsWith("meta", StringComparison.Ordinal) || file.EndsWith("DS_Store", StringComparison.Ordinal)) continue;
            string target = Path.Combine(tarPath, Path.GetFileName(file));
            Debuger.Log(target);
            Files.Replace(target, File.ReadAllBytes(file));
        }
    }

    /// <summary>A new id from the engine's random numbers, so that a run can be repeated.</summary>
    public static Guid NewGuid()
    {
        Span<byte> bytes = stackalloc byte[16];
        Application.Current.Scene.Random.NextBytes(bytes);
        return new(bytes);
    }
}
