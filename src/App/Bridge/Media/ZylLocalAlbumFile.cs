using System.Globalization;

namespace Wheelhouse.Bridge;

/// <summary>What the name of a file in the album says.</summary>
/// <param name="Size">In bytes.</param>
/// <param name="Type">1 for a photo.</param>
/// <param name="Duration">Of a video, in seconds.</param>
public sealed record ZylLocalAlbumFile(int Index, int Size, int Type, int Duration)
{
    public const int Photo = 1, Video = 2;

    /// <summary>The file's name without folder and extension.</summary>
    public string FileName { get; private init; } = string.Create(CultureInfo.InvariantCulture, $"qx_{Index}_{Size}_{Type}_{Duration}");

    /// <summary>Reads a file's name; null for one that was not given by the album.</summary>
    public static ZylLocalAlbumFile? Read(string name)
    {
        if (name.Split('_') is not [_, .. var parts] || parts.Length != 4) return null;
        int[] numbers = new int[parts.Length];
        for (int i = 0; i < parts.Length; i++)
            if (!int.TryParse(parts[i], NumberStyles.None, CultureInfo.InvariantCulture, out numbers[i])) return null;
        return new(numbers[0], numbers[1], numbers[2], numbers[3]) { FileName = name };
    }
}
