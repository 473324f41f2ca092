using System.ComponentModel;

namespace Wheelhouse.Frame;

/// <summary>Opens pages in the system's browser.</summary>
public static class Links
{
    /// <summary>Opens an address in the system's browser; where there is none, a toast says so.</summary>
    public static void Open(Uri address)
    {
        var scene = Application.Current.Scene;
        if (scene.Platform.Window is not { } window) return;
        scene.Work(() =>
        {
            window.OpenAddress(address);
            return address;
        }, static opening =>
        {
            if (opening.Error is Win32Exception) Toast.Tell("lab_link_failed_toast", ToastSheme.Error);
            else if (opening.Error is { } error) Debuger.LogError($"A page can't be opened: {error.Message}");
        });
    }
}
