/*
 * Shows the packaged story page in a web view under the app's own bar. Creation builds the user
 * agent, wires the page's events and starts the load. When a load completes, the loading screen
 * stays until the page has drawn something new or two seconds have passed. A lost page leads to a
 * prompt that is given the way back to the menu.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Web;

namespace Wheelhouse.Lab.Views;

/// <summary>The robot's story: a web page below a bar. The page can ask for nothing.</summary>
public sealed class ViewDrama : UIView
{
    /// <summary>How long the loading page stays at most for the first sight of the story.</summary>
    const float LongestWait = 2;

    [At("Page")] readonly WebView webViewObject = null!;

    protected override void OnCreate() => LoadWebView();

    /// <summary>
    /// Set again on each update, because the bar's height follows the screen's width.
    /// </summary>
    protected override void OnUpdate(float seconds) => webViewObject.Margins = (0, TopBar.Pixels, 0, 0);

    void LoadWebView()
    {
        string userAgent = $"{ZylControllerManager.Instance.GetNativeController().GetWebviewUserAgent()} vyrmek-android";
        Debuger.Log($"UserAgent: {userAgent}");
        webViewObject.Setup = PageSources.Setup(userAgent, transparent: false);
        webViewObject.Message += LogError;
        webViewObject.LoadFailed += LogError;
        webViewObject.Loaded += OnLoaded;
        webViewObject.Lost += () => LostPage.Prompt(webViewObject, BackToMenu);
        webViewObject.Margins = (0, TopBar.Pixels, 0, 0);
        webViewObject.Load(PageSources.Packaged(PageSources.Story));
    }

    void OnLoaded(string address)
    {
        Debuger.Log($"CallOnLoaded[{address}]");
        // Taken before the wait, so that only a picture drawn after the load ends it.
        int before = webViewObject.Pictures;
        double end = Scene.Time + LongestWait;
        Run(EndLoading());

        IEnumerator<Wait> EndLoading()
        {
            yield return Wait.Until(() => webViewObject.Pictures > before || Scene.Time >= end);
            Loading.SetValue(1);
        }
    }

    static void LogError(string text) => Debuger.Log($"CallOnError[{text}]");

    void BackToMenu() => EventMachine.SendEvent(CommonEventID.Event_Logic_EnterMenu);
}
