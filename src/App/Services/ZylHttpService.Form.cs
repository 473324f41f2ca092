using System.Net;
using System.Net.Http.Headers;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Services;

public sealed partial class ZylHttpService(string address)
{
    const float TimeoutSeconds = 10;

    readonly CoroutineTool runner = CoroutineTool.CreateCoroutineTool($"ZylHttpService{Application.Current.Part<Shared>().Count++}");
    FrameTask? sending;

    /// <summary>The form's fields.</summary>
    public Dictionary<string, string> SendParams { get; set; } = [];

    // Headers, sent when they are set
    public string? ContentType { get; set; }
    public string? Signature { get; set; }

    // The caller's own notes: a form is always posted
    public string Method { get; set; } = "POST";
    public string? Tag { get; set; }

    /// <summary>Called once for each start, with the reply or with what went wrong. Replies are logged: fetch no secret this way.</summary>
    public Action<ZylHttpService, ZylHttpError, string>? OnHttpCompleted { get; set; }

    public bool IsRunning => sending is { Done: false };

    public void Start()
    {
        if (!IsRunning) sending = runner.Run(Post());
    }

    public void Stop()
    {
        if (IsRunning) Complete(ZylHttpError.RequestCanceled, "Service Canceled");
    }

    /// <summary>Ends it for good, without a report.</summary>
    public void Destroy()
    {
        sending?.Stop();
        CoroutineTool.DeleteCoroutineTool(runner);
    }

    IEnumerator<Wait> Post()
    {
        var request = new HttpRequestMessage(HttpMethod.Post, address) { Content = new FormUrlEncodedContent(SendParams) };
        if (ContentType is not null) request.Content.Headers.ContentType = MediaTypeHeaderValue.Parse(ContentType);
        if (!string.IsNullOrEmpty(Signature)) request.Headers.Add("Signature", Signature);
        var work = Send(request, TimeoutSeconds);
        yield return Wait.For(work);
        var (error, text) = Outcome(work);
        if (error == ZylHttpError.None) Debuger.Log($"ZylHttpService: Get Result: {text}");
        Complete(error, text);
    }

    static (ZylHttpError, string) Outcome(Work<ZylHttpReply> work) => work.Error switch
    {
        HttpRequestException or IOException or OperationCanceledException => (ZylHttpError.NetworkError, work.Error.Message),
        not null => (ZylHttpError.Unknown, "Unknow Error!"),
        _ when work.Result.Status == HttpStatusCode.InternalServerError => (ZylHttpError.ServerError, "Server Error."),
        _ when !work.Result.Succeeded => (ZylHttpError.HttpError, $"HTTP {(int)work.Result.Status}"),
        _ => (ZylHttpError.None, work.Result.Text),
    };

    /// <summary>Idle first, so that the callback can start it again.</summary>
    void Complete(ZylHttpError error, string text)
    {
        sending!.Stop();
        OnHttpCompleted?.Invoke(this, error, text);
    }
}
