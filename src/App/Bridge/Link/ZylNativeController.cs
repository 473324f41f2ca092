using System.Buffers.Binary;
using System.Globalization;
using Wheelhouse.Frame;
using Function = Wheelhouse.Bridge.ZylNativeFunctionKeys;

namespace Wheelhouse.Bridge;

/// <summary>What the device library knows and does of the machine that the application runs on. Events come on the main thread.</summary>
public sealed class ZylNativeController : ZylEventHandler
{
    readonly ZylDeviceBridge bridge = ZylDeviceBridge.Instance;
    readonly List<string> mOpenFiles = [];

    /// <summary>The system stops or continues the application. A desktop lets it run, also while nobody sees it.</summary>
    public event Action? AppDidEnterBackground, AppDidEnterForeground, AppWillBecomeActive, AppWillBecomeInactive;

    /// <summary>What became of joining a network: 0 is joined.</summary>
    public event Action<int>? OnWLANWiFiSelectedCallback;

    public event Action<List<ZylWiFiSSIDInfo>>? OnWLANWiFiListUpdated;

    /// <summary>The files that were chosen in the dialog; none when it was cancelled.</summary>
    public event Action<List<string>>? OnOpenFiles;

    public ZylNativeController() => bridge.RegisterEventHandler(this, ZylBridgeEventType.NativeFunctions);

    /// <summary>The joins that have no answer yet. While there are any, an answer belongs to an earlier one.</summary>
    public int PendingSelections { get; private set; }

    public string GetWebviewUserAgent() => bridge.GetStringValueWithEvent(Event(Function.UserAgent));
    public string GetBuildVersion() => bridge.GetStringValueWithEvent(Event(Function.BuildVersion));
    public bool GetLocationServiceEnbled() => bridge.GetIntValueWithEvent(Event(Function.GetLocationServiceEnabled)) > 0;
    public string GetCountryCodeFromSIM() => bridge.GetStringValueWithEvent(Event(Function.CountryCodeFromSIM));
    public bool GetIsMobileSupport5G() => new ZylParamValue(bridge.GetStringValueWithEvent(Event(Function.IsSurports5G))).BoolValue;

    /// <summary>The pixels that the screen lacks at its edge.</summary>
    public int GetNotchHeight() => bridge.GetIntValueWithEvent(Event(Function.NotchHeight));

    /// <summary>Who made this machine; a desktop doesn't say.</summary>
    public string GetBrand()
    {
        const string Brand = "PC";
        Debuger.Log($"[VTL] Brand = {Brand} *************************");
        return Brand;
    }

    public int GetBrightness() => bridge.GetIntValueWithEvent(Event(Function.GetBrightness));
    public void SetBrightness(int brightness) => bridge.SendEvent(Event(Function.SetBrightness), (ulong)brightness, 0);

    public void PerformVibrate(ulong sound) => bridge.SendEvent(Event(Function.PlaySystemSound), sound, 0);

    /// <summary>Hands a file to the user; the album's controller tells how that went.</summary>
    public void ShareFile(string path) => bridge.SendEvent(Event(Function.ShareFile), path, 0);

    // A desktop leaves its windows to the user
    public void ShowWindow() { }
    public void HideWindow() { }

    /// <summary>Opens the system's own settings.</summary>
    public void OpenSettingsView() => bridge.SendEvent(Event(Function.OpenSettingsView));

    /// <summary>Looks for networks, which <see cref="OnWLANWiFiListUpdated"/> tells.</summary>
    public void RefreshWiFiList() => bridge.SendEvent(Event(Function.RefreshWiFiList));

    /// <summary>Always empty: no list is kept. Ask with <see cref="RefreshWiFiList"/>.</summary>
    public List<ZylWiFiSSIDInfo> GetCurrentAvailableWiFiList() => [];

    /// <summary>Joins a network. <see cref="OnWLANWiFiSelectedCallback"/> answers every call, in order.</summary>
    public void PerformWiFiSelection(WiFiSelection selection)
    {
        PendingSelections++;
        bridge.SendEvent(Event(Function.WLANWiFiSelection), selection.Encode(), 0);
    }

    /// <summary>Whether the machine is on a wired network.</summary>
    public bool GetEthernetConnectivity() => bridge.GetIntValueWithEvent(Event(Function.EthernetConnectivity)) > 0;

    /// <summary>Lets the user choose files, which <see cref="OnOpenFiles"/> tells.</summary>
    public void OpenFileDialog()
    {
        mOpenFiles.Clear();
        bridge.SendEvent(Event(Function.OpenFileDialog));
    }

    public void OnEventCallback(ZylBridgeEvent e, ReadOnlySpan<byte> data, ulong tag)
    {
        var function = (Function)e.SubType;
        if (function == Function.APPStatus)
        {
            int status = BinaryPrimitives.ReadInt32LittleEndian(data);
            ZylThreading.DispatchOnMainThread(() => OnStatus(status));
        }
        else if (function is Function.RefreshWiFiList or Function.WLANWiFiSelection or Function.OpenFileDialog)
        {
            string text = data.StringFromPtr();
            ZylThreading.DispatchOnMainThread(() => OnText(function, text));
        }
    }

    void OnStatus(int status)
    {
        (string? line, var listeners) = status switch
        {
            0 => ("[VTL] App Enter Background ...", AppDidEnterBackground),
            1 => ("[VTL] App Enter Foreground ...", AppDidEnterForeground),
            2 => ("[VTL] App Become Activate ...", AppWillBecomeActive),
            3 => ("[VTL] App Become Inactivate ...", AppWillBecomeInactive),
            _ => default,
        };
        if (line is not null) Debuger.Log(line);
        listeners?.Invoke();
    }

    void OnText(Function function, string text)
    {
        if (function == Function.RefreshWiFiList)
        {
            if (text != "") Debuger.Log($"WiFiSSIDList: {text}");
            if (OnWLANWiFiListUpdated is null) return;
            var found = ZylTextCoding.FromJson<ZylWifiSSIDListData>(text, "[VTL] Windows WiFi List Error: ");
            if (found is { list: { } networks }) OnWLANWiFiListUpdated(networks);
        }
        else if (function == Function.WLANWiFiSelection)
        {
            Debuger.Log($"ConnectWiFi Ret: {text}");
            PendingSelections = Math.Max(0, PendingSelections - 1);
            if (int.TryParse(text, CultureInfo.InvariantCulture, out int result)) OnWLANWiFiSelectedCallback?.Invoke(result);
        }
        else if (text != "")
        {
            Debuger.Log($"[VTL]: Open File Dialog: {text}");
            mOpenFiles.Add(text);
        }
        else
        {
            Debuger.Log($"[VTL]: Open File Completed: {mOpenFiles.Count}");
            OnOpenFiles?.Invoke([.. mOpenFiles]);
        }
    }

    static ZylBridgeEvent Event(Function function) => new(ZylBridgeEventType.NativeFunctions, (uint)function);
}
