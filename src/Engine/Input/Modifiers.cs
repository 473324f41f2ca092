namespace Engine;

/// <summary>What was held at the moment a key went down; by the end of that frame it may have been let go.</summary>
/// <param name="Control">Or the Command key, where there is one.</param>
public readonly record struct Modifiers(bool Shift, bool Control);
