using System.Buffers.Binary;
using System.Text.Json;

namespace Engine;

/// <summary>One tab of <see cref="Chromium"/>. What it is told before the tab is ready waits for it.</summary>
sealed partial class ChromiumPage(WebPageSetup setup, IWebPageHost host, Action<ChromiumPage> closed) : IWebPage
{
    const string CopyFunction = "copyToHost";

    /// <summary>Each takes a frame or longer. A page that still refuses after ten seconds will never be seen.</summary>
    const int MostRefusals = 600;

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

    /// <summary>How often the pictures are begun anew for one size of the page.</summary>
    const int MostRenewals = 4;

    readonly Queue<Action> waiting = [];
    DevToolsPipe? pipe;
    string? target;
    (int Width, int Height) size, wantedSize;
    (int Width, int Height)? picturedSize;
    int renewals;
    bool prepared, resizing, sendsPictures, renewing, disposed;

    public string? Session { get; private set; }
    public string Address { get; private set; } = "";

    public bool SendsPictures
    {
        set
        {
            if (sendsPictures == value) return;
            sendsPictures = value;
            if (value) StartScreencast();
            else Send("Page.stopScreencast");
        }
    }

    public void Start(DevToolsPipe browser)
    {
        pipe = browser;
        pipe.Send(null, "Target.createTarget", new { url = "about:blank", newWindow = true }, created => Attach(created?.Text("targetId")));
    }

    public void Load(string address, string? html = null)
    {
        givenDocument = html;
        Send("Page.navigate", new { url = address }, result =>
        {
            if ((result is { } begun ? begun.Text("errorText") : "no address") is { } error) host.OnLoadError($"{error}: {address}");
        });
    }

    public void Evaluate(string script, Action<string?>? result = null) =>
        Send("Runtime.evaluate", new { expression = script, returnByValue = true },
            result is null ? null : reply => result(reply?.Member("result")?.Member("value")?.GetRawText()));

    /// <summary>A page that is still laying itself out skips the sizes in between.</summary>
    public void Resize(int width, int height)
    {
        wantedSize = (width, height);
        if (resizing || size == wantedSize) return;
        resizing = true;
        size = wantedSize;
        renewals = 0;
        // The screencast ignores any other scale factor
        Send("Emulation.setDeviceMetricsOverride", new { width, height, deviceScaleFactor = 1, mobile = false }, _ =>
        {
            resizing = false;
            Resize(wantedSize.Width, wantedSize.Height);
            RenewOldPicture();
        });
    }

    public void OnEvent(string name, JsonElement details)
    {
        switch (name)
        {
            case "Page.screencastFrame":
                Send("Page.screencastFrameAck", new { sessionId = details.Member("sessionId") });
                byte[] png = details.GetProperty("data").GetBytesFromBase64();
                picturedSize = SizeOf(png);
                if (picturedSize == size || renewals == MostRenewals || !IsSqueezed(details)) host.OnPicture(png);
                RenewOldPicture();
                break;
            case "Runtime.bindingCalled" when details.Text("payload") is { } text:
                if (details.Text("name") == CopyFunction) host.OnCopied(text);
                else host.OnMessage(text);
                break;
            case "Page.frameRequestedNavigation" when details.Text("url") is { } address:
                if (address.StartsWith(WebPageSetup.MessagePrefix, StringComparison.Ordinal)) host.OnMessage(address);
                break;
            case "Page.frameNavigated" when details.Member("frame") is { } frame && frame.Text("parentId") is null:
                Address = frame.Text("url") + frame.Text("urlFragment");
                break;
            case "Page.loadEventFired" when Address is not ("" or "about:blank"):
                // A screencast that was started while the document changed may never have sent its first picture
                RestartScreencast();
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

    /// <summary>The browser may come to rest on a picture of an earlier size. It sends a new one when it begins anew.</summary>
    void RenewOldPicture()
    {
        if (resizing || renewing || picturedSize is not { } pictured || pictured == size || renewals == MostRenewals) return;
        renewals++;
        RestartScreencast();
    }

    void RestartScreencast()
    {
        if (!sendsPictures) return;
        renewing = true;
        Send("Page.stopScreencast", reply: _ => StartScreencast());
    }

    /// <summary>The browser refuses while one document replaces another, so it is asked again.</summary>
    void StartScreencast(int refusals = 0)
    {
        if (!sendsPictures || disposed) return;
        if (refusals == MostRefusals)
        {
            Lose("The page shows no pictures");
            return;
        }
        // Where pictures are acknowledged late, the browser drops some; the last one counts. Older browsers don't know that wish.
        Send("Page.startScreencast", new { format = "png", sendLastFrame = true }, started =>
        {
            renewing = false;
            if (started is null) StartScreencast(refusals + 1);
        });
    }

    /// <summary>While its size changes, a page may be squeezed into a picture of another shape. A better one follows.</summary>
    bool IsSqueezed(JsonElement frame) => frame.Member("metadata") is { } page && picturedSize is var (width, height)
        && (page.Member("deviceWidth")?.GetDouble(), page.Member("deviceHeight")?.GetDouble()) != (width, height);

    /// <summary>A PNG's size stands in its first chunk.</summary>
    static (int Width, int Height)? SizeOf(byte[] png) =>
        png.Length < 24 ? null : (BinaryPrimitives.ReadInt32BigEndian(png.AsSpan(16)), BinaryPrimitives.ReadInt32BigEndian(png.AsSpan(20)));

    void Attach(string? created)
    {
        target = created;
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
        Require("Emulation.setDefaultBackgroundColorOverride", new { color = new { r, g, b, a = a / 255f } });

        void Require(string method, object? parameters = null)
        {
            unanswered++;
            pipe!.Send(Session, method, parameters, _ =>
            {
                prepared = --unanswered == 0;
                while (prepared && waiting.TryDequeue(out var send)) send();
            });
        }
    }

    void CloseTarget()
    {
        if (target is not null) pipe!.Send(null, "Target.closeTarget", new { targetId = target });
    }

    void Send(string method, object? parameters = null, Action<JsonElement?>? reply = null)
    {
        if (disposed) return;
        if (!prepared) waiting.Enqueue(() => Send(method, parameters, reply));
        else pipe!.Send(Session, method, parameters, reply is null ? null : result => { if (!disposed) reply(result); });
    }
}
