using Engine;

namespace Wheelhouse.Frame;

/// <summary>The root of a screen that <see cref="UIViewRoot"/> opens and closes.</summary>
public abstract class UIView : Component
{
    /// <summary>Whether the page beneath stays as it is, with its controls showing, while this one lies over it.</summary>
    public virtual bool IsSeeThrough => false;
}
