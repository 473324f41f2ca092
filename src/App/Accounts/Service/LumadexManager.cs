using Engine;
using Wheelhouse.Frame;
using Wheelhouse.Services;

namespace Wheelhouse.Accounts;

/// <summary>Carries requests to the account service, any number at once. Each ends in one of its callbacks, on the main thread.</summary>
public sealed class LumadexManager : SceneSingleton<LumadexManager>
{
    /// <summary>Seconds until a request is given up: on the network, and by the scene's clock, which a test can move.</summary>
    const float Patience = 10;

    /// <summary>What a result code means, for the user.</summary>
    public static string ErrorCodeToMessage(int code)
    {
        if (code == 0) return "sucess";
        string text = Languages.GetTextByKey(FormattableString.Invariant($"account_err_code_{code}"));
        if (!text.StartsWith("key:", StringComparison.Ordinal)) return text;
        Debuger.LogError($"UnSuported ErrorCode:{code}");
        return LumadexError.Network.message;
    }

    protected override void OnCreate() => UserCenterManager.Init();

    /// <param name="start">Never called: a request starts before this returns.</param>
    /// <param name="success">Gets every answer, whatever its HTTP status and its code.</param>
    /// <param name="failure">Is told when none came.</param>
    public void doAccountRequest(ZylLumadexRequestObject asked, Action? start, Action<ZylResponse>? success, Action<LumadexError>? failure)
    {
        if (asked.request.ToMessage() is { } message) Run(IDoAccountRequest(asked.request, message, success, failure));
        else Debuger.LogError($"not supported request method:{asked.request.method}");
    }

    /// <summary>Fetches a picture. An answer that holds none is a failure.</summary>
    public void GetImage(string address, Action<Bitmap>? completion, Action<LumadexError>? failure) =>
        Run(IGetImage(address, completion, failure));

    IEnumerator<Wait> IDoAccountRequest(
        ZylRequest request, HttpRequestMessage message, Action<ZylResponse>? success, Action<LumadexError>? failure) =>
        Exchange(message, failure, answer =>
        {
            var reply = new ZylResponse(answer.Text);
            Debuger.Log($"{request.url}:{reply.ForLog(request)}");
            success?.Invoke(reply);
        });

    IEnumerator<Wait> IGetImage(string address, Action<Bitmap>? completion, Action<LumadexError>? failure) =>
        Exchange(new(HttpMethod.Get, address), failure, answer => Scene.Work(
            () => answer.Succeeded ? Bitmap.Read(answer.Bytes) : null,
            picture =>
            {
                if (picture is { Error: null, Result: { } bitmap }) completion?.Invoke(bitmap);
                else failure?.Invoke(LumadexError.Network);
            }));

    IEnumerator<Wait> Exchange(HttpRequestMessage message, Action<LumadexError>? failure, Action<ZylHttpReply> answered)
    {
        var work = ZylHttpService.Send(message, Patience, static _ => { });
        var clock = Scene.Platform.Clock;
        long start = clock.GetTimestamp();
        yield return Wait.Until(() => work.Done || clock.GetElapsedTime(start).TotalSeconds >= Patience);
        if (work is { Done: true, Error: null })
        {
            answered(work.Result);
        }
        else
        {
            Debuger.Log($"请求失败：code:-1 error:{work.Error?.GetBaseException().Message ?? "Request timeout"}");
            failure?.Invoke(LumadexError.Network);
        }
    }
}
