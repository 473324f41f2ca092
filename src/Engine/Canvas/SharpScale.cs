namespace Engine;

/// <summary>
/// Has its node and all below it drawn for the node's scale, where they would be stretched and blur.
/// For a scale that stays: each new one draws every character and corner anew.
/// </summary>
public sealed class SharpScale : Component;
