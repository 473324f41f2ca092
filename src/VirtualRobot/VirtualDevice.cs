using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Computer;
using Wheelhouse.Control;
using static Wheelhouse.Bridge.ZylBridgeEventType;

namespace Wheelhouse.Virtual;

/// <summary>
/// The device library for users without hardware: a virtual robot, and beside it the computer that the application runs on.
/// It lives on the main thread; only its callbacks come on another.
/// </summary>
public sealed class VirtualDevice : IDeviceLibrary
{
    readonly Scene application = Application.Current.Scene;
    readonly Configuration configuration = Configuration.Current;
    readonly EventQueue events;
    readonly RobotCore robot;
    FrameTask? stepping;

    public VirtualDevice()
    {
        events = new(application);
        robot = new(application, events);
        Machine = new(events, application, Get<WiFiModule>());
    }

    /// <summary>Raised for every command that the application sends: code, payload and tag in one line.</summary>
    public event Action<string>? Heard;

    /// <summary>What drives in the arena.</summary>
    public SimulatedRobot Body => robot.World.Body;

    /// <summary>The computer that the application runs on.</summary>
    public Machine Machine { get; }

    /// <summary>While this is set the robot does nothing and reports only what is pushed: for measuring the application alone.</summary>
    public bool Paused { get; set; }

    /// <summary>One of the robot's modules, for tests and tools.</summary>
    public T Get<T>() where T : RobotModule => robot.Get<T>();

    /// <summary>Cuts the link until it is restored.</summary>
    public void Drop() => Get<LinkModule>().Cut = true;

    /// <summary>Restores the link, which is up at once if the application has opened it.</summary>
    public void Restore() => Get<LinkModule>().Cut = false;

    /// <summary>Reports a value of a key as it is given; no module acts on it.</summary>
    public void Push(ZylKeys key, string json) => robot.Keys.Push(key, json);

    void Receive(ulong code, Payload payload, ulong tag)
    {
        Heard?.Invoke($"0x{code:X16} {payload.ToString()} {tag}");
        var e = new ZylBridgeEvent(code);
        if (e is { Type: NativeFunctions, SubType: (uint)ZylNativeFunctionKeys.EnableLog })
            Get<DebugLogModule>().Copies = payload.Number != 0;
        else if (e.Type == NativeFunctions) Machine.Receive(e, payload.Text, payload.Number);
        else if (!Paused) robot.Receive(e, payload, tag);
    }

    IEnumerator<Wait> StepEachFrame()
    {
        while (true)
        {
            yield return Wait.Frame;
            if (!Paused) robot.Step();
        }
    }

    bool IDeviceLibrary.IsAudible => false;

    void IDeviceLibrary.SetUpMarkers(MarkerLayout layout, int count) => Get<BoardsModule>().SetUp(layout, count);

    void IDeviceLibrary.CreateDeviceBridge(string name, bool debuggable) { }

    bool IDeviceLibrary.DeviceBridgeInitialize()
    {
        events.Start();
        stepping = application.Tasks.Run(StepEachFrame());
        return true;
    }

    void IDeviceLibrary.DeviceBridgeUninitialze()
    {
        stepping?.Stop();
        robot.Stop();
        events.Stop();
    }

    void IDeviceLibrary.DestroyDeviceBridge() => robot.World.Scene.Close();

    void IDeviceLibrary.BridgeSetEventCallback(ulong code, BridgeEventCallback? callback) => events.SetCallback(code, callback);

    void IDeviceLibrary.BridgeSendEvent(ulong code, ReadOnlySpan<byte> record, ulong tag) => Receive(code, new() { Record = record }, tag);
    void IDeviceLibrary.BridgeSendEventWithString(ulong code, string text, ulong tag) => Receive(code, new() { Text = text }, tag);
    void IDeviceLibrary.BridgeSendEventWithNumber(ulong code, ulong number, ulong tag) => Receive(code, new() { Number = number }, tag);

    int IDeviceLibrary.BridgeReadValue(ulong code, Span<byte> answer)
    {
        var e = new ZylBridgeEvent(code);
        return e.Type switch
        {
            GetAvailableValue => robot.Keys.CachedAnswer(e)?.Write(answer) ?? 0,
            Security => configuration.Secret((ZylKeyChainIndex)e.SubType).Write(answer),
            NativeFunctions => Machine.Read((ZylNativeFunctionKeys)e.SubType, answer),
            _ => 0,
        };
    }

    void IDeviceLibrary.Render(int eventId) => Get<VideoModule>().Draw();
}
