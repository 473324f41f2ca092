using Engine;

namespace Wheelhouse.Play;

/// <summary>Marks the place of a challenge in a scene. It does nothing.</summary>
public sealed class SystemChallenger : Component;
