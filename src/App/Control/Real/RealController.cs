using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Control;

/// <summary>Drives the real robot: each order becomes a command to one of the robot's keys.</summary>
public sealed partial class RealController : IControl
{
    /// <summary>What the controller itself must hear, from the start on.</summary>
    static readonly ZylKeys[] always =
    [
        ZylGimbalAttitude, ZylVyrmekSystemConnection, ZylGimbalConnection, ZylMainControllerConnection,
        ZylVyrmekSystemTaskStatus, ZylVyrmekSystemWorkingDevices, ZylVyrmekSystemExceptions,
    ];

    bool mIsConnect;

    public static RealController? Instance => Application.Current.Part<InstanceSlot<RealController>>().It;

    static ZylCommandController Keys => ZylCommandController.Instance;

    public override bool IsConnect => mIsConnect;
    public override LinkMode GetLinkMode() => mLinkMode;

    /// <summary>The bridge finds a real robot by itself.</summary>
    public override void CreateConnect(string search, string scene) { }

    public override GimbalAttitude GetGimbalAttitude() => mGimbalAttitude;
    public override IReadOnlyList<ZylRobotDeviceType> GetWorkingDeviceIDList() => WorkingDeviceList;

    protected override void OnCreate() => IsSingle<RealController>();

    protected override void OnStart()
    {
        foreach (var key in always) Keys.StartListeningOnKey(key, this, OnValue, fetch: true);
    }

    protected override void OnUpdate(float seconds) => GunLockCoundown = Math.Max(0, GunLockCoundown - seconds);

    protected override void OnDestroy() => Keys.StopListening(this);

    /// <summary>Each new link finds a robot that has forgotten what it was told.</summary>
    void OnConnection(bool connected)
    {
        mIsConnect = connected;
        if (connected)
        {
            SendCurrState(mAppPage, mAppScene);
            Keys.performAction(ZylVyrmekSystemFunctionEnable, mFunctionEnableCache,
                LogResult("[UC] Reset VyrmekSystemFunctionEnable with cache return:"));
            SendUnderpanControlMode(ControlMode.FPV);
        }
        else
        {
            WorkingDeviceList = [];
        }
    }

    /// <summary>Sets a value of the robot.</summary>
    static void Write(ZylKeys key, ZylParamValue value, Action<bool>? callback = null) => Keys.SetValueForKey(key, value, Answer(callback));
    static void Write(ZylKeys key, long value, Action<bool>? callback = null) => Keys.SetValueForKey(key, value, Answer(callback));
    static void Write(ZylKeys key, bool value, Action<bool>? callback = null) => Write(key, value ? 1 : 0, callback);

    /// <summary>Has the robot do something.</summary>
    static void Act(ZylKeys key, Action<bool>? callback = null) => Keys.performAction(key, Answer(callback));
    static void Act(ZylKeys key, ZylParamValue value, Action<bool>? callback = null) => Keys.performAction(key, value, Answer(callback));
    static void Act(ZylKeys key, long value, Action<bool>? callback = null) => Keys.performAction(key, value, Answer(callback));

    /// <summary>Streams a value that is sent in every frame; no reply comes.</summary>
    static void Stream(ZylKeys key, ulong value) => Keys.directSendValue(key, value);

    static Action<ZylResult>? Answer(Action<bool>? callback) => callback is null ? null : result => callback(result.Succeeded);

    /// <summary>A callback that logs a line when the robot agrees, and then tells another one.</summary>
    static Action<bool> LogSuccess(string line, Action<bool>? callback = null) => done =>
    {
        if (done) Debuger.Log(line);
        callback?.Invoke(done);
    };

    /// <summary>A callback that logs whatever the robot answers, with its error code, and then tells another one.</summary>
    static Action<ZylResult> LogResult(string prefix, Action<bool>? callback = null) => result =>
    {
        Debuger.Log($"{prefix}{result.Succeeded} errorcode:{result.ErrorCode}");
        callback?.Invoke(result.Succeeded);
    };
}
