using Wheelhouse.Frame;
using Wheelhouse.Services;

namespace Wheelhouse.Lab.Store;

/// <summary>Fetches the text of a program file from an address.</summary>
public static class DspDownloadHandler
{
    const float TimeoutSeconds = 2;

    /// <param name="successCallback">Gets the body of any reply, whatever its status.</param>
    /// <param name="failedCallback">Gets the status 0 when no reply came.</param>
    public static void DownloadDsp(string url, Action<string>? successCallback, Action<long>? failedCallback)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out var address) || address.Scheme is not ("http" or "https"))
        {
            Fail("no web address");
        }
        else
        {
            ZylHttpService.Send(new(HttpMethod.Get, address), TimeoutSeconds, work =>
            {
                if (work.Error is { } error)
                {
                    Fail(error.Message);
                }
                else
                {
                    Debuger.Log("lab: download dsp succeed.");
                    successCallback?.Invoke(work.Result.Text);
                }
            });
        }

        void Fail(string why)
        {
            Debuger.Log($"lab: download dsp failed.{why}");
            failedCallback?.Invoke(0);
        }
    }
}
