/*
 * Runs as a chain of events: the end of the cache check starts the packing, the packed file is
 * handed to the controller, and upload status 0 leads to DeviceUpgradeing. A failed packing or
 * another status goes through Fail, which checks again and shows advice. A lost link also ends the
 * transfer, with a prompt of its own.
 */
using System.Runtime.InteropServices;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Frame.FUEventID;

namespace Wheelhouse.Maintenance;

/// <summary>Checks the cache once more, packs its release and sends it to the robot.</summary>
sealed class StateUpLoadtoDevice(SystemFirmwareUpgrade root) : FirmwareState(root)
{
    readonly FirmwarePacker packer = new();
    ProgressReport<int> report = null!;

    protected override void OnEnter()
    {
        On(Event_AppCacheCfgFinish, TarSig);
        On(Event_TarFinish, OnTarFinish);
        On(Event_UploadStatus, OnUploadStatus);
        On(Event_DeviceConectChange, OnDeviceConnectChange);
        mRoot.mUpdataUploadProgress = 0;
        // The report copies version and size now, before the cache check below replaces the
        // release.
        report = new(Event_UploadProgress, mRoot.mAppFirmwareRelease, mRoot.Server);
        // DeviceUpgradeing reads this after a success: if it were still true, it would check again
        // instead of staying at LastVersion.
        mRoot.IsRobotsOwnUpgrade = false;
        mRoot.AnnounceState();
        // Comes last, when the handlers are in place. If a check is already running, the call does
        // nothing and that check's end starts the packing.
        mRoot.LoadLolcalCfg();
    }

    protected override void OnUpdate() => report.Send(mRoot.mUpdataUploadProgress);

    protected override void OnExit() => packer.Stop();

    void TarSig()
    {
        // The check may just have found the cache damaged or empty, and then there is nothing to
        // pack.
        if (mRoot.mAppFirmwareRelease is not { isValid: true, version: var version })
        {
            CheckAgain();
            return;
        }
        string package = mRoot.Cache.PackagePath(version);
        packer.StartTar(mRoot.Cache.ReleaseFolder(version), package, error =>
        {
            if (error is null) EventMachine.SendEvent(Event_TarFinish, package);
            else OnPackingFailed(error);
        });
    }

    void OnPackingFailed(Exception error)
    {
        Debuger.LogWarning($"The firmware can't be packed: {error.Message}");
        Fail();
    }

    void OnTarFinish(string package)
    {
        Debuger.Log(package);
        mRoot.mFirmwareUpgradeController.SendStartFirmwarmUpgrade(package);
    }

    void OnUploadStatus(int status)
    {
        if (status == 0) mRoot.ChangeState(FirmwareUpgradeState.DeviceUpgradeing);
        else Fail();
    }

    void Fail()
    {
        CheckAgain();
        string model = ZylControllerManager.Instance.GetNativeController().GetBrand();
        // The advice depends on phone, system and network, since carrier data can be the cause on
        // some phones.
        var (text, button) = TransferFailure.Keys(model, RuntimeInformation.OSDescription, mRoot.mNetworkState);
        Prompts.Tell(text, "firmware_upgrade_install_popup_trans_error_title", button: button);
    }

    void OnDeviceConnectChange(bool connected)
    {
        if (connected) return;
        CheckAgain();
        Prompts.Tell("firmware_upgrade_install_popup_trans_break_desc", "firmware_upgrade_install_popup_trans_break_title",
            button: "firmware_upgrade_install_popup_trans_break_retry_btn");
    }
}
