using System.Runtime.InteropServices;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Lab.Web;

/// <summary>The page on which the user writes to us. It gets the user's token, and what it should say about this machine.</summary>
public sealed class FeedbackModuleWebViewController : BaseWebViewController
{
    /// <summary>Seconds that the page's own scripts have to start before it gets the token.</summary>
    const float TokenSeconds = 0.3f;

    protected override string ViewName => "FeedbackModuleWebView";

    protected override void LoadUrl() => m_webView!.LoadURL(PageSources.Packaged(PageSources.Feedback));

    protected override void OnPageLoaded() => Tasks.Run(SendToken());

    protected override void OnGetSystemInfo(VirtualWebMessage message)
    {
        if (message.ReplyFunction is not { } function) return;
        string firmware = ZylPlayerPrefs.GetString(Common.FirmwareVersionKey) is { Length: > 0 } known ? known : "00.00.0000";
        string script = PageScripts.CallParsed(function,
            new FeedbackInfo(Application.Version, firmware, $"PC {RuntimeInformation.OSArchitecture}", RuntimeInformation.OSDescription));
        Evaluate(script);
        Debuger.Log($"feedback : system info :{script}");
    }

    IEnumerator<Wait> SendToken()
    {
        yield return Wait.Seconds(TokenSeconds);
        Evaluate(PageScripts.CallWithText("loadFeedBack", Token ?? ""));
    }
}
