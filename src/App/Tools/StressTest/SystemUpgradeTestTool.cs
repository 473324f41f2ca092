/*
 * Runs a chain of upgrade attempts. OnClickUpgrade opens a log, clears the counters and schedules
 * StartUpgrade, which waits for the link, picks a version, checks its files, packs them and hands
 * the package to the upgrade channel. Robot results, timeouts, bad files, packing errors and
 * failed transfers all end in OnUpgradeStatus, which counts the attempt and either schedules the
 * next or finishes the run. mIsStartUpgrading is true only while an attempt is open, so each is
 * counted once.
 */
using System.Globalization;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Maintenance;
using static Wheelhouse.Tools.UpgradeState;

namespace Wheelhouse.Tools;

/// <summary>
/// Upgrades the robot again and again, to one version or back and forth between two, and counts how it goes.
/// It is made when the tools are first opened, and goes on whether they are open or not.
/// </summary>
public sealed partial class SystemUpgradeTestTool : Singleton<SystemUpgradeTestTool>
{
    /// <summary>
    /// Only 1 counts as success. TransferFailed is passed in by WaitForUpgradeStatus, and any other
    /// result is an ordinary failure.
    /// </summary>
    const int Failed = 0, Succeeded = 1, TransferFailed = -100;
    const float FirstPause = 1, Pause = 10, LinkPause = 60, TransferFailureWait = 300, TimeOut = 1800;

    static readonly string longRule = new('-', 73), rule = new('-', 57);

    readonly IControl mControl = ControllerFactory.Current;
    readonly ZylFirmwareUpgradeController mChannel = ZylFirmwareUpgradeController.Instance;
    readonly FirmwarePacker mPacker = new();
    UpgradeTestLog? mLog;
    FrameTask? mNextAttempt, mFailureWait;
    double mStartTime, mTransendtime, mUpgradeendtime;
    string mCurrentUpVersion = "";
    /// <summary>
    /// isTransFaild is set by a failed upload and consumed by the next log answer, which starts the
    /// wait for a late result.
    /// </summary>
    bool mIsStartUpgrading, isTransFaild;

    public Action<UpgradeState>? StateChangeCallback { get; set; }

    /// <summary>Told the robot's answer to a request for its log; 0 when it has written it.</summary>
    public Action<int>? LogCallBack { get; set; }

    /// <summary>Setting it raises the change event, even for the same value.</summary>
    public UpgradeState mUpgradeState
    {
        get;
        private set
        {
            field = value;
            StateChangeCallback?.Invoke(value);
        }
    } = eNone;

    public int mRepeatNum { get; set; } = 10;
    public bool mFaildExit { get; set; }
    public bool mTwoVersionExchange { get; set; }
    public string mDeviceVersion { get; private set; } = FirmwareRelease.NoVersion;

    /// <summary>The attempts that have ended, and how.</summary>
    public int mUpgradeNum { get; private set; }
    public int mSuccessNum { get; private set; }
    public int mFaildNum { get; private set; }
    public int mTransporFaildNum { get; private set; }

    /// <summary>
    /// An exchange takes two attempts, so 10 repeats mean 20 upgrades, and 5 ended attempts count
    /// as 2 cycles.
    /// </summary>
    int Cycles => mTwoVersionExchange ? mUpgradeNum / 2 : mUpgradeNum;

    public void OnClickUpgrade()
    {
        if (!mControl.IsConnect)
        {
            Toast.Tell("single_device_not_connect", ToastSheme.Warning);
            return;
        }
        mLog = UpgradeTestLog.CreateLogFile();
        string stops = mFaildExit ? "是" : "否";
        mLog?.AddTestData($"开始升级压力测试\n循环次数:{mRepeatNum}\n升级失败是否退出:{stops}\n选择升级的版本:{mLowVersion} -- {OtherVersion}\n", longRule);
        mUpgradeNum = mSuccessNum = mFaildNum = mTransporFaildNum = 0;
        Schedule(FirstPause);
        mUpgradeState = eUpgrading;
    }

    public void OnDownDeviceLog() => mChannel.RequestLog($"{UpgradeTestLog.Folder}/DeviceLog{UpgradeTestLog.TestStamp}.tar");

    protected override void OnCreate()
    {
        base.OnCreate();
        mChannel.AddZylFirmwareUpgradeGetFirmwareLogResultCallback(OnGetLogCallback);
        // The version is taken only from a successful check. Otherwise a connected robot gets
        // NoVersion and a missing one "N/A".
        this.Bus(FUEventID.Event_GetDeviceCfgFinish, (object?[] args) => mDeviceVersion =
            args is [CheckingState.CheckSuccece, string version] ? version
            : mControl.IsConnect ? FirmwareRelease.NoVersion
            : "N/A");
        this.Bus(FUEventID.Event_UploadStatus, (int status) => OnUploadStatus(status));
        this.Bus(FUEventID.Event_UpgradeStatus, (int result) => OnUpgradeStatus(result));
        this.Bus(FUEventID.Event_NetChange, static () => Debuger.Log(ZylNetworkManager.DefaultManager.IsOnline ? "网络连接" : "网络断开"));
        EventMachine.SendEvent(CommonEventID.Event_GetRobotIsConnect);
        // Asked only now that the handler above is registered, since the answer sets
        // mDeviceVersion.
        EventMachine.SendEvent(FUEventID.Event_GetDeviceCfg);
        // Must come before FindVersions, because StartOver returns in any state but eInit.
        mUpgradeState = eInit;
        FindVersions();
    }

    protected override void OnUpdate(float seconds)
    {
        if (!mIsStartUpgrading || Scene.Time - mStartTime <= TimeOut) return;
        mLog?.AddTestData($"升级超时:{Span(mStartTime, Scene.Time)}\n");
        // Forgets a pending transfer failure, so that a late log answer cannot start its wait
        // during the next attempt.
        isTransFaild = false;
        OnUpgradeStatus(Failed);
    }

