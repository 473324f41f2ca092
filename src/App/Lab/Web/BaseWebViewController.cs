using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;

namespace Wheelhouse.Lab.Web;

/// <summary>Owns one of the lab's web pages: loads and places it, takes its messages and replies to them.</summary>
public abstract partial class BaseWebViewController
{
    readonly VisualControlAbstraction m_virtualAbstraction = new();
    Node? webviewParentTran;

    protected ZylWebViewObject? m_webView;
    protected readonly IControl mController = ControllerFactory.Current;

    /// <summary>Runs this controller's tasks, until it is uninitialised.</summary>
    protected CoroutineTool Tasks { get; private set; } = null!;

    /// <summary>Whether the page holds changes that are not stored yet.</summary>
    public bool HasUnsaved { get; private set; }

    /// <summary>Whether an editor is open on the page.</summary>
    public bool IsEditing { get; private set; }

    public bool HasPicture => m_webView?.View.Pictures > 0;
    public bool IsFilled => m_webView?.View.IsFilled ?? false;

    public bool IsWebviewAnimating { get; set; }
    public WebViewAnimation AnimID { get; set; }

    static Scene Scene => Application.Current.Scene;

    /// <summary>Whether sizes follow the screen's width, as on one that is at most as wide as 16:9.</summary>
    public static bool matchWidthOrHeight => Scene.Screen.X * 9 <= Scene.Screen.Y * 16;

    /// <summary>The pixels right of the page when it shares the screen with the video.</summary>
    public static int DefaultRightMargin => matchWidthOrHeight ? (int)Scene.Screen.X * 63 / 160 : (int)Scene.Screen.Y * 7 / 10;

    public virtual void Initialize()
    {
        RegisterEvent();
        Tasks = CoroutineTool.CreateCoroutineTool(GetType().FullName!);
        Tasks.Run(FlushOutput());
        EventMachine.Register(LABEventID.Event_InBackground, OnInBackground);
        CreateWebView();
        LoadUrl();
    }

    public virtual void Uninitialize()
    {
        CoroutineTool.DeleteCoroutineTool(Tasks);
        EventMachine.Unregister(LABEventID.Event_InBackground, OnInBackground);
        m_virtualAbstraction.OnDestroyAbstraction();
        m_webView?.View.Node.DestroyNow();
    }

    /// <summary>Loads a page anew whose browser has died: it gets another chance each time it is opened.</summary>
    public void ReloadIfLost()
    {
        if (m_webView?.View.Loss is not null) LoadUrl();
    }

    public virtual void OnReceivedMessage(string address)
    {
        var message = new VirtualWebMessage(address);
        if (message.Scheme != "control") return;
        RelayMessage(message);
        m_virtualAbstraction.OnReceivedMessage(message);
    }

    /// <summary>Has an open editor store its changes at once, not in a moment. It counts as unsaved until the page has answered.</summary>
    public void SaveNow()
    {
        if (!IsEditing) return;
        HasUnsaved = true;
        Evaluate(PageScripts.Call("saveNow"));
    }

    public void SetVisibility(bool visible) => m_webView?.SetVisibility(visible);
    public bool GetVisibility() => m_webView?.GetVisibility() ?? false;
    public void SetMargins(int left, int top, int right, int bottom) => m_webView?.SetMargins(left, top, right, bottom);
    public void SetWebviewParent(Node parent)
    {
        if (m_webView is null) return;
        webviewParentTran = parent;
        m_webView.SetParent(parent);
    }

    /// <summary>Keeps the page on its parent, which a view is moving.</summary>
    public void updateAnimatingMargins()
    {
        if (webviewParentTran is not { Canvas.Unit: var unit } parent) return;
        int x = (int)(parent.Pos.X * unit), free = (int)Scene.Screen.X - (int)(parent.Width * unit), margin = DefaultRightMargin;
        switch (AnimID)
        {
            case WebViewAnimation.PageGrows: SetMargins(0, 0, free, 0); break;
            case WebViewAnimation.PageShrinks: SetMargins(0, 0, Math.Min(margin, free), 0); break;
            case WebViewAnimation.VideoGrows or WebViewAnimation.VideoShrinks:
                SetMargins(Math.Min(x, 0), 0, Math.Max(margin - x, margin), 0);
                break;
            default: Debuger.LogWarning("lab----->unkonwn AnimID"); break;
        }
    }

    /// <summary>The name of the web view's node.</summary>
    protected abstract string ViewName { get; }

    protected abstract void LoadUrl();

    protected abstract void OnPageLoaded();

    /// <summary>Called when the page has died while the user is looking at it.</summary>
    protected virtual void OnPageLost() =>
        LostPage.Prompt(m_webView!.View, static () => EventMachine.SendEvent(VirtualControlEvent.GoHome));

    protected void Evaluate(string script) => m_webView?.EvaluateJS(script);

    /// <summary>Replies with a record as it is. Like every reply, only to a message that asks for one.</summary>
    protected void Reply(VirtualWebMessage message, object record)
    {
        if (message.ReplyFunction is { } function) Evaluate(PageScripts.Call(function, record));
    }

    protected void AckMessage(VirtualWebMessage message, WebDataMessage data) => Reply(message, new VirtualWebAckMessage(data));
    protected void AckMessage(VirtualWebMessage message, WebAckErrorType error) =>
        Reply(message, new VirtualWebAckMessage(new(error), null));
    protected void ackMessageIfNeeded(VirtualWebMessage message) => Reply(message, new VirtualWebAckMessage());

    /// <summary>Replies to a message for which the page expects a text to parse.</summary>
    protected void AckParsed(VirtualWebMessage message, WebDataMessage data)
    {
        if (message.ReplyFunction is { } function) Evaluate(PageScripts.CallParsed(function, new VirtualWebAckMessage(data)));
    }

    /// <summary>Does something that may write a file. When that fails, the user and the page are told.</summary>
    protected bool TryWrite(VirtualWebMessage message, Action write)
    {
        if (ProgramWriting.Try(write)) return true;
        AckMessage(message, WebAckErrorType.GuidNotExist);
        return false;
    }

    /// <summary>An editor says 1 while it has unsaved work, 2 when all is stored, and 0 when it closes.</summary>
    void OnUnsaved(VirtualWebMessage message)
    {
        IsEditing = message["type"] != "0";
        HasUnsaved = message["type"] == "1";
    }

    void CreateWebView()
    {
        m_webView = new(ViewName);
        m_webView.Init(OnReceivedMessage, transparent: true, ua: "", static error => Debuger.Log($"CallOnError[{error}]"), address =>
        {
            Debuger.Log($"CallOnLoaded[{address}]");
            OnPageLoaded();
        });
        m_webView.View.Lost += () =>
        {
            IsEditing = false;
            HasUnsaved = false;
            OnPageLost();
        };
        m_webView.SetVisibility(false);
    }

    void RelayMessage(VirtualWebMessage message)
    {
        Debuger.Log($"lab: on receive web message + {message.Path}");
        if (HandlerOf(message.Path) is { } handler) TryWrite(message, () => handler(message));
    }
}
