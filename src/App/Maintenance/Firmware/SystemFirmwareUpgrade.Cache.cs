using Wheelhouse.Frame;
using static Wheelhouse.Frame.FUEventID;

namespace Wheelhouse.Maintenance;

/// <summary>Brings the server's release into the cache.</summary>
public sealed partial class SystemFirmwareUpgrade
{
    readonly FirmwareDownlaodFile downloader = FirmwareDownlaodFile.Instance;
    readonly HashSet<string> missingModules = [];
    long mHadDownTotalSize;
    bool isCheckingCache, mStartTestServerConnect;

    internal FirmwareCache Cache { get; } = new(FirmwareCache.FirmwareUpgradeDirectory);
    internal FirmwareServerClient Server { get; }
    internal FirmwareRelease ServerRelease { get; set; } = FirmwareRelease.None;
    internal FirmwareRelease AppRelease { get; private set; } = FirmwareRelease.None;

    /// <summary>A module was damaged. It is fetched again only on a click, or a bad server would be asked for ever.</summary>
    internal bool DownLoadSigFileCheckFaild { get; set; }

    /// <summary>How many bytes of the server's release are here.</summary>
    internal long Downloaded => mHadDownTotalSize;

    /// <summary>Deletes the cache, also in its former place, and checks anew. False while its files are in use.</summary>
    public bool DeleteCaches()
    {
        if (IsUpgrading || isCheckingCache || State is FirmwareUpgradeState.Downloading or FirmwareUpgradeState.UpLoadtoDevice)
            return false;
        foreach (string folder in (string[])[Common.DataPath + "FirewareUpgrade/", Cache.Folder])
            if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
        if (HasBegun) ChangeState(FirmwareUpgradeState.Initialize);
        return true;
    }

    /// <summary>Sends an event whose last four values tell of a release.</summary>
    internal void SendRelease(FUEventID key, FirmwareRelease release, params ReadOnlySpan<object?> first) =>
        EventMachine.SendEvent(key, [.. first, release.version, release.Size, release.from, Server.GetReleaseNote()]);

    internal void LoadServerCfg()
    {
        Debuger.Log($"NetworkReachability: {NetworkState}");
        Server.LoadServerCfg(OnServerChecked);
    }

    /// <summary>Checks the cache, which ends with <see cref="Event_AppCacheCfgFinish"/>.</summary>
    internal void LoadLolcalCfg()
    {
        if (isCheckingCache) return;
        isCheckingCache = true;
        Application.Current.Scene.Work(Cache.Check, work =>
        {
            isCheckingCache = false;
            if (work.Error is { } error) Debuger.LogWarning($"The firmware cache can't be checked: {error.Message}");
            OnCacheChecked(work.Error is null ? work.Result : new(null, IsDamaged: true, []));
        });
    }

    /// <summary>Requests the missing modules, smallest first. It ends with <see cref="Event_DownloadFinih"/>.</summary>
    internal void StartDownoadSig()
    {
        var missing = CalculateNeedDownModule();
        Debuger.Log("开始下载固件");
        if (missing.Count == 0) EventMachine.SendEvent(Event_DownloadFinih);
        if (missing.Count == 0 || Server.Endpoint("firm") is not { } address) return;
        var forms = FirmwareForms.Current;
        foreach (var module in missing.OrderBy(module => module.size))
        {
            if (downloader.StartDownload(address, module.filename, forms.Module(ServerRelease.version, module)) is not { } handler)
                continue;
            handler.ReceiveLength += bytes => mHadDownTotalSize += bytes;
            handler.Complete += mudulesigComplete;
        }
    }

    void OnServerChecked(FirmwareRelease? release)
    {
        ServerRelease = release is null ? ServerRelease with { isValid = false } : release with { isValid = true };
        if (release is not null && release.version != AppRelease.version) SetAppRelease(FirmwareRelease.None);   // its files are gone
        EventMachine.SendEvent(Event_GetServerCfgFinish, release is null ? CheckingState.CheckFailed : CheckingState.CheckSuccece);
    }

    void OnCacheChecked(FirmwareCache.Contents contents)
    {
        SetAppRelease(contents.Release ?? FirmwareRelease.None);
        DownLoadSigFileCheckFaild |= contents.IsDamaged;
        // Only a new server check brings the description back; a download would find nothing missing, over and over
        if (AppRelease.version != ServerRelease.version || contents.Release is null) ServerRelease = ServerRelease with { isValid = false };
        foreach (var (language, list) in contents.Lists) Server.SetVersionList(language, list);
        EventMachine.SendEvent(Event_AppCacheCfgFinish);
    }

    /// <summary>The settings show its version and offer its file for the gamepad.</summary>
    void SetAppRelease(FirmwareRelease release)
    {
        AppRelease = release;
        AnnounceCacheVersion();
        gamePad.UpdateGamePadVersionInfo();
    }

    void AnnounceCacheVersion() =>
        EventMachine.SendEvent(Event_UIUpdateAppCacheVersion, AppRelease.isValid ? AppRelease.version : FirmwareRelease.NoVersion);

    List<FirmwareModule> CalculateNeedDownModule()
    {
        var missing = ServerRelease.Modules.Where(module => !File.Exists(module.filename)).ToList();
        missingModules.Clear();
        missingModules.UnionWith(missing.Select(module => module.filename));
        // A running download will still report what it has written since its last report
        mHadDownTotalSize = ServerRelease.Size - missing.Sum(module => module.size
            - (downloader.HandlerOf(module.filename)?.DownedLength ?? FirmwareDownloadFileHandler.PresentLength(module.filename)));
        return missing;
    }

    void mudulesigComplete(string path)
    {
        Debuger.Log($"下载完成，文件路径=>{path}");
        if (missingModules.Remove(path) && missingModules.Count == 0) EventMachine.SendEvent(Event_DownloadFinih);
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
