namespace Wheelhouse.Bridge;

/// <summary>A photo or a video of the album.</summary>
/// <param name="filePath">The whole file; that of a photo may be missing.</param>
/// <param name="thumbnailPath">A small picture of it.</param>
/// <param name="videoLength">In seconds.</param>
public sealed record AlbumFileEntity(bool isPicture, string fileName, string filePath, string thumbnailPath, int videoLength);
