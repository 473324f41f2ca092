using Engine;

namespace Wheelhouse.Frame;

/// <summary>The root of a screen that <see cref="UIViewRoot"/> opens and closes.</summary>
public abstract class UIView : Component
{
    /// <summary>Whether the page beneath stays as it is, with its controls showing, while this one lies over it.</summary>
    public virtual bool IsSeeThrough => false;

    /// <summary>Keeps the message that stays at the screen's edge away until the page closes.</summary>
    protected void HideResidentMessage()
    {
        Toast.HideResidentMessage(true);
        AtEnd(static () => Toast.HideResidentMessage(false));
    }
}
