/*
 * Follows the server's and the robot's release as two separate checks, each moved out of Checking
 * by its own event. Every update looks at both, and once neither is pending and the shortest wait
 * is over, CompareVersion turns the versions, the link and the network into the next state.
 * Leaving the state stops the server client, so that a late reply is dropped.
 */
using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Frame.CheckingState;
using static Wheelhouse.Frame.FirmwareUpgradeState;

namespace Wheelhouse.Maintenance;

/// <summary>Waits for the releases of server and robot, unless they are known, and decides what is to be done.</summary>
sealed class StateCheckingCfg(SystemFirmwareUpgrade root) : FirmwareState(root)
{
    const float ShortestSeconds = 2;

    CheckingState mServerCfgCheckState, mDeviceCfgCheckState;

    bool IsWaiting => mServerCfgCheckState == Checking || mDeviceCfgCheckState == Checking || mRoot.mNeedWaitChecking;

    protected override void OnEnter()
    {
        On(FUEventID.Event_GetServerCfgFinish, (CheckingState state) => { mServerCfgCheckState = state; });
        // Also comes when the robot is lost
        On(FUEventID.Event_GetDeviceCfgFinish, (CheckingState state) => { mDeviceCfgCheckState = state; });
        // Both fields are set before LoadServerCfg is called; set afterwards, they could overwrite
        // a result that its event had already brought. A robot that isn't connected counts as
        // failed at once, as there is nobody to wait for.
        mServerCfgCheckState = mRoot.mServerFirmwareRelease.isValid ? CheckSuccece : Checking;
        mDeviceCfgCheckState = mRoot.mDeviceFirmwareRelease.isValid ? CheckSuccece
            : mRoot.mController.IsConnect ? Checking
            : CheckFailed;
        if (mServerCfgCheckState == Checking) mRoot.LoadServerCfg();
        if (IsWaiting) mRoot.AnnounceState();
        if (mRoot.mNeedWaitChecking) Run(Linger());
    }

    protected override void OnUpdate()
    {
        if (!IsWaiting) mRoot.ChangeState(CompareVersion());
    }

    protected override void OnExit() => mRoot.Server.Stop();

    IEnumerator<Wait> Linger()
    {
        // If the state is left sooner, the task is stopped and the flag stays set for the next
        // entry.
        yield return Wait.Seconds(ShortestSeconds);
        mRoot.mNeedWaitChecking = false;
    }

    FirmwareUpgradeState CompareVersion()
    {
        var (server, cache) = (mRoot.mServerFirmwareRelease, mRoot.mAppFirmwareRelease);
        // With 1.2 in the cache and 1.3 on the server this branch is taken. An invalid server
        // release keeps its version, so it can get here too and ends in Failed(1).
        if (!cache.isValid || FirmwareUtils.CompareVersion(server.version, cache.version) > 0)
        {
            if (!server.isValid || !HasNetwork) return Failed(1);
            return mRoot.mNetworkState == Reachability.Carrier || mRoot.DownLoadSigFileCheckFaild ? HaveNewCfgDown : Downloading;
        }
        return FirmwareUtils.CompareVersion(cache.version, mRoot.mDeviceFirmwareRelease.version) switch
        {
            0 => server.isValid ? LastVersion : Failed(2),
            > 0 => mRoot.mController.IsConnect ? WaitInstall : LastVersion,
            _ => Failed(3),
        };
    }

    static FirmwareUpgradeState Failed(int reason)
    {
        Debuger.Log($"LoadCheckCfgFailed {reason}");
        return LoadCheckCfgFailed;
    }
}
