using System.Buffers.Binary;
using System.Globalization;
using Wheelhouse.Frame;

namespace Wheelhouse.Bridge;

/// <summary>What the device library knows and does of the machine that the application runs on. Events come on the main thread.</summary>
public sealed class ZylNativeController : ZylEventHandler
{
    readonly ZylDeviceBridge bridge = ZylDeviceBridge.Instance;
    readonly List<string> files = [];

    public event Action? AppDidEnterBackground, AppDidEnterForeground;

    /// <summary>What became of joining a network.</summary>
    public event Action<int>? OnWLANWiFiSelectedCallback;

    public event Action<List<ZylWiFiSSIDInfo>>? OnWLANWiFiListUpdated;

    /// <summary>The files that were chosen in the dialog; none when it was cancelled.</summary>
    public event Action<List<string>>? OnOpenFiles;

    public ZylNativeController() => bridge.RegisterEventHandler(this, ZylBridgeEventType.NativeFunctions);

    public string GetWebviewUserAgent() => bridge.GetStringValueWithEvent(Event(ZylNativeFunctionKeys.UserAgent));
    public string GetCountryCodeFromSIM() => bridge.GetStringValueWithEvent(Event(ZylNativeFunctionKeys.CountryCodeFromSIM));
    public bool GetIsMobileSupport5G() => new ZylParamValue(bridge.GetStringValueWithEvent(Event(ZylNativeFunctionKeys.IsSurports5G))).BoolValue;

    /// <summary>The pixels that the screen lacks at its edge.</summary>
    public int GetNotchHeight() => bridge.GetIntValueWithEvent(Event(ZylNativeFunctionKeys.NotchHeight));

    public int GetBrightness() => bridge.GetIntValueWithEvent(Event(ZylNativeFunctionKeys.GetBrightness));
    public void SetBrightness(int brightness) => bridge.SendEvent(Event(ZylNativeFunctionKeys.SetBrightness), (ulong)brightness, 0);

    /// <summary>Opens the system's own settings.</summary>
    public void OpenSettingsView() => bridge.SendEvent(Event(ZylNativeFunctionKeys.OpenSettingsView));

    /// <summary>Lets the user choose files, which <see cref="OnOpenFiles"/> tells.</summary>
    public void OpenFileDialog()
    {
        files.Clear();
        bridge.SendEvent(Event(ZylNativeFunctionKeys.OpenFileDialog));
    }

    public void OnEventCallback(ZylBridgeEvent e, ReadOnlySpan<byte> data, ulong tag)
    {
        var function = (ZylNativeFunctionKeys)e.SubType;
        if (function == ZylNativeFunctionKeys.APPStatus)
        {
            int status = BinaryPrimitives.ReadInt32LittleEndian(data);
            ZylThreading.DispatchOnMainThread(() => OnStatus(status));
        }
        else if (function is ZylNativeFunctionKeys.RefreshWiFiList or ZylNativeFunctionKeys.WLANWiFiSelection or ZylNativeFunctionKeys.OpenFileDialog)
        {
            string text = data.Text();
            ZylThreading.DispatchOnMainThread(() => OnText(function, text));
        }
    }

    void OnStatus(int status)
    {
        if (status == 0) AppDidEnterBackground?.Invoke();
        else if (status == 1) AppDidEnterForeground?.Invoke();
    }

    void OnText(ZylNativeFunctionKeys function, string text)
    {
        if (function == ZylNativeFunctionKeys.RefreshWiFiList)
        {
            if (OnWLANWiFiListUpdated is { } updated && ZylTextCoding.FromJson<ZylWifiSSIDListData>(text) is { } networks) updated(networks.list);
        }
        else if (function == ZylNativeFunctionKeys.WLANWiFiSelection)
        {
            if (int.TryParse(text, CultureInfo.InvariantCulture, out int result)) OnWLANWiFiSelectedCallback?.Invoke(result);
        }
        else if (text != "") files.Add(text);
        else
        {
            Debuger.Log($"[VTL]: Open File Completed: {files.Count}");
            OnOpenFiles?.Invoke([.. files]);
        }
    }

    static ZylBridgeEvent Event(ZylNativeFunctionKeys function) => new(ZylBridgeEventType.NativeFunctions, (uint)function);
}
