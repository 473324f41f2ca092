using Engine;
using Wheelhouse.Accounts;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Web;

namespace Wheelhouse.Maintenance;

/// <summary>The feedback web page over the whole screen. It has a hub of its own, so the page and its browser end with the view.</summary>
public sealed class ViewFeedBack() : TransientView(ModuleType.MT_FeedBack), ICancel
{
    [At(".")] readonly VirtualControlManager hub = null!;
    [At("FeedBackWebView")] readonly Node pane = null!;

    /// <summary>Escape goes to the page once that has loaded; until then it must lead out as well.</summary>
    public void Cancel() => Close();

    protected override void OnCreate()
    {
        base.OnCreate();
        this.Bus(VirtualControlEvent.GoHome, OnGoHome);
        this.Bus(VirtualControlEvent.loginExpired, OnLoginExpired);
        HideResidentMessage();
    }

    protected override void OnStart() => hub.LoadWebPageWithType(WebPageType.FeedbackPage, 0, 0, 0, 0, pane);

    void OnGoHome() => Close();

    void OnLoginExpired()
    {
        AccountManager.Instance.DeleteModelsInFileAndMemory();
        EventMachine.SendEvent(CommonEventID.Event_Logic_TokenInvalid);
        Close();
    }
}
