namespace Engine;

/// <summary>What was held at the moment of a key. By the end of a slow frame it may have been let go.</summary>
public readonly record struct Modifiers(bool Shift, bool Control);
