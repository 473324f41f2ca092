using static Wheelhouse.Frame.FUEventID;

namespace Wheelhouse.Maintenance;

/// <summary>Fetches the missing modules, again and again while the server answers, and then has the cache checked.</summary>
sealed class StateDownloading(SystemFirmwareUpgrade root) : FirmwareState(root)
{
    ProgressReport<float> report = null!;
    int size;

    protected override void OnEnter()
    {
        On(Event_DownloadFinih, Root.LoadLolcalCfg);
        On(Event_AppCacheCfgFinish, CheckAgain);
        On(Event_NetChange, OnNetChange);
        On(Event_GetServerConnectStatus, OnServerConnectStatus);
        (report, size) = (new(Event_DownlaodProgress, Root.ServerRelease, Root.Server), Root.ServerRelease.Size);
        Root.DownLoadSigFileCheckFaild = false;
        Root.StartDownoadSig();
        Root.AnnounceState();
    }

    protected override void OnUpdate() => report.Send(size == 0 ? 0 : Math.Clamp((float)Root.Downloaded / size, 0, 1));

    void OnNetChange()
    {
        if (HasNetwork) Root.StartDownoadSig();
    }

    void OnServerConnectStatus(bool answers)
    {
        if (answers)
        {
            Root.StartDownoadSig();
            return;
        }
        Root.ServerRelease = Root.ServerRelease with { isValid = false };
        CheckAgain();
    }
}
