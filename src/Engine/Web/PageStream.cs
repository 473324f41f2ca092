using System.Buffers.Binary;
using System.Text.Json;

namespace Engine;

/// <summary>
/// The pictures of a page, in the size that it was last asked for. While that changes, the browser may squeeze the page into a picture
/// of another shape, or come to rest on one of an earlier size; then the stream begins anew.
/// </summary>
sealed class PageStream(ChromiumPage page)
{
    /// <summary>Each takes a frame or longer. A page that still refuses after ten seconds will never be seen.</summary>
    const int MostRefusals = 600;

    /// <summary>How often the stream begins anew for one size of the page.</summary>
    const int MostTries = 4;

    (int Width, int Height) wanted, asked;
    (int Width, int Height)? received;
    int tries, unanswered;

    public bool IsOn
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (value) Begin();
            else page.Send("Page.stopScreencast");
        }
    }

    /// <summary>A page that is still laying itself out skips the sizes in between.</summary>
    public void Resize(int width, int height)
    {
        wanted = (width, height);
        Adjust();
    }

    /// <summary>Takes a picture from the browser. Null where a better one follows.</summary>
    public byte[]? Receive(JsonElement frame)
    {
        page.Send("Page.screencastFrameAck", new { sessionId = frame.Member("sessionId") });
        byte[] png = frame.GetProperty("data").GetBytesFromBase64();
        received = SizeOf(png);
        bool isShown = received == asked || tries == MostTries || !IsSqueezed(frame);
        Adjust();
        return isShown ? png : null;
    }

    public void BeginAnew()
    {
        if (IsOn) Ask("Page.stopScreencast", null, _ => Begin());
    }

    /// <summary>The browser refuses while one document replaces another, so it is asked again.</summary>
    void Begin(int refusals = 0)
    {
        if (!IsOn) return;
        received = null;
        if (refusals == MostRefusals)
        {
            page.Lose("The page shows no pictures");
            return;
        }
        // Where pictures are acknowledged late, the browser drops some; the last one counts. Older browsers don't know that wish.
        Ask("Page.startScreencast", new { format = "png", sendLastFrame = true }, started =>
        {
            if (started is null) Begin(refusals + 1);
        });
    }

    /// <summary>Brings the page to its size, then the pictures to that of the page.</summary>
    void Adjust()
    {
        if (unanswered > 0) return;
        if (asked != wanted)
        {
            asked = wanted;
            tries = 0;
            var (width, height) = asked;
            // The screencast ignores any other scale factor
            Ask("Emulation.setDeviceMetricsOverride", new { width, height, deviceScaleFactor = 1, mobile = false });
        }
        else if (IsOn && received is { } size && size != asked && tries < MostTries)
        {
            tries++;
            BeginAnew();
        }
    }

    void Ask(string method, object? parameters, Action<JsonElement?>? answered = null)
    {
        unanswered++;
        page.Send(method, parameters, answer =>
        {
            unanswered--;
            answered?.Invoke(answer);
            Adjust();
        });
    }

    bool IsSqueezed(JsonElement frame) => frame.Member("metadata") is { } shown && received is var (width, height)
        && (shown.Member("deviceWidth")?.GetDouble(), shown.Member("deviceHeight")?.GetDouble()) != (width, height);

    /// <summary>A PNG's size stands in its first chunk.</summary>
    static (int Width, int Height)? SizeOf(byte[] png) =>
        png.Length < 24 ? null : (BinaryPrimitives.ReadInt32BigEndian(png.AsSpan(16)), BinaryPrimitives.ReadInt32BigEndian(png.AsSpan(20)));
}
