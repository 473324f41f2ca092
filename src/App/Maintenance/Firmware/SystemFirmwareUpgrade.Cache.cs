using Wheelhouse.Frame;
using static Wheelhouse.Frame.FUEventID;

namespace Wheelhouse.Maintenance;

/// <summary>Brings the server's release into the cache.</summary>
public partial class SystemFirmwareUpgrade
{
    readonly FirmwareDownlaodFile mDownloader = FirmwareDownlaodFile.Instance;
    /// <summary>The modules that are still to be downloaded, the smallest first.</summary>
    List<FirmwareModule> mNeedDownModulList = [];
    long mHadDownTotalSize;
    bool mIsCheckingCache, mStartTestServerConnect;

    internal FirmwareCache Cache { get; } = new(FirmwareCache.FirmwareUpgradeDirectory);
    internal FirmwareServerClient Server { get; }
    internal FirmwareRelease mServerFirmwareRelease { get; set; } = FirmwareRelease.None;
    internal FirmwareRelease mAppFirmwareRelease { get; private set; } = FirmwareRelease.None;

    /// <summary>
    /// A module was damaged, or not to be had. It is fetched again only on a click, or a bad server would be asked for ever.
    /// </summary>
    internal bool DownLoadSigFileCheckFaild { get; set; }

    /// <summary>How many bytes of the server's release are here.</summary>
    internal long Downloaded => mHadDownTotalSize;

    /// <summary>How many bytes the server's release has in all, as of the last request for its modules.</summary>
    internal int mNeedDownTotalSize { get; private set; }

    /// <summary>Deletes the cache, under both names that its folder can have, and checks anew. False while its files are in use.</summary>
    public bool DeleteCaches()
    {
        if (IsUpgrading || mIsCheckingCache || State is FirmwareUpgradeState.Downloading or FirmwareUpgradeState.UpLoadtoDevice)
            return false;
        foreach (string folder in (string[])[Common.DataPath + "FirewareUpgrade/", Cache.Folder])
            if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
        if (mIsLogin) ChangeState(FirmwareUpgradeState.Initialize);
        return true;
    }

    /// <summary>Sends an event whose last four values tell of a release.</summary>
    internal void SendRelease(FUEventID key, FirmwareRelease release, params ReadOnlySpan<object?> first) =>
        EventMachine.SendEvent(key, [.. first, release.version, release.Size, release.from, Server.GetReleaseNote()]);

    internal void UpdateWaitDownInfo() => SendRelease(Event_UIUpdateWaitDownInfo, mServerFirmwareRelease);

    internal void UpdateWaitInstallInfo() => SendRelease(Event_UIUpdateWaitInstallInfo, mAppFirmwareRelease, mBatteryPowerPercent);

    internal void LoadServerCfg()
    {
        Debuger.Log($"NetworkReachability: {mNetworkState}");
        Server.LoadServerCfg(OnServerChecked);
    }

    /// <summary>Checks the cache, which ends with <see cref="Event_AppCacheCfgFinish"/>.</summary>
    internal void LoadLolcalCfg()
    {
        if (mIsCheckingCache) return;
        mIsCheckingCache = true;
        Application.Current.Scene.Work(Cache.Check, work =>
        {
            mIsCheckingCache = false;
            if (work.Error is { } error) Debuger.LogWarning($"The firmware cache can't be checked: {error.Message}");
            OnCacheChecked(work.Error is null ? work.Result : new(null, IsDamaged: true, []));
        });
    }

    /// <summary>Whether the server answers, but not one of the missing modules can be had.</summary>
    internal bool IsDownloadHopeless =>
        mNeedDownModulList.Count > 0 && mNeedDownModulList.TrueForAll(module => mDownloader.IsHopeless(module.filename));

    internal void ForgetFailedDownloads() => mDownloader.StartAnew();

    /// <summary>Requests the missing modules, smallest first. It ends with <see cref="Event_DownloadFinih"/>.</summary>
    internal void StartDownoadSig()
    {
        CalculateNeedDownModule();
        Debuger.Log("开始下载固件");
        if (mNeedDownModulList.Count == 0) EventMachine.SendEvent(Event_DownloadFinih);
        else if (Server.Endpoint("firm") is { } address) DownloadSIG(address);
    }

    void DownloadSIG(string address)
    {
        var forms = FirmwareForms.Current;
        foreach (var module in mNeedDownModulList)
        {
            var handler = mDownloader.StartDownload(address, module.filename, forms.Module(mServerFirmwareRelease.version, module));
            handler?.RegisteReceiveLength(ReceiveData);
            handler?.RegisteCompleteBack(mudulesigComplete);
        }
    }

    void ReceiveData(long bytes) => mHadDownTotalSize += bytes;

    void OnServerChecked(FirmwareRelease? release)
    {
        mServerFirmwareRelease = release is null ? mServerFirmwareRelease with { isValid = false } : release with { isValid = true };
        if (release is not null && release.version != mAppFirmwareRelease.version)
            SetAppRelease(FirmwareRelease.None);   // its files are gone
        EventMachine.SendEvent(Event_GetServerCfgFinish, release is null ? CheckingState.CheckFailed : CheckingState.CheckSuccece);
    }

    void OnCacheChecked(FirmwareCache.Contents contents)
    {
        SetAppRelease(contents.Release ?? FirmwareRelease.None);
        DownLoadSigFileCheckFaild |= contents.IsDamaged;
        // Only a new server check brings the description back; a download would find nothing missing, over and over
        if (mAppFirmwareRelease.version != mServerFirmwareRelease.version || contents.Release is null)
            mServerFirmwareRelease = mServerFirmwareRelease with { isValid = false };
        foreach (var (language, list) in contents.Lists) Server.SetVersionList(language, list);
        EventMachine.SendEvent(Event_AppCacheCfgFinish);
    }

    /// <summary>The settings show its version and offer its file for the gamepad.</summary>
    void SetAppRelease(FirmwareRelease release)
    {
        mAppFirmwareRelease = release;
        AnnounceCacheVersion();
        mGamePad.UpdateGamePadVersionInfo();
    }

    void AnnounceCacheVersion() => EventMachine.SendEvent(Event_UIUpdateAppCacheVersion,
        mAppFirmwareRelease.isValid ? mAppFirmwareRelease.version : FirmwareRelease.NoVersion);

    void CalculateNeedDownModule()
    {
        mNeedDownModulList =
            [.. mServerFirmwareRelease.mModuleList.Where(module => !File.Exists(module.filename)).OrderBy(module => module.size)];
        mNeedDownTotalSize = mServerFirmwareRelease.Size;
        // A running download will still report what it has written since its last report
        mHadDownTotalSize = mNeedDownTotalSize - mNeedDownModulList.Sum(module => module.size
            - (mDownloader.HandlerOf(module.filename)?.DownedLength ?? FirmwareDownloadFileHandler.PresentLength(module.filename)));
    }

    void mudulesigComplete(string path)
    {
        Debuger.Log($"下载完成，文件路径=>{path}");
        if (mNeedDownModulList.RemoveAll(module => module.filename == path) > 0 && mNeedDownModulList.Count == 0)
            EventMachine.SendEvent(Event_DownloadFinih);
    }

    void sigDownError(string path)
    {
        if (State != FirmwareUpgradeState.Downloading || mStartTestServerConnect) return;
        mStartTestServerConnect = true;
        FirmwareServerClient.TestServerConnect(answers =>
        {
            mStartTestServerConnect = false;
            EventMachine.SendEvent(Event_GetServerConnectStatus, answers);
        });
    }
}
