using System.Globalization;
using Engine;

namespace Wheelhouse.Control;

/// <summary>
/// Writes photos of the simulated arena: one file that tells when it was taken, and one as the album wants it, each with a small picture.
/// </summary>
static class SimulatedPhoto
{
    const int Small = 256;

    /// <returns>The photo's name in the album.</returns>
    public static string Save(Bitmap photo, DateTimeOffset taken, string folder)
    {
        byte[] file = photo.ToJpeg(), small = photo.Shrink(Small).ToJpeg();
        string time = string.Create(CultureInfo.InvariantCulture, $"qx_pic_{taken:yyyy_MM_dd_HH_mm_ss}"), path = Free(folder, time);
        Files.Replace(path, file);
        Files.Replace(path + ".thum.jpg", small);

        // Number, size, 1 for a photo, and no seconds
        int number = 1;
        while (Directory.EnumerateFiles(folder, $"qx_{number}_*_1_0.jpg").Any()) number++;
        string name = $"qx_{number}_{file.Length}_1_0";
        Files.Replace(Path.Combine(folder, $"{name}.jpg"), file);
        Files.Replace(Path.Combine(folder, "Thumb", $"{name}.jpg"), small);
        return name;
    }

    /// <summary>Photos of the same second get a number.</summary>
    static string Free(string folder, string name)
    {
        string path = Path.Combine(folder, $"{name}.jpg");
        for (int i = 2; File.Exists(path); i++) path = Path.Combine(folder, $"{name}_{i}.jpg");
        return path;
    }
}
