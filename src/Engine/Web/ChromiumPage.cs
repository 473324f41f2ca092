/*
 * Opens a tab, sends it commands in order and passes its events to the host. Start creates the
 * target, Attach gets a session for it and Prepare sends the settings; until the last of those is
 * answered, Send keeps commands in a queue, which then runs in the order they came. Chromium hands
 * the session's events to OnEvent. Replies and events arrive on the main thread, so the fields
 * they share have no lock. Lose and Dispose both end the page, but only Lose tells the host.
 */
using System.Text.Json;

namespace Engine;

/// <summary>One tab of <see cref="Chromium"/>. What it is told before the tab is ready waits for it.</summary>
sealed partial class ChromiumPage(WebPageSetup setup, IWebPageHost host, Action<ChromiumPage> closed) : IWebPage
{
    const string CopyFunction = "copyToHost";

    /// <summary>A headless browser has a clipboard of its own, so the page passes on what it copies.</summary>
    const string CopyScript = $$"""
        for (const type of ["copy", "cut"]) addEventListener(type, event => {
          const field = document.activeElement;
          const selected = field?.selectionStart == null ? `${getSelection()}`
              : field.value.slice(field.selectionStart, field.selectionEnd);
          const text = event.clipboardData?.getData("text/plain") || selected;
          if (text) {{CopyFunction}}(text);
        });
        """;

    readonly Queue<Action> waiting = [];
    DevToolsPipe? pipe;
    string? target;
    bool prepared, disposed;

    PageStream Pictures => field ??= new(this);

    public string? Session { get; private set; }
    public string Address { get; private set; } = "";

    public bool SendsPictures { set => Pictures.IsOn = value; }

    public void Start(DevToolsPipe browser)
    {
        pipe = browser;
        // Goes to the pipe directly, since Send would queue it until the tab is prepared.
        pipe.Send(null, "Target.createTarget", new { url = "about:blank", newWindow = true }, created => Attach(created?.Text("targetId")));
    }

    public void Load(string address, string? html = null)
    {
        // Kept until OnRequest sees the document's request; a Load without html clears markup that
        // was not used.
        givenDocument = html;
        Send("Page.navigate", new { url = address }, result =>
        {
            // A refused command has a null result and reports "no address"; an accepted one
            // reports its errorText, or nothing when it has none.
            if ((result is { } begun ? begun.Text("errorText") : "no address") is { } error) host.OnLoadError($"{error}: {address}");
        });
    }

    /// <summary>
    /// The result is raw JSON: a string arrives with its quotes, and true as the text that Paste
    /// compares with. It is null when the browser refuses or the script yields undefined.
    /// </summary>
    public void Evaluate(string script, Action<string?>? result = null) =>
        Send("Runtime.evaluate", new { expression = script, returnByValue = true },
            result is null ? null : reply => result(reply?.Member("result")?.Member("value")?.GetRawText()));

    public void Resize(int width, int height) => Pictures.Resize(width, height);

    public void OnEvent(string name, JsonElement details)
    {
        switch (name)
        {
            case "Page.screencastFrame":
                if (Pictures.Receive(details) is { } png) host.OnPicture(png);
                break;
            case "Runtime.bindingCalled" when details.Text("payload") is { } text:
                if (details.Text("name") == CopyFunction) host.OnCopied(text);
                else host.OnMessage(text);
                break;
            case "Page.frameRequestedNavigation" when details.Text("url") is { } address:
                if (address.StartsWith(WebPageSetup.MessagePrefix, StringComparison.Ordinal)) host.OnMessage(address);
                break;
            // Only the top frame has no parentId, so frames inside the page leave Address alone.
            case "Page.frameNavigated" when details.Member("frame") is { } frame && frame.Text("parentId") is null:
                Address = frame.Text("url") + frame.Text("urlFragment");
                break;
            case "Page.loadEventFired" when Address is not ("" or "about:blank"):
                // A screencast that was started while the document changed may never have sent its first picture
                Pictures.BeginAnew();
                host.OnLoaded(Address);
                break;
            // An open dialog would stop the page. Only leaving is agreed to.
            case "Page.javascriptDialogOpening":
                Send("Page.handleJavaScriptDialog", new { accept = details.Text("type") == "beforeunload" });
                break;
            case "Fetch.requestPaused": OnRequest(details); break;
            case "Inspector.targetCrashed": Lose("The page has crashed"); break;
        }
    }

    public void Lose(string reason)
    {
        if (disposed) return;
        // Comes first, so that the page is already off the browser's list when the host hears of
        // the loss.
        Dispose();
        host.OnLost(reason);
    }

    public void Dispose()
    {
        if (disposed) return;
        disposed = true;
        CloseTarget();
        closed(this);
    }

    void Attach(string? created)
    {
        target = created;
        // If the page was disposed while createTarget was under way, Dispose knew no target to
        // close, so it is closed now.
        if (disposed)
        {
            CloseTarget();
        }
        else
        {
            pipe!.Send(null, "Target.attachToTarget", new { targetId = target, flatten = true }, attached =>
            {
                Session = attached?.Text("sessionId");
                if (Session is null) Lose("The browser opens no page");
                else Prepare();
            });
        }
    }

    /// <summary>Different processes carry these out, so a navigation that didn't wait for all of them could overtake some.</summary>
    void Prepare()
    {
        int unanswered = 0;
        Require("Page.enable");
        Require("Runtime.enable");
        Require("Inspector.enable");
        Require("Runtime.addBinding", new { name = WebPageSetup.MessageFunction });
        Require("Runtime.addBinding", new { name = CopyFunction });
        Require("Page.addScriptToEvaluateOnNewDocument", new { source = CopyScript });
        Require("Emulation.setFocusEmulationEnabled", new { enabled = true });
        Require("Fetch.enable", new { patterns = interceptedRequests });
        if (setup.UserAgent != "") Require("Emulation.setUserAgentOverride", new { userAgent = setup.UserAgent });
        var (r, g, b, a) = setup.Ground;
        // The protocol takes alpha from 0 to 1 but the colours from 0 to 255, so an alpha of 255
        // becomes 1.
        Require("Emulation.setDefaultBackgroundColorOverride", new { color = new { r, g, b, a = a / 255f } });

        void Require(string method, object? parameters = null)
        {
            unanswered++;
            pipe!.Send(Session, method, parameters, _ =>
            {
                // Replies run only after Prepare has returned, so the count is complete before it
                // falls: of nine commands, the ninth reply makes it 0 and empties the queue. A
                // refusal counts as an answer too.
                prepared = --unanswered == 0;
                while (prepared && waiting.TryDequeue(out var send)) send();
            });
        }
    }

    void CloseTarget()
    {
        // Not through Send, which drops everything once the page is disposed.
        if (target is not null) pipe!.Send(null, "Target.closeTarget", new { targetId = target });
    }

    /// <summary>
    /// A queued command passes through here again, so it is dropped if the page was disposed
    /// meanwhile; a reply that arrives after Dispose is dropped as well.
    /// </summary>
    internal void Send(string method, object? parameters = null, Action<JsonElement?>? reply = null)
    {
        if (disposed) return;
        if (!prepared) waiting.Enqueue(() => Send(method, parameters, reply));
        else pipe!.Send(Session, method, parameters, reply is null ? null : result => { if (!disposed) reply(result); });
    }
}
