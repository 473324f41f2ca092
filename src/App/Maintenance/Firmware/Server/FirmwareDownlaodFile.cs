using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Maintenance;

/// <summary>Downloads files side by side, each path by one request at a time. What a failed one has brought is kept for the next.</summary>
public sealed class FirmwareDownlaodFile : Singleton<FirmwareDownlaodFile>
{
    const float FirstPause = 1, LongestPause = 30;

    readonly Dictionary<string, FirmwareDownloadFileHandler> listRequest = [];

    /// <summary>The seconds to wait before the next try, for paths whose last try brought nothing.</summary>
    readonly Dictionary<string, float> pauses = [];

    Action<string>? eventErrorComplete;

    /// <summary>Despite the name, it is told the path of each download that has failed.</summary>
    public void RegisteCompleteBack(Action<string>? callback) => eventErrorComplete += callback;

    public void UnRegisteCompleteBack(Action<string>? callback) => eventErrorComplete -= callback;

    public FirmwareDownloadFileHandler? HandlerOf(string savePath) => listRequest.GetValueOrDefault(savePath);

    /// <summary>Null when this path is being downloaded already.</summary>
    public FirmwareDownloadFileHandler? StartDownload(string address, string savePath, (string Name, string Value)[] form)
    {
        if (listRequest.ContainsKey(savePath))
        {
            Debuger.Log($"下载列表已经存在路径=>{savePath}");
            return null;
        }
        var handler = listRequest[savePath] = new(address, savePath, form);
        Run(Download(savePath, handler));
        return handler;
    }

    public void StopDownload(string savePath)
    {
        if (listRequest.Remove(savePath, out var handler)) handler.Stop();
        else Debuger.Log($"不存在下载的请求=>{savePath}");
    }

    protected override void OnCreate() => Node.Name = "FirmwardDownloadFile";

    protected override void OnDestroy()
    {
        foreach (var handler in listRequest.Values) handler.Stop();
        listRequest.Clear();
        base.OnDestroy();
    }

    IEnumerator<Wait> Download(string savePath, FirmwareDownloadFileHandler handler)
    {
        if (pauses.TryGetValue(savePath, out float pause)) yield return Wait.Seconds(pause);
        handler.Send(complete => OnEnded(savePath, handler, complete));
        yield return Wait.Frame;   // the caller has yet to listen
        while (HandlerOf(savePath) == handler)
        {
            handler.Report();
            yield return Wait.Frame;
        }
    }

    void OnEnded(string savePath, FirmwareDownloadFileHandler handler, bool complete)
    {
        listRequest.Remove(savePath);
        if (complete || handler.BroughtBytes) pauses.Remove(savePath);
        else pauses[savePath] = Math.Clamp(2 * pauses.GetValueOrDefault(savePath), FirstPause, LongestPause);
        if (complete) return;
        Debuger.Log("网络错误");
        eventErrorComplete?.Invoke(savePath);
    }
}
