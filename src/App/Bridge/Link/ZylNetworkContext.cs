using System.Buffers.Binary;
using System.Globalization;
using Engine;
using Wheelhouse.Frame;
using Wheelhouse.Services;

namespace Wheelhouse.Bridge;

/// <summary>Keeps track of the network for <see cref="ZylNetworkManager"/>, and tests whether it leads to the internet.</summary>
sealed class ZylNetworkContext : ZylEventHandler
{
    readonly CoroutineTool mCoroutineTool = CoroutineTool.CreateCoroutineTool(nameof(ZylNetworkContext));
    volatile string? mBssid;

    /// <summary>The test of the internet that is under way.</summary>
    FrameTask? mCoroutine;

    public event Action<string?>? SSIDChanged;
    public event Action<bool>? ReachabilityChanged;

    public string? SSID { get; private set; }
    public string? BSSID => mBssid;
    public bool InternetReachable { get; private set; }
    public bool NetworkTesting { get; private set; } = true;

    public ZylNetworkContext()
    {
        var bridge = ZylDeviceBridge.Instance;
        bridge.RegisterEventHandler(this, ZylBridgeEventType.NativeFunctions);
        bridge.SendEvent(new(ZylBridgeEventType.NativeFunctions, (uint)ZylNativeFunctionKeys.WiFiSSID));
        bridge.SendEvent(new(ZylBridgeEventType.NativeFunctions, (uint)ZylNativeFunctionKeys.WiFiBSSID));
        mCoroutineTool.Run(TestCarrier());
    }

    public void OnEventCallback(ZylBridgeEvent e, ReadOnlySpan<byte> data, ulong tag)
    {
        switch ((ZylNativeFunctionKeys)e.SubType)
        {
            case ZylNativeFunctionKeys.WiFiSSID:
                string ssid = data.StringFromPtr();
                ZylThreading.DispatchOnMainThread(() => OnWiFiSSIDChanged(ssid == "" ? null : ssid));
                break;
            case ZylNativeFunctionKeys.WiFiBSSID:
                mBssid = ToStandardBSSID(data.StringFromPtr());   // at once: whoever hears of the name's change reads it
                break;
            case ZylNativeFunctionKeys.APPStatus when BinaryPrimitives.ReadInt32LittleEndian(data) == 0:
                ZylThreading.DispatchOnMainThread(OnBackground);
                break;
        }
    }

    static string? ToStandardBSSID(string bssid)
    {
        string[] parts = bssid.Split(':', '-');
        byte[] bytes = new byte[parts.Length];
        for (int i = 0; i < parts.Length; i++)
            if (!byte.TryParse(parts[i], NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out bytes[i])) return null;
        return bytes.Length < 6 ? null : string.Join(':', bytes.Select(part => $"{part:x2}"));
    }

    void OnWiFiSSIDChanged(string? ssid)
    {
        Debuger.Log($"[VTL][Network] OnWiFiSSIDChanged: New SSID = {ssid ?? "[null]"}");
        if (ssid != SSID)
        {
            SSID = ssid;
            SSIDChanged?.Invoke(ssid);
        }
        RestartTest();   // without Wi-Fi there may be a cable
    }

    void OnBackground()
    {
        OnInternetReachabilityChanged(false);
        NetworkTesting = true;
    }

    void RestartTest()
    {
        mCoroutine?.Stop();
        mCoroutine = mCoroutineTool.Run(TestNetwork());
    }

    IEnumerator<Wait> TestNetwork()
    {
        Debuger.Log("[VTL][Network] Start Network Testing ...");
        NetworkTesting = true;
        string? address = ZylServerURLManager.defaultManager.GetURLString(ZylServerURL.CountryCode, debug: false);
        var work = ZylHttpService.Send(new(HttpMethod.Get, address), seconds: 5);
        yield return Wait.For(work);
        bool reached = work is { Error: null, Result.Succeeded: true };
        Debuger.Log(reached ? "[VTL][Network] Network Test ok ...." : "[VTL][Network] Network Test failed ....");
        OnInternetReachabilityChanged(reached);
    }

    /// <summary>Watches wired networks: they have no SSID whose change would be reported.</summary>
    IEnumerator<Wait> TestCarrier()
    {
        Debuger.Log("[VTL][Network] Start Carrier Testing ...");
        for (bool wasOnline = false; ;)
        {
            bool online = Outside.Current.IsOnline();
            if (!online) OnInternetReachabilityChanged(false);
            else if (!wasOnline) RestartTest();
            wasOnline = online;
            yield return Wait.Seconds(1);
        }
    }

    void OnInternetReachabilityChanged(bool reachable)
    {
        mCoroutine?.Stop();
        NetworkTesting = false;
        if (reachable == InternetReachable) return;
        Debuger.Log($"[VTL][Network] Internet Reachability Changed: Reachable = {reachable}");
        InternetReachable = reachable;
        ReachabilityChanged?.Invoke(reachable);
    }
}
