using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Lab.Web;

/// <summary>The lab's handle on a web view, which has a node of its own.</summary>
public sealed class ZylWebViewObject(string name)
{
    readonly WebView m_webViewObject = Application.Current.Scene.Root.AddChild(name).Add<WebView>();

    public WebView View => m_webViewObject;

    /// <param name="cb">Gets the page's messages.</param>
    /// <param name="ua">The user agent; empty for the browser's own.</param>
    /// <param name="ld">Gets the address of each page that has finished loading.</param>
    public void Init(Action<string> cb, bool transparent, string ua, Action<string> err, Action<string> ld)
    {
        m_webViewObject.Setup = PageSources.Setup(ua, transparent);
        m_webViewObject.Message += cb;
        m_webViewObject.LoadFailed += err;
        m_webViewObject.Loaded += ld;
    }

    /// <summary>Places the page by pixels from the edges of the screen.</summary>
    public void SetMargins(int left, int top, int right, int bottom) => m_webViewObject.Margins = (left, top, right, bottom);

    public void SetVisibility(bool v) => m_webViewObject.Node.Active = v;
    public bool GetVisibility() => m_webViewObject.Node.Active;
    public void LoadURL(string url) => m_webViewObject.Load(url);
    public void LoadHTML(string html, string baseUrl) => m_webViewObject.Load(baseUrl, html);
    public void EvaluateJS(string js) => m_webViewObject.Evaluate(js);
    public void SetParent(Node webviewParent) => m_webViewObject.Node.SetParent(webviewParent, keepPlace: false);
}
