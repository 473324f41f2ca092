using Wheelhouse.Frame;
using static Wheelhouse.Frame.FUEventID;

namespace Wheelhouse.Maintenance;

/// <summary>Fetches the missing modules, again and again while the server brings some of them, and then has the cache checked.</summary>
sealed class StateDownloading(SystemFirmwareUpgrade root) : FirmwareState(root)
{
    ProgressReport<float> report = null!;

    protected override void OnEnter()
    {
        On(Event_DownloadFinih, mRoot.LoadLolcalCfg);
        On(Event_AppCacheCfgFinish, End);
        On(Event_NetChange, OnNetChange);
        On(Event_GetServerConnectStatus, OnServerConnectStatus);
        report = new(Event_DownlaodProgress, mRoot.mServerFirmwareRelease, mRoot.Server);
        mRoot.DownLoadSigFileCheckFaild = false;
        mRoot.ForgetFailedDownloads();
        mRoot.StartDownoadSig();
        mRoot.AnnounceState();
    }

    protected override void OnUpdate() =>
        report.Send(mRoot.mNeedDownTotalSize == 0 ? 0 : Math.Clamp((float)mRoot.Downloaded / mRoot.mNeedDownTotalSize, 0, 1));

    void OnNetChange()
    {
        if (HasNetwork) mRoot.StartDownoadSig();
    }

    void OnServerConnectStatus(bool answers)
    {
        if (answers && !mRoot.IsDownloadHopeless)
        {
            mRoot.StartDownoadSig();
            return;
        }
        if (answers) mRoot.DownLoadSigFileCheckFaild = true;   // the user may ask again
        else mRoot.mServerFirmwareRelease = mRoot.mServerFirmwareRelease with { isValid = false };
        End();
    }

    /// <summary>Whoever watches the download is told when it was in vain.</summary>
    void End()
    {
        CheckAgain();
        if (mRoot.DownLoadSigFileCheckFaild && SystemFirmwareUpgrade.mIsOpenFirmwareView)
            Prompts.Tell("firmware_upgrade_download_failed_desc", "firmware_upgrade_download_failed_title");
    }
}
