using System.Globalization;
using System.Net;
using System.Text;

namespace Wheelhouse.Frame;

/// <summary>
/// Announces a short text to everyone on the local network, or hears who does.
/// It hears this machine's own address too, so that two programs on it find each other.
/// </summary>
public sealed class LANBroadcastService : SceneSingleton<LANBroadcastService>
{
    enum enuState { NotActive, Searching, Announcing }

    readonly record struct ReceivedMessage(string strIP, string strInfo);

    const float fIntervalMessageSending = 1;

    readonly Configuration configuration = Configuration.Current;
    readonly Queue<ReceivedMessage> lstReceivedMessages = [];
    enuState currentState;
    ZylUDPServer? objUDPClient;
    Action<string, string>? delWhenServerFound;
    double fTimeLastMessageSent;

    /// <summary>What the service did last, for display.</summary>
    public string Message { get; private set; } = "";

    /// <summary>What is announced, in ASCII.</summary>
    public string Info { get; set; } = "";

    /// <summary>What the searcher does when it gives up and hosts. It is only kept here: the searcher alone decides when.</summary>
    public Action? delWhenServerMustStarted { get; private set; }

    /// <summary>A number to rank machines by: the address without its dots, so 10.0.0.7 gives 10007.</summary>
    public static long ScoreOfIP(string address) => long.Parse(address.Replace(".", ""), CultureInfo.InvariantCulture);

    /// <summary>Announces once a second, unless the port can't be had.</summary>
    public bool StartAnnounceBroadCasting() => StartBroadcastingSession() && StartAnnouncing();

    /// <summary>Tells the address and the text of every announcement, unless the port can't be had.</summary>
    public bool StartSearchBroadCasting(Action<string, string> found, Action? mustStart = null)
    {
        delWhenServerFound = found;
        delWhenServerMustStarted = mustStart;
        return StartBroadcastingSession() && StartSearching();
    }

    // These four leave the port as it is: without an open one, nothing starts
    public bool StartAnnouncing() => Enter(enuState.Announcing, "Announcing we are a server...");
    public bool StartSearching() => Enter(enuState.Searching, "Searching for other players...");
    public void StopAnnouncing() => Enter(enuState.NotActive, "Announcements stopped.");
    public void StopSearching() => Enter(enuState.NotActive, "Search stopped.");

    /// <summary>Ends announcing or searching, and closes the port.</summary>
    public void StopBroadCasting()
    {
        if (currentState == enuState.Announcing) StopAnnouncing();
        else if (currentState == enuState.Searching) StopSearching();
        objUDPClient?.MessageHandler = null;   // datagrams may be on their way to the main thread
        objUDPClient?.Stop();
        objUDPClient = null;
    }

    protected override void OnUpdate(float seconds)
    {
        if (currentState == enuState.Announcing && Scene.Time > fTimeLastMessageSent + fIntervalMessageSending)
        {
            objUDPClient!.SendDataTo(configuration.Everyone, configuration.AnnouncementPort, Encoding.ASCII.GetBytes(Info));
            fTimeLastMessageSent = Scene.Time;
        }
        while (lstReceivedMessages.TryDequeue(out var heard))
        {
            Message = "We will join";
            delWhenServerFound?.Invoke(heard.strIP, heard.strInfo);
        }
    }

    protected override void OnDestroy() => StopBroadCasting();

    bool StartBroadcastingSession()
    {
        StopBroadCasting();
        objUDPClient = new(configuration.AnnouncementPort, longest: ushort.MaxValue) { MessageHandler = EndAsyncReceive };
        fTimeLastMessageSent = Scene.Time;
        return objUDPClient.Start();
    }

    bool Enter(enuState state, string message)
    {
        if (objUDPClient is null && state != enuState.NotActive) return false;
        lstReceivedMessages.Clear();
        currentState = state;
        Message = message;
        return true;
    }

    void EndAsyncReceive(int errorCode, byte[] data, IPAddress source)
    {
        if (errorCode == ZylUDPServer.Error) StopBroadCasting();
        else if (currentState == enuState.Searching) lstReceivedMessages.Enqueue(new(source.ToString(), Encoding.ASCII.GetString(data)));
    }
}
