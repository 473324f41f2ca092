using Engine;
using Wheelhouse.Accounts;
using Wheelhouse.Bridge;
using Wheelhouse.Connection;
using Wheelhouse.Frame;
using Wheelhouse.Maintenance;
using static Wheelhouse.Tools.UpgradeState;

namespace Wheelhouse.Tools;

/// <summary>The tester's own copies of the releases, apart from the firmware system's cache.</summary>
public sealed partial class SystemUpgradeTestTool
{
    const float RequestSeconds = 30;

    readonly FirmwareCache files = new(FirmwareUpgradeDirectory);

    /// <summary>The modules of the chosen versions that have no file, and those among them that are on their way.</summary>
    readonly List<(string Version, FirmwareModule Module)> missing = [];
    readonly HashSet<string> downloading = [];
    FirmwareForms forms = null!;
    FrameTask? search;

    public static string FirmwareUpgradeDirectory => Common.DataPath + "TestFirewareUpgrade/";

    /// <summary>From old to new.</summary>
    public List<string> Versions { get; private set; } = [];

    public string mLowVersion { get; set; } = "0.0.0";
    public string mHighVersion { get; set; } = "0.0.0";

    static string Service => Configuration.Current.FirmwareFileService?.TrimEnd('/') ?? Configuration.Current.Address("firmware");
    string ListPath => files.Folder + "localverlist.verlist";

    /// <summary>To be called when the pair or the exchange mode has changed.</summary>
    public void OnChangeVersion()
    {
        missing.Clear();
        if (ReleaseOf(mLowVersion) is not { } low || ReleaseOf(mHighVersion) is not { } high) return;
        foreach (var release in mTwoVersionExchange && high.version != low.version ? [low, high] : new[] { low })
            missing.AddRange(release.Modules.Where(static one => !File.Exists(one.filename)).Select(one => (release.version, one)));
        mUpgradeState = missing is [] ? eWaitUpgrade : eWaitDownload;
    }

    public void OnClickDowload()
    {
        if (missing is []) return;   // a description is unreadable: no download would ever end the state
        mUpgradeState = eDownloading;
        foreach (var (version, module) in missing) Download(version, module);
    }

    /// <summary>Deletes a file of another size or digest. It reads the file, so it belongs beside the main thread.</summary>
    static bool KeepIfIntact(FirmwareModule module)
    {
        if (new FileInfo(module.filename) is not { Exists: true } file) return false;
        if (file.Length == module.size && FilesHelper.md5file(module.filename) == module.md5) return true;
        file.Delete();
        return false;
    }

    /// <summary>The tools may be opened before anybody has signed in, or without a network.</summary>
    void FindVersions()
    {
        var downloader = FirmwareDownlaodFile.Instance;
        downloader.ErrorComplete += OnDownloadEnded;
        AtEnd(() => downloader.ErrorComplete -= OnDownloadEnded);
        this.Bus(CommonEventID.Event_Logic_LoginSucess, StartOver);
        this.Bus(QXConnectionEvent.WiFiSSIDChange, StartOver);
        StartOver();
    }

    void StartOver()
    {
        if (mUpgradeState != eInit) return;
        forms = FirmwareForms.ForUser(Configuration.Current.FirmwareTestToken, "test");
        search?.Stop();
        search = Run(TestServerConect());
    }

    IEnumerator<Wait> TestServerConect()
    {
        ZylHttpReply? reply = null;
        yield return Ask(FirmwareForms.DiscoveryAddress, forms.Discovery());
        bool online = reply is not null;
        if (online)
        {
            if (!AccountManager.Instance.isLogin) yield break;
            yield return Ask($"{Service}/getfile/getallfile?need_upgrade_app=1", forms.VersionList(ZylLanguageType.zh));
            if (reply is null) yield break;
        }
        if (VersionFile.ParseVersionList(reply?.Text ?? FirmwareUtils.LoadFile(ListPath)) is not { } list)
        {
            if (online) Debuger.Log("解析版本文件出错");
            yield break;
        }
        if (reply is not null) Files.Replace(ListPath, reply.Bytes, flush: false);
        Versions = [.. list.Select(static entry => entry.product_version).OfType<string>()];

        foreach (string version in Versions)
        {
            if (online) yield return Ask($"{Service}/getfile/download", forms.Description(version));
            if (online ? reply is null : !File.Exists(files.SignaturePath(version))) yield break;
            if (reply is not null && FirmwareUtils.ParserCFGByContent(reply.Text, files.Folder)?.version == version)
                Files.Replace(files.SignaturePath(version), reply.Bytes, flush: false);
        }
        if (Versions is not [.., var low, var high]) yield break;
        (mLowVersion, mHighVersion) = (low, high);
        OnChangeVersion();

        Wait Ask(string address, (string, string)[] form)
        {
            bool answered = false;
            ZylHttpService.Send(FirmwareForms.Post(address, form), RequestSeconds, work =>
            {
                (reply, answered) = (work.Error is null ? work.Result : null, true);
                Debuger.Log(reply is null ? $"请求失败：code:0 error:{work.Error!.Message}"
                    : $"请求成功：code:{(int)reply.Status} data:{reply.Text}");
            });
            return Wait.Until(() => answered);
        }
    }

    FirmwareRelease? ReleaseOf(string version) => FirmwareUtils.ParserCFGByFileNmae(files.SignaturePath(version), files.Folder);

    void Download(string version, FirmwareModule module)
    {
        var handler = FirmwareDownlaodFile.Instance.StartDownload($"{Service}/getfile/firmware", module.filename,
            forms.Module(version, module));
        downloading.Add(module.filename);
        handler?.Complete += path =>
        {
            Debuger.Log($"下载完成，文件路径=>{path}");
            RunWork(() => KeepIfIntact(module), _ => OnDownloadEnded(path));
        };
    }

    /// <summary>What has failed or was damaged is missing again, and the next click fetches it.</summary>
    void OnDownloadEnded(string path)
    {
        if (!downloading.Remove(path) || downloading.Count > 0 || mUpgradeState != eDownloading) return;
        OnChangeVersion();
        if (mUpgradeState == eWaitUpgrade) Debuger.Log("固件下载完成");
    }
}
