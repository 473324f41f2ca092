using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Lab.Web;

/// <summary>Tells the user why a web view is empty.</summary>
public static class LostPage
{
    /// <param name="back">Leads away from the view, once the user has read it.</param>
    public static void Prompt(WebView view, Action back)
    {
        Debuger.LogWarning($"lab : {view.Node.Name} has no page : {view.Loss}");
        string reason = view.Scene.Platform.Browser is not { } browser ? "lab_page_linux_only"
            : browser.IsInstalled(view.Setup!) ? "lab_page_lost"
            : "lab_page_no_browser";
        Prompts.Tell(reason, "lab_page_lost_title", back);
    }
}
