namespace Engine;

/// <summary>Cuts off what lies below the node and outside its rectangle, for the eye and for pointers.</summary>
public sealed class Mask : Component;
