using Engine;

namespace Wheelhouse.Frame;

/// <summary>Stands on something that no toast may cover, such as a card: while it shows, toasts hang at the screen's upper edge.</summary>
public sealed class ToastGuard : Component
{
    sealed class Guards : List<ToastGuard>;

    /// <summary>Whether the node fills the screen up to its upper edge. Then toasts wait until it has gone.</summary>
    public bool Whole { get; set; }

    /// <summary>Whether a toast would cover something at its usual place.</summary>
    internal static bool IsCard => Shown.Count > 0;

    /// <summary>Whether a toast would cover something wherever it hung.</summary>
    internal static bool IsWhole => Shown.Exists(static guard => guard.Whole);

    static Guards Shown => Application.Current.Part<Guards>();

    protected override void OnEnable() => Shown.Add(this);
    protected override void OnDisable() => Shown.Remove(this);
}
