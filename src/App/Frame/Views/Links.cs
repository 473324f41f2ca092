using System.ComponentModel;

namespace Wheelhouse.Frame;

/// <summary>Opens pages in the system's browser.</summary>
public static class Links
{
    /// <summary>Opens an address in the system's browser; where there is none, a toast says so.</summary>
    public static void Open(Uri address)
    {
        try { Application.Current.Scene.Platform.Window?.OpenAddress(address); }
        catch (Win32Exception) { Toast.Tell("lab_link_failed_toast", ToastSheme.Error); }
    }
}
