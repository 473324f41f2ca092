namespace Wheelhouse.World;

/// <summary>Where a marker's board stands, and how high its centre is. It can be read along its forward axis and against it.</summary>
public readonly record struct BoardSpot(int Id, float X, float Z, float Turn, float Height);
