namespace Wheelhouse.World;

/// <summary>Where a marker's board stands, and how high its centre is. It can be read along its forward axis and against it.</summary>
/// <param name="IsSignposted">Whether a <see cref="Signpost"/> with its number hangs above it.</param>
public readonly record struct BoardSpot(int Id, float X, float Z, float Turn, float Height, bool IsSignposted = false);
