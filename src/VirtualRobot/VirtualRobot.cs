using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using static Wheelhouse.Bridge.ZylBridgeEventType;

namespace Wheelhouse.Virtual;

/// <summary>
/// A robot made of software, behind the border where a real one would be: whoever starts the program can drive.
/// It lives on the main thread, in a scene of its own that goes on with the application's. Only what it tells takes another thread.
/// </summary>
public sealed class VirtualRobot : IDeviceLibrary
{
    readonly Scene application = Application.Current.Scene;
    readonly Configuration configuration = Configuration.Current;
    readonly Scene scene;
    readonly Delivery delivery;
    readonly Link link;
    readonly KeyStore keys;
    readonly Deeds deeds;
    readonly Video video;
    readonly Recorder recorder;
    readonly World world;
    FrameTask? life;

    public VirtualRobot()
    {
        scene = new(application.Platform with { Window = null });
        delivery = new(application);
        link = new(scene);
        link.Changed += OnLink;
        keys = new(delivery, link);
        world = new(scene);
        deeds = new(scene, keys, world);
        video = new(application, delivery, link, world);
        recorder = new(application, delivery, video);
        Machine = new(delivery, application);
    }

    /// <summary>Told of everything that reaches the robot: code, payload and tag in one line.</summary>
    public event Action<string>? Heard;

    /// <summary>What drives in the arena.</summary>
    public SimulatedRobot Body => world.Robot;

    /// <summary>The machine that the application runs on.</summary>
    public Machine Machine { get; }

    /// <summary>Cuts the link until it is restored.</summary>
    public void Drop() => link.Cut = true;

    /// <summary>Restores the link, which stands at once if the application has opened it.</summary>
    public void Restore() => link.Cut = false;

    /// <summary>Gives a key a value, told as it is to whoever listens.</summary>
    public void Push(ZylKeys key, string json) => keys.Push(key, json);

    void OnLink()
    {
        if (link.IsUp) delivery.Tell(new(FirmwareUpgrade), KeyValues.Release);
        else deeds.Halt();
        keys.TellLink();
    }

    void Take(ulong code, Payload payload, ulong tag)
    {
        Heard?.Invoke($"0x{code:X16} {payload.ToString()} {tag}");
        var e = new ZylBridgeEvent(code);
        switch (e.Type)
        {
            case GetValue: keys.Read(e, tag); break;
            case SetValue or PerformAction: Do(e, payload, tag); break;
            case StartListening or StopListening: keys.Listen(e); break;
            case ZylBridgeEventType.Connection: link.Take((ZylConnectionKeys)e.SubType, payload); break;
            case StartVideo or StopVideo or GetNativeTexture: video.Take(e.Type); break;
            case LocalAblum: recorder.Take((ZylLocalAblumKeys)e.SubType, payload); break;
            case NativeFunctions: Machine.Take(e, payload); break;
        }
    }

    void Do(ZylBridgeEvent e, Payload payload, ulong tag)
    {
        if (tag != 0) keys.Confirm(e, tag);
        if (!link.IsUp) return;
        var key = ZylKeyHelper.GetKeyByKeyValue(e.SubType);
        if (e.Type == SetValue && payload.Text is { } json) keys[key] = json;
        deeds.Do(key, payload);
    }

    IEnumerator<Wait> Live()
    {
        while (true)
        {
            yield return Wait.Frame;
            scene.Step();
            video.Step();
            // As real ones do: pages show the strength of the link from the next report on
            if (scene.Frame % 60 == 0) keys.Push(ZylKeys.ZylAirLinkSignalQuality, keys[ZylKeys.ZylAirLinkSignalQuality]!);
        }
    }

    bool IDeviceLibrary.IsAudible => false;

    void IDeviceLibrary.CreateDeviceBridge(string name, bool debuggable) { }

    bool IDeviceLibrary.DeviceBridgeInitialize()
    {
        delivery.Start();
        life = application.Tasks.Run(Live());
        return true;
    }

    void IDeviceLibrary.DeviceBridgeUninitialze()
    {
        life?.Stop();
        recorder.Finish();
        delivery.Stop();
    }

    void IDeviceLibrary.DestroyDeviceBridge() => scene.Close();

    void IDeviceLibrary.BridgeSetEventCallback(ulong code, BridgeEventCallback? callback) => delivery.SetCallback(code, callback);

    void IDeviceLibrary.BridgeSendEvent(ulong code, ReadOnlySpan<byte> record, ulong tag) => Take(code, new() { Record = record }, tag);
    void IDeviceLibrary.BridgeSendEventWithString(ulong code, string text, ulong tag) => Take(code, new() { Text = text }, tag);
    void IDeviceLibrary.BridgeSendEventWithNumber(ulong code, ulong number, ulong tag) => Take(code, new() { Number = number }, tag);

    int IDeviceLibrary.BridgeReadValue(ulong code, Span<byte> answer)
    {
        var e = new ZylBridgeEvent(code);
        return e.Type switch
        {
            GetAvailableValue => keys.Answer(e, tag: 0).Write(answer),
            Security => configuration.Secret((ZylKeyChainIndex)e.SubType).Write(answer),
            NativeFunctions => Machine.Read((ZylNativeFunctionKeys)e.SubType, answer),
            _ => 0,
        };
    }

    void IDeviceLibrary.Render(int eventId) => video.Draw();
}
