using System.Net;
using System.Web;
using Engine;
using Wheelhouse;
using Wheelhouse.Services;

namespace App.Tests;

/// <summary>The real services of this machine, with a test listening in on the account service and spoiling its day.</summary>
public sealed class WatchedService : DelegatingHandler
{
    /// <param name="Operation">The end of the path: "user_login", "token", "vcode".</param>
    /// <param name="Form">The fields in their order, decoded: "email=a@b.org".</param>
    public sealed record Request(string Operation, string[] Form, Dictionary<string, string> Headers)
    {
        public string? this[string field] => Form.FirstOrDefault(one => one.StartsWith(field + "="))?[(field.Length + 1)..];
    }

    sealed class ShiftedClock(TimeProvider clock, Func<TimeSpan> shift) : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => clock.GetUtcNow() + shift();
    }

    /// <summary>The token of a returning user who never signed in here. It always counts as valid.</summary>
    public const string KeptToken = "kept";

    Scene scene = null!;
    AccountService accounts = null!;

    /// <summary>All that was asked, also when it got no answer.</summary>
    public List<Request> Requests { get; } = [];

    public string[] Operations => [.. Requests.Select(request => request.Operation)];

    /// <summary>The letters on the last captcha.</summary>
    public string Captcha => accounts.LastCaptcha!;

    /// <summary>The last code or password that was told in place of an SMS or a mail.</summary>
    public string Code { get; private set; } = "";

    /// <summary>Nothing answers.</summary>
    public bool Away { get; set; }

    /// <summary>So many seconds of engine time pass before each answer. The application waits ten.</summary>
    public float Delay { get; set; }

    /// <summary>Answers in place of the service.</summary>
    public (int Status, string Body)? Reply { get; set; }

    /// <summary>The one operation that is away, late or answered in its place; null for all.</summary>
    public string? Only { get; set; }

    /// <summary>How far the service's clock is ahead: a year, and all tokens have run out.</summary>
    public TimeSpan Ahead { get; set; }

    /// <summary>Quick hashes, a clock that can be put forward, and a copy of every code.</summary>
    internal AccountSettings Adjust(AccountSettings settings) => settings with
    {
        Rounds = 10,
        Clock = new ShiftedClock(settings.Clock, () => Ahead),
        Sms = code => settings.Sms(Code = code),
        Mail = password => settings.Mail(Code = password),
    };

    internal HttpMessageHandler Watch(LocalServices services)
    {
        (scene, InnerHandler, accounts) = (Application.Current.Scene, services, services.Get<AccountService>());
        return this;
    }

    /// <summary>The service is well again.</summary>
    public void Recover()
    {
        Away = false;
        Delay = 0;
        Reply = null;
        Only = null;
    }

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop)
    {
        bool spoilsQuestions = Only == "research" && request.RequestUri!.AbsolutePath == "/api/research";
        if (!request.RequestUri!.AbsolutePath.StartsWith("/apis/apprest/") && !spoilsQuestions) return await base.SendAsync(request, stop);
        string operation = request.RequestUri.Segments[^1];
        string form = request.Content is { } content ? await content.ReadAsStringAsync(stop) : request.RequestUri.Query.TrimStart('?');
        lock (Requests)
        {
            Requests.Add(new(operation, [.. form.Split('&').Select(field => HttpUtility.UrlDecode(field))],
                request.Headers.ToDictionary(header => header.Key, header => header.Value.Single())));
        }
        if (operation == "validate_token" && form.Split('&').Contains($"token={KeptToken}"))
            return new() { Content = new StringContent("""{"code":0}""") };
        if (Only is not null && Only != operation) return await base.SendAsync(request, stop);
        if (Away) throw new HttpRequestException("Connection refused");
        var reply = Reply is var (status, body)
            ? new HttpResponseMessage((HttpStatusCode)status) { Content = new StringContent(body) }
            : await base.SendAsync(request, stop);
        if (Delay > 0) await Pause(Delay);
        return reply;
    }

    /// <summary>The request doesn't count as work meanwhile, or the engine's clock would wait for it.</summary>
    Task Pause(float seconds)
    {
        var over = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        scene.Post(() => scene.Tasks.Run(Steps()));
        scene.CountWork(-1);
        return over.Task;

        IEnumerator<Wait> Steps()
        {
            yield return Wait.Seconds(seconds);
            scene.CountWork(1);
            over.SetResult();
        }
    }
}
