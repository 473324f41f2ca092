namespace Wheelhouse.Frame;

/// <summary>What the toast view is told about the message that stays.</summary>
public enum ToastEvent
{
    ClearResidentToast,

    /// <summary>[bool hide]</summary>
    HideResidentToast,
}
