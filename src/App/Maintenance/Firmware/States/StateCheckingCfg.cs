using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Frame.FirmwareUpgradeState;

namespace Wheelhouse.Maintenance;

/// <summary>Waits for the releases of server and robot, unless they are known, and decides what is to be done.</summary>
sealed class StateCheckingCfg(SystemFirmwareUpgrade root) : FirmwareState(root)
{
    const float ShortestSeconds = 2;

    bool awaitsServer, awaitsRobot;

    bool IsWaiting => awaitsServer || awaitsRobot || Root.NeedWaitChecking;

    protected override void OnEnter()
    {
        On(FUEventID.Event_GetServerCfgFinish, () => awaitsServer = false);
        On(FUEventID.Event_GetDeviceCfgFinish, () => awaitsRobot = false);   // also comes when the robot is lost
        awaitsServer = !Root.ServerRelease.isValid;
        awaitsRobot = !Root.DeviceRelease.isValid && Root.Controller.IsConnect;
        if (awaitsServer) Root.LoadServerCfg();
        if (IsWaiting) Root.AnnounceState();
        if (Root.NeedWaitChecking) Run(Linger());
    }

    protected override void OnUpdate()
    {
        if (!IsWaiting) Root.ChangeState(CompareVersion());
    }

    protected override void OnExit() => Root.Server.Stop();

    IEnumerator<Wait> Linger()
    {
        yield return Wait.Seconds(ShortestSeconds);
        Root.NeedWaitChecking = false;
    }

    FirmwareUpgradeState CompareVersion()
    {
        var (server, cache) = (Root.ServerRelease, Root.AppRelease);
        if (!cache.isValid || FirmwareUtils.CompareVersion(server.version, cache.version) > 0)
        {
            if (!server.isValid || !HasNetwork) return Failed(1);
            return Root.NetworkState == Reachability.Carrier || Root.DownLoadSigFileCheckFaild ? HaveNewCfgDown : Downloading;
        }
        return FirmwareUtils.CompareVersion(cache.version, Root.DeviceRelease.version) switch
        {
            0 => server.isValid ? LastVersion : Failed(2),
            > 0 => Root.Controller.IsConnect ? WaitInstall : LastVersion,
            _ => Failed(3),
        };
    }

    static FirmwareUpgradeState Failed(int reason)
    {
        Debuger.Log($"LoadCheckCfgFailed {reason}");
        return LoadCheckCfgFailed;
    }
}
