using Engine;
using Wheelhouse.Accounts;
using Wheelhouse.Connection;
using Wheelhouse.Frame;
using Wheelhouse.Maintenance;
using Wheelhouse.Services;
using static Wheelhouse.Tools.UpgradeState;

namespace Wheelhouse.Tools;

/// <summary>The tester's own copies of the releases, apart from the firmware system's cache.</summary>
public sealed partial class SystemUpgradeTestTool
{
    const float RequestSeconds = 30;

    readonly FirmwareCache mFiles = new(FirmwareUpgradeDirectory);

    /// <summary>The modules of the two chosen versions that have no file, and the paths of those that are on their way.</summary>
    List<FirmwareModule> mLowNeedDownModulList = [], mHighNeedDownModulList = [];
    List<VersionFile> mVersionFileList = [];
    readonly HashSet<string> mDownloading = [];
    FirmwareForms mForms = null!;
    FrameTask? mSearch;

    public static string FirmwareUpgradeDirectory => Common.DataPath + "TestFirewareUpgrade/";

    /// <summary>The versions that the server offers, from old to new.</summary>
    public List<string> Versions => [.. mVersionFileList.Select(static entry => entry.product_version).OfType<string>()];

    public string mLowVersion { get; set; } = "0.0.0";
    public string mHighVersion { get; set; } = "0.0.0";

    /// <summary>The version that takes turns with the low one. Without exchange the low version is the only one.</summary>
    string OtherVersion => mTwoVersionExchange ? mHighVersion : mLowVersion;

    static string Service => Configuration.Current.FirmwareFileService?.TrimEnd('/') ?? Configuration.Current.Address("firmware");
    string ListPath => mFiles.Folder + "localverlist.verlist";
    bool LacksModules => mLowNeedDownModulList.Count + mHighNeedDownModulList.Count > 0;

    /// <summary>Takes over another pair of versions or another exchange mode. Call it after the change.</summary>
    public void OnChangeVersion() => UpdateNeedDowload();

    public void OnClickDowload()
    {
        if (!LacksModules) return;   // a description is unreadable: no download would ever end the state
        mUpgradeState = eDownloading;
        foreach (var module in mLowNeedDownModulList) Download(mLowVersion, module);
        foreach (var module in mHighNeedDownModulList) Download(mHighVersion, module);
    }

    void UpdateNeedDowload()
    {
        mLowNeedDownModulList = [];
        mHighNeedDownModulList = [];
        if (ReleaseOf(mLowVersion) is not { } low || ReleaseOf(OtherVersion) is not { } high) return;
        mLowNeedDownModulList = Missing(low);
        if (high.version != low.version) mHighNeedDownModulList = Missing(high);
        mUpgradeState = LacksModules ? eWaitDownload : eWaitUpgrade;

        static List<FirmwareModule> Missing(FirmwareRelease release) =>
            [.. release.mModuleList.Where(static module => !File.Exists(module.filename))];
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
        downloader.RegisteCompleteBack(OnDownloadEnded);
        AtEnd(() => downloader.UnRegisteCompleteBack(OnDownloadEnded));
        this.Bus(CommonEventID.Event_Logic_LoginSucess, StartOver);
        this.Bus(QXConnectionEvent.WiFiSSIDChange, StartOver);
        this.Bus(FUEventID.Event_NetChange, StartOver);   // a cable has no Wi-Fi name that could change
        StartOver();
    }

    void StartOver()
    {
        if (mUpgradeState != eInit) return;
        mForms = FirmwareForms.ForUser(Configuration.Current.FirmwareTestToken, "test");
        mSearch?.Stop();
        mSearch = Run(TestServerConect());
    }

    IEnumerator<Wait> TestServerConect()
    {
        bool online = false;
        yield return Ask(FirmwareForms.DiscoveryAddress, mForms.Discovery(), _ => online = true);
        foreach (var wait in GoToGetVersionList(online)) yield return wait;
    }

    /// <summary>Offline, it makes do with what an earlier run has left.</summary>
    IEnumerable<Wait> GoToGetVersionList(bool online)
    {
        if (online) return AccountManager.Instance.isLogin ? GetVersionList() : [];
        mVersionFileList = VersionFile.ParseVersionList(FirmwareUtils.LoadFile(ListPath)) ?? [];
        if (Versions.TrueForAll(version => File.Exists(mFiles.SignaturePath(version)))) InitVersionListUI();
        return [];
    }

    IEnumerable<Wait> GetVersionList()
    {
        ZylHttpReply? reply = null;
        yield return Ask($"{Service}/getfile/getallfile?need_upgrade_app=1", mForms.VersionList(ZylLanguageType.zh), got => reply = got);
        if (reply is null) yield break;
        if (VersionFile.ParseVersionList(reply.Text) is not { } list)
        {
            Debuger.Log("解析版本文件出错");
            yield break;
        }
        Files.Replace(ListPath, reply.Bytes, flush: false);
        mVersionFileList = list;
        foreach (var wait in GetSetverCFG()) yield return wait;
    }

    IEnumerable<Wait> GetSetverCFG()
    {
        foreach (string version in Versions)
        {
            ZylHttpReply? reply = null;
            yield return Ask($"{Service}/getfile/download", mForms.Description(version), got => reply = got);
            if (reply is null) yield break;
            if (FirmwareUtils.ParserCFGByContent(reply.Text, mFiles.Folder)?.version == version)
                Files.Replace(mFiles.SignaturePath(version), reply.Bytes, flush: false);
        }
        InitVersionListUI();
    }

    /// <summary>Chooses the two newest versions.</summary>
    void InitVersionListUI()
    {
        if (Versions is not [.., var low, var high]) return;
        mLowVersion = low;
        mHighVersion = high;
        UpdateNeedDowload();
    }

    /// <param name="replied">Not called when no reply comes.</param>
    static Wait Ask(string address, (string, string)[] form, Action<ZylHttpReply> replied)
    {
        bool ended = false;
        ZylHttpService.Send(FirmwareForms.Post(address, form), RequestSeconds, work =>
        {
            ended = true;
            Debuger.Log(work.Error is { } error ? $"请求失败：code:0 error:{error.Message}"
                : $"请求成功：code:{(int)work.Result.Status} data:{work.Result.Text}");
            if (work.Error is null) replied(work.Result);
        });
        return Wait.Until(() => ended);
    }

    FirmwareRelease? ReleaseOf(string version) => FirmwareUtils.ParserCFGByFileNmae(mFiles.SignaturePath(version), mFiles.Folder);

    void Download(string version, FirmwareModule module)
    {
        var handler = FirmwareDownlaodFile.Instance.StartDownload($"{Service}/getfile/firmware", module.filename,
            mForms.Module(version, module));
        mDownloading.Add(module.filename);
        handler?.RegisteCompleteBack(_ => mudulesigComplete(module));
    }

    void mudulesigComplete(FirmwareModule module)
    {
        Debuger.Log($"下载完成，文件路径=>{module.filename}");
        RunWork(() => KeepIfIntact(module), _ => OnDownloadEnded(module.filename));
    }

    /// <summary>What has failed or was damaged is missing again, and the next click fetches it.</summary>
    void OnDownloadEnded(string path)
    {
        if (!mDownloading.Remove(path) || mDownloading.Count > 0 || mUpgradeState != eDownloading) return;
        UpdateNeedDowload();
        if (mUpgradeState == eWaitUpgrade) Debuger.Log("固件下载完成");
    }
}
