using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Maintenance;

/// <summary>Downloads files side by side, each path by one request at a time. What a failed one has brought is kept for the next.</summary>
public sealed class FirmwareDownlaodFile : Singleton<FirmwareDownlaodFile>
{
    const float LongestPause = 30;

    /// <summary>The tries in a row without a byte after which a file counts as not to be had.</summary>
    const int MostTries = 5;

    readonly Dictionary<string, FirmwareDownloadFileHandler> listRequest = [];

    /// <summary>How many tries in a row have brought nothing, by path.</summary>
    readonly Dictionary<string, int> fruitless = [];

    Action<string>? eventErrorComplete;

    /// <summary>Despite the name, it is told the path of each download that has failed.</summary>
    public void RegisteCompleteBack(Action<string>? callback) => eventErrorComplete += callback;

    public void UnRegisteCompleteBack(Action<string>? callback) => eventErrorComplete -= callback;

    public FirmwareDownloadFileHandler? HandlerOf(string savePath) => listRequest.GetValueOrDefault(savePath);

    public bool IsHopeless(string savePath) => fruitless.GetValueOrDefault(savePath) >= MostTries;

    /// <summary>Forgets what has failed, since the user wants it tried again.</summary>
    public void StartAnew() => fruitless.Clear();

    /// <summary>Starts a download; null when its path is being downloaded already.</summary>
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
        if (fruitless.TryGetValue(savePath, out int tries)) yield return Wait.Seconds(Math.Min(MathF.ScaleB(1, tries - 1), LongestPause));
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
        if (complete || handler.HasAdvanced) fruitless.Remove(savePath);
        else fruitless[savePath] = fruitless.GetValueOrDefault(savePath) + 1;
        if (complete) return;
        Debuger.Log("网络错误");
        eventErrorComplete?.Invoke(savePath);
    }
}