    protected override void OnDestroy()
    {
        mChannel.RemoveZylFirmwareUpgradeGetFirmwareLogResultCallback();
        mPacker.Stop();
        mLog?.Dispose();
        base.OnDestroy();
    }

    static string Span(double from, double to) => ((float)(to - from)).ToString(CultureInfo.InvariantCulture);

    void Schedule(float delay)
    {
        mNextAttempt?.Stop();
        mNextAttempt = Run(StartUpgrade(delay));
    }

    IEnumerator<Wait> StartUpgrade(float delay)
    {
        yield return Wait.Seconds(delay);
        while (!mControl.IsConnect) yield return Wait.Seconds(LinkPause);
        // A robot on the low version gets the other one; any other robot gets the low one. Without
        // exchange both are the same, and that version is installed again.
        string version = mDeviceVersion == mLowVersion ? OtherVersion : mLowVersion;
        mCurrentUpVersion = version;
        mLog?.AddTestData($"第 {mUpgradeNum + 1} 升级测试", $"小车固件版本:{mDeviceVersion}  升级固件版本:{version}", $"开始升级的时间{UpgradeTestLog.TestStamp}");
        Debuger.Log($"开始升级到{version}");
        mStartTime = Scene.Time;
        // Starts equal to mStartTime, so an attempt that ends without an upload report still logs
        // a sensible span.
        mTransendtime = Scene.Time;
        mIsStartUpgrading = true;

        // Runs beside the main thread because it reads whole files to compare digests. An empty
        // list means that all modules are intact; an unreadable release gives null and fails the
        // attempt.
        var check = Scene.Work(() => ReleaseOf(version)?.mModuleList.Where(static module => !KeepIfIntact(module)).ToList());
        yield return Wait.For(check);
        if (check is { Error: null, Result: [] })
        {
            StartTar();
        }
        else
        {
            if (check is { Error: null, Result: { } bad }) bad.ForEach(module => Download(version, module));   // for the next attempt
            // Posted rather than called, because OnUpgradeStatus may schedule the next attempt,
            // and Schedule stops the task that is still running here.
            Scene.Post(() => OnUpgradeStatus(Failed));
        }
    }

    void StartTar()
    {
        string package = mFiles.PackagePath(mCurrentUpVersion);
        mPacker.StartTar(mFiles.ReleaseFolder(mCurrentUpVersion), package, error =>
        {
            if (error is null) mChannel.SendStartFirmwarmUpgrade(package);
            else OnUpgradeStatus(Failed);
        });
    }

    void OnUploadStatus(int status)
    {
        mTransendtime = Scene.Time;
        mLog?.AddTestData($"传输固件耗时:{Span(mStartTime, mTransendtime)} 传输状态:{Verdict(status == 0)}:{status}\n");
        isTransFaild = status != 0;
        // The answer to this request reaches OnGetLogCallback, which then starts the wait of 300
        // seconds.
        if (isTransFaild) OnDownDeviceLog();
    }

    void OnGetLogCallback(int status)
    {
        LogCallBack?.Invoke(status);
        // Logs can also be requested by hand, so an answer starts the wait only during a run with
        // a transfer failure pending.
        if (mUpgradeState != eUpgrading || !isTransFaild) return;
        isTransFaild = false;
        mFailureWait?.Stop();
        mFailureWait = Run(WaitForUpgradeStatus());
    }

    /// <summary>A robot that reports a failed transfer may still install.</summary>
    IEnumerator<Wait> WaitForUpgradeStatus()
    {
        yield return Wait.Seconds(TransferFailureWait);
        // Cleared first, because OnUpgradeStatus stops mFailureWait, which would be this very
        // task.
        mFailureWait = null;
        OnUpgradeStatus(TransferFailed);
    }

    void OnUpgradeStatus(int result)
    {
        // Drops late or repeated results once the attempt has been counted.
        if (!mIsStartUpgrading) return;
        mIsStartUpgrading = false;
        mFailureWait?.Stop();
        mUpgradeNum++;
        mUpgradeendtime = Scene.Time;
        mLog?.AddTestData($"升级固件耗时:{Span(mTransendtime, mUpgradeendtime)}\n", $"升级总耗时耗时:{Span(mStartTime, mUpgradeendtime)}\n",
            $"升级结果:{Verdict(result == Succeeded)}\n", $"结束升级的时间{UpgradeTestLog.TestStamp}", $"{rule}\n");

        if (result == Succeeded) mSuccessNum++;
        else if (result == TransferFailed) mTransporFaildNum++;
        else mFaildNum++;
        // A failed transfer never stops the run, even with mFaildExit set.
        bool stops = mFaildExit && result is not (Succeeded or TransferFailed);
        if (stops) mLog?.AddTestData("测试失败中止");
        if (stops || Cycles >= mRepeatNum)
        {
            FinisData();
        }
        else
        {
            mUpgradeState = eUpgrading;
            Schedule(Pause);
        }
    }

    void FinisData()
    {
        mUpgradeState = eUpgradFinish;
        mLog?.AddTestData(rule, $"循环升级次数:{Cycles}\n", $"升级总次数:{mUpgradeNum}\n", $"升级成功次数:{mSuccessNum}\n",
            $"升级失败次数:{mFaildNum}\n", $"升级传输失败次数:{mTransporFaildNum}\n");
        mLog?.Dispose();
        mLog = null;
        // The state is already eUpgradFinish, so the answer only goes to LogCallBack and starts no
        // wait.
        OnDownDeviceLog();
    }

    static string Verdict(bool succeeded) => succeeded ? "成功" : "失败";
}
