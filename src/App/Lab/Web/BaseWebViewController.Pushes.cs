/*
 * Keeps the map of channels that the page has booked, and turns incoming values into script calls.
 * A booking stores the name of the page's function; Book also reads a first value and acknowledges
 * the message. Later values enter through UpdateSubscribedEvent, which checks the booking, and
 * OnReceiveSubscribedEvent, which sorts them to a method for their kind; Push then finds the
 * function and evaluates the call. Program output goes another way: it gathers in a list that the
 * FlushOutput task empties in batches.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;
using static Wheelhouse.Lab.Web.WebViewSubscribeEventType;

namespace Wheelhouse.Lab.Web;

/// <summary>The channels that a page has booked, and what is pushed on them.</summary>
public abstract partial class BaseWebViewController
{
    /// <summary>
    /// The pause between two batches, which allows about five calls of printMessage a second
    /// however much a program prints.
    /// </summary>
    const float OutputSeconds = 0.2f;
    const int LoggedLength = 200;

    /// <summary>The page's function for each channel; empty where the function is fixed.</summary>
    readonly Dictionary<WebViewSubscribeEventType, string> m_subscribedMap = [];
    /// <summary>
    /// Filled by OnGetScratchOutputInfo and emptied by FlushOutput, in the order of arrival.
    /// </summary>
    readonly List<ScratchOuputInfoParam> mScratchOutputInfos = [];

    WebViewConnectionType m_currentConnectType;

    /// <summary>The kind of link that the page was told last.</summary>
    public WebViewConnectionType CurrentConnectType
    {
        get => m_currentConnectType;
        set
        {
            // Stored before the hook runs, so that an override of OnConnectionTypeChanged reads
            // the new value. The hook also runs when the same value is set again.
            m_currentConnectType = value;
            OnConnectionTypeChanged(value);
        }
    }

    /// <summary>Books a channel. The first booking stays.</summary>
    public void SubscribeEvent(WebViewSubscribeEventType channel, string function = "") => m_subscribedMap.TryAdd(channel, function);

    /// <summary>
    /// A page that wants another function for a channel has to close it first, because TryAdd keeps
    /// the earlier name. Removing a channel that isn't booked does nothing.
    /// </summary>
    public void UnsubscribeEvent(WebViewSubscribeEventType channel) => m_subscribedMap.Remove(channel);

    /// <summary>Pushes a value on a channel; false when that is not booked.</summary>
    public bool UpdateSubscribedEvent(WebViewSubscribeEventType channel, object?[] args)
    {
        if (!m_subscribedMap.ContainsKey(channel)) return false;
        OnReceiveSubscribedEvent(channel, args);
        return true;
    }

    /// <summary>Books the channels that a page always gets.</summary>
    protected virtual void RegisterEvent() { }

    protected virtual void OnConnectionTypeChanged(WebViewConnectionType type) { }

    /// <summary>
    /// Chooses by the channel and by the exact types of the boxed arguments. A gamepad value of 80
    /// sent as an int doesn't match the long pattern, so nothing is pushed and nothing is logged.
    /// Further arguments at the end are ignored.
    /// </summary>
    protected virtual void OnReceiveSubscribedEvent(WebViewSubscribeEventType channel, object?[] args)
    {
        switch (channel, args)
        {
            case (RobotConnection, [bool connected, ..]): OnGetSystemConnection(connected); break;
            case (RobotConnectionType, [LinkMode mode, ..]): OnGetConnectionMode(mode); break;
            case (RobotBatteryPercent, [int percent, ..]): OnGetBatteryPercent(percent); break;
            case (GamePadBatteryPercent, [long percent, ..]): OnGetGamePadBatteryPercent(percent); break;
            case (RobotSignalQuality, [int quality, ..]): OnGetSignalQuality(quality); break;
            case (ToastInfo, [WebToastType type, string text, ..]): OnGetWebToast(type, text); break;
            // The text is taken as any object, so that output without a text still matches;
            // whatever isn't a string is passed on as null.
            case (OuputInfo, [ZylScratchInfoType type, ZylScratchInfoLevel level, var text, ..]):
                OnGetScratchOutputInfo(type, level, text as string);
                break;
            case (WebViewSubscribeEventType.OnReceiveDsp, [ZylScratchProject program, ..]): OnReceiveDsp(program); break;
            case (WebViewSubscribeEventType.OnEnterProgramList, _): OnEnterProgramList(); break;
        }
    }

    /// <summary>
    /// Any code type other than Python is named "Scratch" to the page.
    /// </summary>
    protected static VirtualWebAckDownloadDspMessage Received(ZylScratchProject program) =>
        new(program.GuidNum, program.CodeType == DspCodeType.Python ? "Python" : "Scratch");

    /// <summary>A text cut short for the log.</summary>
    protected static string Shortened(string text) => text[..Math.Min(text.Length, LoggedLength)];

    /// <param name="logged">Puts the script into the log, behind this text.</param>
    protected void Push(WebViewSubscribeEventType channel, long value, string? logged = null)
    {
        // Checked here as well as in UpdateSubscribedEvent, because values from Read and from
        // PushConnection arrive without passing that method. A value that comes after the page has
        // closed the channel is dropped here.
        if (!m_subscribedMap.TryGetValue(channel, out string? function)) return;
        if (logged is null) Evaluate(PageScripts.Call(function, value));
        else EvaluateLogged(logged, PageScripts.Call(function, value));
    }

    protected virtual void OnBookBattery(VirtualWebMessage message) =>
        Book(message, RobotBatteryPercent, ZylKeys.ZylVyrmekBatteryPowerPercent, value => OnGetBatteryPercent(value.IntValue));

    protected virtual void OnBookGamepad(VirtualWebMessage message) =>
        Book(message, GamePadBatteryPercent, ZylKeys.ZylVyrmekGamePadBatteryPercent, value => OnGetGamePadBatteryPercent(value.LongValue));

    protected virtual void OnBookWifiSignal(VirtualWebMessage message) =>
        Book(message, RobotSignalQuality, ZylKeys.ZylAirLinkSignalQuality, value => OnGetSignalQuality(value.IntValue));

    /// <summary>
    /// Only books and acknowledges; unlike the battery and signal channels, it reads no first
    /// value.
    /// </summary>
    protected virtual void OnBookCarStatus(VirtualWebMessage message)
    {
        if (message.PushFunction is not { } function) return;
        SubscribeEvent(ScratchExecutionState, function);
        ackMessageIfNeeded(message);
    }

    /// <summary>
    /// Books two channels with the same function. The link mode that Book reads ends in
    /// PushConnection, which pushes on RobotConnection, so that channel must be booked first. The
    /// acknowledgement is left to Book, so that the page gets just one.
    /// </summary>
    protected virtual void OnBookConnectStatus(VirtualWebMessage message)
    {
        if (message.PushFunction is not { } function) return;
        SubscribeEvent(RobotConnection, function);
        EventMachine.SendEvent(CommonEventID.Event_GetRobotIsConnect);
        Book(message, RobotConnectionType, ZylKeys.ZylWiFiLinkMode, value => OnGetConnectionMode((LinkMode)value.IntValue));
    }

    protected virtual void OnCloseBattery(VirtualWebMessage message) => UnsubscribeEvent(RobotBatteryPercent);
    protected virtual void OnCloseGamepad(VirtualWebMessage message) => UnsubscribeEvent(GamePadBatteryPercent);
    protected virtual void OnCloseWifiSignal(VirtualWebMessage message) => UnsubscribeEvent(RobotSignalQuality);
    protected virtual void OnCloseCarStatus(VirtualWebMessage message) => UnsubscribeEvent(ScratchExecutionState);

    /// <summary>
    /// Undoes both bookings of OnBookConnectStatus. With RobotConnection left in the map, link
    /// changes would still reach the page.
    /// </summary>
    protected virtual void OnCloseConnectStatus(VirtualWebMessage message)
    {
        UnsubscribeEvent(RobotConnection);
        UnsubscribeEvent(RobotConnectionType);
    }

    /// <summary>Books a channel and reads its first value.</summary>
    void Book(VirtualWebMessage message, WebViewSubscribeEventType channel, ZylKeys key, Action<ZylParamValue> push)
    {
        // Without a push function there is nothing to call later, so the message is neither booked
        // nor acknowledged.
        if (message.PushFunction is not { } function) return;
        SubscribeEvent(channel, function);
        // Comes after the booking, since Push would drop a value for a channel that isn't in the
        // map yet.
        Read(key, push);
        ackMessageIfNeeded(message);
    }

    /// <summary>
    /// The callback is skipped when the read fails or brings no value, so the page then hears
    /// nothing until the next push.
    /// </summary>
    static void Read(ZylKeys key, Action<ZylParamValue> use) => ZylCommandController.Instance.GetValueForKey(key, result =>
    {
        if (result is { Succeeded: true, Value: { } value }) use(value);
    });

    protected virtual void OnGetBatteryPercent(int percent) => Push(RobotBatteryPercent, percent);

    /// <summary>Tells the page the gamepad's battery. For a page, -1 is no gamepad.</summary>
    protected virtual void OnGetGamePadBatteryPercent(long percent) =>
        Push(GamePadBatteryPercent, percent > 0 ? percent : -1, logged: "js:");

    /// <summary>
    /// Turns a percentage into steps by integer division, with 0 kept for no signal: 1 to 19 give
    /// 1, 55 gives 55 / 20 + 1 = 3, and 100 gives 6.
    /// </summary>
    protected virtual void OnGetSignalQuality(int quality) => Push(RobotSignalQuality, quality == 0 ? 0 : quality / 20 + 1);

    /// <summary>
    /// A lost link is told at once. For a new one the mode is read first, because the page is told
    /// the kind of link and not just that there is one.
    /// </summary>
    protected virtual void OnGetSystemConnection(bool connected)
    {
        if (connected) Read(ZylKeys.ZylWiFiLinkMode, value => OnGetConnectionMode((LinkMode)value.IntValue));
        else PushConnection(WebViewConnectionType.NotConnected);
    }

    /// <summary>
    /// Every mode other than Station is reported as AP.
    /// </summary>
    protected virtual void OnGetConnectionMode(LinkMode mode) =>
        PushConnection(mode == LinkMode.Station ? WebViewConnectionType.Station : WebViewConnectionType.AP);

    void PushConnection(WebViewConnectionType type)
    {
        // Kept even when the push below is dropped for want of a booking.
        CurrentConnectType = type;
        Push(RobotConnection, (int)type, logged: $"lab : {GetType().FullName} update connection status : ");
    }

    /// <summary>
    /// Calls a function with a fixed name, so the booking only opens the channel and its stored
    /// function isn't used.
    /// </summary>
    protected virtual void OnGetWebToast(WebToastType type, string text) =>
        EvaluateLogged("lab : OnGetWebToast : ", PageScripts.Call("toast", new ToastInfoParam(type, text)));

    protected virtual void OnGetScratchOutputInfo(ZylScratchInfoType type, ZylScratchInfoLevel level, string? text) =>
        mScratchOutputInfos.Add(new((int)type, (int)level, text));

    protected virtual void OnReceiveDsp(ZylScratchProject program) =>
        EvaluateLogged("", PageScripts.Call("onReceiveDsp", new VirtualWebAckMessage(Received(program))));

    protected virtual void OnEnterProgramList() => EvaluateLogged("", PageScripts.Call("enterProgramList"));

    void OnInBackground(bool focused)
    {
        if (focused) Evaluate(PageScripts.Call("toastFailedInput"));
    }

    void EvaluateLogged(string prefix, string script)
    {
        Debuger.Log(prefix + script);
        Evaluate(script);
    }

    /// <summary>Sends a program's output in batches, so that a chatty one doesn't flood the page.</summary>
    IEnumerator<Wait> FlushOutput()
    {
        // Has no end of its own: it stops when Uninitialize deletes the coroutine tool that runs
        // it.
        while (true)
        {
            if (mScratchOutputInfos.Count > 0)
            {
                string script = PageScripts.Call("printMessage", mScratchOutputInfos);
                // Must follow the building of the script, which takes its text from this list.
                // Without it, each batch would repeat the earlier ones.
                mScratchOutputInfos.Clear();
                Debuger.Log(Shortened(script));
                Evaluate(script);
            }
            yield return Wait.Seconds(OutputSeconds);
        }
    }
}
