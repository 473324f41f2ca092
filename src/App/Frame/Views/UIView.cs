using Engine;

namespace Wheelhouse.Frame;

/// <summary>The root of a screen that <see cref="UIViewRoot"/> opens and closes.</summary>
public abstract class UIView : Component;
