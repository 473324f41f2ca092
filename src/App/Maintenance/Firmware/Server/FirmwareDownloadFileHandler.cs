using System.Net;
using Wheelhouse.Frame;
using Wheelhouse.Services;

namespace Wheelhouse.Maintenance;

/// <summary>One download into a ".temp" file, which continues after the bytes that are there. Its events come on the main thread.</summary>
public sealed class FirmwareDownloadFileHandler
{
    const float Seconds = 30;

    readonly string savePath, address;
    readonly (string, string)[] form;
    ZylHttpTransfer? transfer;

    /// <summary>Where the reply's bytes begin in the file, and where they end; written beside the main thread.</summary>
    long offset, announced;

    /// <summary>Whether the download can't become the file, because something else stands in its place.</summary>
    bool cantFinish;

    Action<long>? eventTotalLength, eventReceiveLength;
    Action<float>? eventProgress;
    Action<string>? eventComplete;

    internal FirmwareDownloadFileHandler(string address, string savePath, (string, string)[] form)
    {
        (this.address, this.savePath, this.form) = (address, savePath, form);
        DownedLength = offset = PresentLength(savePath);
    }

    /// <summary>The bytes of the whole file; 0 until the server has told it.</summary>
    public long ContentLength { get; private set; }

    public long DownedLength { get; private set; }

    public string FileName => Path.GetFileName(savePath);
    public string FileNameTemp => FileName + ".temp";
    public string DirectoryPath => Path.GetDirectoryName(savePath)!;

    /// <summary>Whether the download has brought bytes that can become the file.</summary>
    internal bool HasAdvanced => BroughtBytes && !cantFinish;

    internal bool IsStopped { get; private set; }

    bool BroughtBytes => transfer is { Received: > 0 };
    string TempPath => Path.Combine(DirectoryPath, FileNameTemp);

    public void RegisteReceiveTotalLengthBack(Action<long>? callback) => eventTotalLength += callback;

    public void RegisteProgressBack(Action<float>? callback) => eventProgress += callback;

    /// <summary>Adds a callback that is told by how much the file has grown; negative when the download had to start over.</summary>
    public void RegisteReceiveLength(Action<long>? callback) => eventReceiveLength += callback;

    /// <summary>Adds a callback that is told the path of the finished file.</summary>
    public void RegisteCompleteBack(Action<string>? callback) => eventComplete += callback;

    /// <summary>The bytes that earlier tries have left.</summary>
    public static long PresentLength(string savePath) => new FileInfo(savePath + ".temp") is { Exists: true } file ? file.Length : 0;

    /// <param name="ended">Told whether the file is complete, before <see cref="eventComplete"/>; not after a stop.</param>
    internal void Send(Action<bool> ended)
    {
        if (IsStopped) return;
        var request = FirmwareForms.Post(address, form);
        request.Headers.Range = new(offset, null);
        request.Headers.TransferEncodingChunked = true;
        transfer = ZylHttpService.Stream(request, Seconds, Open, work =>
        {
            if (IsStopped) return;
            Debuger.Log(work.Error?.Message ?? $"{(int)work.Result}");
            Report();
            if (work is { Error: null, Result: HttpStatusCode.RequestedRangeNotSatisfiable } && offset > 0)
            {
                offset = 0;   // the bytes that are there belong to another file
                Send(ended);
                return;
            }
            bool complete = work is { Error: null, Result: HttpStatusCode.OK or HttpStatusCode.PartialContent } && Finish();
            ended(complete);
            if (complete) eventComplete?.Invoke(savePath);
        });
    }

    internal void Stop()
    {
        IsStopped = true;
        transfer?.Stop();
    }

    /// <summary>Tells what has arrived since the last time.</summary>
    internal void Report()
    {
        long received = transfer?.Received ?? 0, length = Volatile.Read(ref offset) + received, total = Volatile.Read(ref announced);
        if (total != ContentLength) eventTotalLength?.Invoke(total);
        long grown = length - DownedLength;
        ContentLength = total;
        DownedLength = length;
        if (grown == 0) return;
        eventProgress?.Invoke(total > 0 ? (float)length / total : 0);
        eventReceiveLength?.Invoke(grown);
    }

    /// <summary>Beside the main thread. Null for a reply that is no part of the file, such as an error page.</summary>
    FileStream? Open(HttpResponseMessage reply)
    {
        var headers = reply.Content.Headers;
        if (reply.StatusCode == HttpStatusCode.OK) Volatile.Write(ref offset, 0);   // the server knows no ranges
        else if (reply.StatusCode != HttpStatusCode.PartialContent) return null;
        else if (headers.ContentRange?.From != offset) throw new HttpRequestException("The reply begins at another byte");
        Volatile.Write(ref announced, headers.ContentRange?.Length ?? offset + headers.ContentLength ?? 0);
        Directory.CreateDirectory(DirectoryPath);
        var mode = offset == 0 ? FileMode.Create : FileMode.Append;
        return new(TempPath, mode, FileAccess.Write, FileShare.None, bufferSize: 0);
    }

    bool Finish()
    {
        if (!BroughtBytes) Debuger.Log("没有获取到数据缓存！");
        if (DownedLength < ContentLength) return false;   // a server may send a range in pieces
        try
        {
            File.Move(TempPath, savePath, overwrite: true);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Debuger.LogWarning(File.Exists(TempPath) ? error.Message : "生成文件失败=>下载的文件不存在！");
            cantFinish = true;
            return false;
        }
    }
}
