using System.Globalization;
using Engine;
using Wheelhouse.Bridge;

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
        string time = string.Create(CultureInfo.InvariantCulture, $"qx_pic_{taken:yyyy_MM_dd_HH_mm_ss}"), path = Free(folder, time);
        Files.Replace(path, photo.ToJpeg());
        Files.Replace(path + ".thum.jpg", photo.Shrink(Small).ToJpeg());
        return new AlbumWriter(folder, Path.Combine(folder, "Thumb")).AddPhoto(photo);
    }

    /// <summary>Photos of the same second get a number.</summary>
    static string Free(string folder, string name)
    {
        string path = Path.Combine(folder, $"{name}.jpg");
        for (int i = 2; File.Exists(path); i++) path = Path.Combine(folder, $"{name}_{i}.jpg");
        return path;
    }
}
