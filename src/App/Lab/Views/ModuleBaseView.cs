using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Web;
using static Wheelhouse.Frame.ModuleType;

namespace Wheelhouse.Lab.Views;

/// <summary>
/// A web page of the lab, with the robot's video and values beside it. This part answers the page and the views above it.
/// </summary>
/// <param name="back">What the page sends when it returns to its own menu, which needs the whole screen.</param>
public abstract partial class ModuleBaseView(WebPageType page, VirtualControlEvent back) : Component, ICancel
{
    const float SecondLookSeconds = 0.1f;

    [At("LabWorkPanel/CodePage/Left/webpage")] readonly Node webPage = null!;
    [At("LabWorkPanel/CodePage/Left/webpage/Waiting")] readonly Node waiting = null!;
    [At("MaskBg")] readonly Node mask = null!;

    /// <summary>Whether the page was visible when each of the views opened that hide it now.</summary>
    readonly Stack<bool> webviewStstusStack = [];
    VirtualControlManager hub = null!;
    Subscriptions whileShown = null!;

    /// <summary>Escape from the panels beside the page gives the keys back to it.</summary>
    public void Cancel() => Scene.Focus.Set(null);

    protected override void OnCreate()
    {
        hub = VirtualControlManager.Instance!;
        whileShown = new(ControllerFactory.Current);
        fpvButton.Click += OnFPVScreenExpandButtonClick;
        LogSizes();
    }

    protected override void OnEnable()
    {
        whileShown.Bus(VirtualControlEvent.GoHome, OnGoHome);
        whileShown.Bus(VirtualControlEvent.toggleWebPageFullScreen, OnWebPageExpandButtonClick);
        whileShown.Bus(VirtualControlEvent.GoConnectCar, OnGoConnectCar);
        whileShown.Bus(VirtualControlEvent.RunBlock, static () => Debuger.Log("lab----->开始运行代码"));
        whileShown.Bus(VirtualControlEvent.Stop, static () => Debuger.Log("lab----->停止运行代码"));
        whileShown.Bus(CommonEventID.Event_UIView_Open, OnUIViewOpen);
        whileShown.Bus(CommonEventID.Event_UIView_Close, OnUIViewClose);
        whileShown.Bus(back, OnWebPageBackButtonClick);
        webviewStstusStack.Clear();
        mask.Active = false;
        hub.LoadWebPageWithType(page, 0, 0, 0, 0, webPage);
        ResetLayout();
    }

    protected override void OnDisable()
    {
        whileShown.Dispose();
        EndAnimation();
        Toast.ToastAction = null;
    }

    static bool HidesPage(ModuleType view) =>
        view is MT_InfoShow or MT_QXConnection or MT_FirmwareUpgrade or MT_GamePadStatus or MT_MotorAddress or MT_Tutorial;

    /// <summary>The page shows the toasts, as long as it can be seen.</summary>
    void RouteToasts() => Toast.ToastAction = isFPVFullScreen || webviewStstusStack.Count > 0 ? null : hub.WebToast;

    void OnGoHome()
    {
        hub.SetVisibility(false);
        Node.Active = false;
    }

    static void OnGoConnectCar()
    {
        Debuger.Log("lab----->网页上的连接按钮被点击");
        if (!UIViewRoot.ViewIsExist(MT_QXConnection)) CommonEvents.OpenView(MT_QXConnection);
    }

    protected virtual void OnWebPageBackButtonClick()
    {
        Debuger.Log("lab----->网页上返回按钮被点击,返回的还是网页");
        Expand("PlayAnim1");
        Run(LookAgain());

        IEnumerator<Wait> LookAgain()
        {
            yield return Wait.Seconds(SecondLookSeconds);
            Expand("PlayAnim2");
        }

        void Expand(string step)
        {
            if (isWebPageFullScreen) return;
            Debuger.Log($"OnWebPageBackButtonClick {step}");
            SetWebPageFullScreenDirect(true);
        }
    }

    void OnUIViewOpen(ModuleType view)
    {
        Debuger.Log($"lab----->OnUIViewOpen，moduletype:{view}");
        if (!HidesPage(view)) return;
        mask.Active = true;
        webviewStstusStack.Push(hub.GetVisbility());
        hub.SetVisibility(false);
        RouteToasts();
    }

    void OnUIViewClose(ModuleType view)
    {
        Debuger.Log($"lab----->OnUIViewClose，moduletype:{view}");
        if (!HidesPage(view)) return;
        if (webviewStstusStack.TryPop(out bool visible)) hub.SetVisibility(visible);
        mask.Active = webviewStstusStack.Count > 0;
        RouteToasts();
    }
}
