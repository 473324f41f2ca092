using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Lab.Web;

/// <summary>The lab's handle on a web view, which has a node of its own.</summary>
public sealed class ZylWebViewObject(string name)
{
    public WebView View { get; } = Application.Current.Scene.Root.AddChild(name).Add<WebView>();

    /// <param name="cb">Gets the page's messages.</param>
    /// <param name="ua">The user agent; empty for the browser's own.</param>
    /// <param name="ld">Gets the address of each page that has finished loading.</param>
    public void Init(Action<string> cb, bool transparent, string ua, Action<string> err, Action<string> ld)
    {
        View.Setup = PageSources.Setup(ua, transparent);
        View.Message += cb;
        View.LoadFailed += err;
        View.Loaded += ld;
    }

    /// <summary>Pixels from the edges of the screen.</summary>
    public void SetMargins(int left, int top, int right, int bottom) => View.Margins = (left, top, right, bottom);

    public void SetVisibility(bool v) => View.Node.Active = v;
    public bool GetVisibility() => View.Node.Active;
    public void LoadURL(string url) => View.Load(url);
    public void LoadHTML(string html, string baseUrl) => View.Load(baseUrl, html);
    public void EvaluateJS(string js) => View.Evaluate(js);
    public void SetParent(Node webviewParent) => View.Node.SetParent(webviewParent, keepPlace: false);
}
