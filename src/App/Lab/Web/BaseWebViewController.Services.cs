/*
 * Answers the requests that the application can meet for any page: sounds, language, notch height,
 * token, hint counters, analytics and log lines. The handlers are reached through HandlerOf and
 * work directly on the application's services, keeping no state here. Data goes back through Reply
 * as a record or through AckParsed as a text to parse, and both stay silent when the message names
 * no reply function.
 */
using Wheelhouse.Accounts;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;

namespace Wheelhouse.Lab.Web;

/// <summary>What the application does for every page.</summary>
public abstract partial class BaseWebViewController
{
    const float SoundVolume = 0.5f;

    /// <summary>The robot's notes: two octaves from the pitch of the piano's sound.</summary>
    const int LowestNote = 100, HighestNote = 124;

    static ZylNativeController Native => ZylControllerManager.Instance.GetNativeController();

    /// <summary>The user's token; null when nobody is signed in, and for a page that must not have it. It is never logged.</summary>
    protected string? Token => PageSources.MayHaveToken(m_webView!.View.Address) ? AccountManager.Instance.GetCurrentToken() : null;

    protected virtual void OnPlayAudio(VirtualWebMessage message)
    {
        // Without an id nothing is played and nothing is acknowledged.
        if (message["id"] is not { } id) return;
        var sounds = Application.Current.Part<Sounds>();
        // Ids 100 to 124 are notes, played as 0 to 24 semitones above the piano's sound; 112 is 12
        // semitones, one octave up. Other ids go to SoundOf, and one that it doesn't know plays
        // nothing but is still acknowledged.
        if (message.Number("id") is >= LowestNote and <= HighestNote and var note)
            sounds.Play("piano", SoundVolume, semitones: note - LowestNote);
        else if (SoundOf(id) is { } sound) sounds.Play(sound, SoundVolume);
        ackMessageIfNeeded(message);
    }

    static string? SoundOf(string id) => id switch
    {
        "1" => "tap",
        "2" => "page_in",
        "3" => "toast",
        "4" => "toggle_on",   // blocks snap together
        "5" => "back",   // a block is deleted
        _ => null,
    };

    // The views do these two, when they hear of the message on the bus
    protected virtual void OnGoConnect(VirtualWebMessage message) => ackMessageIfNeeded(message);
    protected virtual void OnToggeleWebPageFullScreen(VirtualWebMessage message) => ackMessageIfNeeded(message);

    protected virtual void OnGetLanguage(VirtualWebMessage message) =>
        AckParsed(message, new VirtualWebAckGetLanguageMessage((int)Languages.CurrentLanguageType));

    protected virtual void OnGetNotchHeight(VirtualWebMessage message) =>
        AckParsed(message, new VirtualWebAckGetNotchHeightMessage(Native.GetNotchHeight() / 2));

    protected virtual void OnResetNoviceGuide(VirtualWebMessage message) => TakeCounter(message, StatisticType.ResetNoviceGuide);

    protected virtual void OnResetNoviceProgram(VirtualWebMessage message) => TakeCounter(message, StatisticType.ResetNoviceProgram);

    /// <summary>A page learns once that the user wants its hints again.</summary>
    void TakeCounter(VirtualWebMessage message, StatisticType counter)
    {
        // Reading the counter also clears it, so a message that can't be answered must leave it
        // alone, or the user's wish would be lost untold.
        if (message.ReplyFunction is null) return;
        int value = StatisticManager.GetStatisticValue(counter);
        StatisticManager.Set(counter, 0);
        AckParsed(message, new VirtualWebAckResetNoviceGuideMessage(value));
    }

    /// <summary>
    /// Replies even when the token is null, so the page isn't left waiting. It must not go through
    /// EvaluateLogged, which would write the token into the log.
    /// </summary>
    protected virtual void OnGetToken(VirtualWebMessage message) => Reply(message, new TokenParam(Token));

    protected virtual void OnDspIntoLab(VirtualWebMessage message) => Native.OpenFileDialog();

    /// <summary>
    /// Type "0" hides the window and "1" shows it; any other type does nothing, and the page gets
    /// no reply.
    /// </summary>
    protected virtual void OnRunInBackground(VirtualWebMessage message)
    {
        if (message["type"] == "0") Native.HideWindow();
        else if (message["type"] == "1") Native.ShowWindow();
    }

    protected virtual void OnLogEvent(VirtualWebMessage message) => PageAnalytics.Send(message);
    protected virtual void OnLogEventWithDictionary(VirtualWebMessage message) => PageAnalytics.SendWithDictionary(message);
    protected virtual void OnLogEventWithList(VirtualWebMessage message) => PageAnalytics.SendWithList(message);
    protected virtual void OnLogEventBegin(VirtualWebMessage message) => PageAnalytics.SendBegin(message);
    protected virtual void OnLogEventEnd(VirtualWebMessage message) => PageAnalytics.SendEnd(message);

    protected virtual void OnDebugLog(VirtualWebMessage message)
    {
        if (message["content"] is not { } content) return;
        string line = $"[Web View Log] : {content}";
        // A missing or unreadable level counts as 0, a plain line. A level outside 0 to 2, such as
        // 3, writes nothing.
        switch (message.Number("level") ?? 0)
        {
            case 0: Debuger.Log(line); break;
            case 1: Debuger.LogWarning(line); break;
            case 2: Debuger.LogError(line); break;
        }
    }
}
