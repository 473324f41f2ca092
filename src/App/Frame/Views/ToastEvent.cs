namespace Wheelhouse.Frame;

/// <summary>What the toast view is told about messages that are there already.</summary>
public enum ToastEvent
{
    ClearResidentToast,

    /// <summary>[bool hide]</summary>
    HideResidentToast,

    /// <summary>What is shown and what waits has been overtaken by what the user does.</summary>
    DropToasts,
}
