using Wheelhouse.World;

namespace Wheelhouse.Control;

/// <summary>A shot that hits at once, and is seen for a tenth of a second.</summary>
public abstract class VirtualBulletBase() : TimedEffect(0.1f);
