using System.Buffers.Binary;
using System.Globalization;
using System.Net.Sockets;
using System.Security.Cryptography;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Bridge;

/// <summary>
/// Decides which robot the device library's link goes to: the one with a network of its own, or one on this machine's network
/// that has read a pairing code from here.
/// </summary>
public sealed class ZylConnectionController : BridgeComponent<ZylConnectionController>
{
    /// <summary>Stands for no password where one is asked for.</summary>
    public const string InvalidPassword = "(null)";

    const string AppIDKey = "QX_CONNECTION_APP_ID_KEY", DeviceIDKey = "QX_CONNECTED_DEVICE_ID_KEY";

    readonly Configuration configuration = Configuration.Current;
    readonly ZylNetworkManager network = ZylNetworkManager.DefaultManager;
    readonly Dictionary<string, ZylRobotBroadcastMessage> broadcasts = [];
    readonly ZylUDPServer server;
    readonly WiFiPasswords passwords = new();
    string? bssid, connectingMac;
    string connectedDeviceID = ZylPlayerPrefs.GetString(DeviceIDKey);

    public ZylConnectionController()
    {
        server = new(configuration.BroadcastPort, OnRobotBroadcastMessage, () => Run(ListenAgain()));
        TargetIP = configuration.RobotAddress;
    }

    /// <summary>A robot has read the pairing code and is linked; given its address.</summary>
    public event Action<string>? OnPairCompleted;

    public event Action<string>? OnTargetIPChanged;

    /// <summary>All robots heard on this network, by their addresses.</summary>
    public event Action<IReadOnlyDictionary<string, ZylRobotBroadcastMessage>>? OnBroadcastMessageChanged;

    public IReadOnlyDictionary<string, ZylRobotBroadcastMessage> Broadcasts => broadcasts;

    /// <summary>By which robots know this application. It is drawn once and stays.</summary>
    public ulong AppID { get; } = LoadAppID();

    public bool IsDeviceConnected { get; private set; }

    /// <summary>The Wi-Fi network that this machine is on.</summary>
    public string? TargetSSID { get; private set; }

    /// <summary>Where the link goes.</summary>
    public string TargetIP { get; private set; }

    static ulong LoadAppID()
    {
        if (ulong.TryParse(ZylPlayerPrefs.GetString(AppIDKey), CultureInfo.InvariantCulture, out ulong id)) return id;
        id = BitConverter.ToUInt64(RandomNumberGenerator.GetBytes(sizeof(ulong)));
        ZylPlayerPrefs.SetString(AppIDKey, id.ToString(CultureInfo.InvariantCulture));
        return id;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        network.OnSSIDChanged += OnWiFiSSIDChanged;
        OnWiFiSSIDChanged(network.SSID);
    }

    protected override void OnStart()
    {
        ZylCommandController.Instance.StartListeningOnKey(ZylKeys.ZylAirLinkConnection, this, OnLink, fetch: true);
        OpenLink();
        if (Outside.Current.OpensPorts && !server.Start()) Run(ListenAgain());
    }

    protected override void OnDestroy() => server.Stop();

    /// <summary>Closes the port on which robots are heard, and opens it again a second later.</summary>
    public void RestartUDPServer()
    {
        server.Stop();
        Run(ListenAgain());
    }

    public string GetWiFiPassword(string? ssid) => string.IsNullOrEmpty(ssid) ? InvalidPassword : passwords[ssid] ?? InvalidPassword;

    /// <summary>Remembers the password of the network that this machine is on.</summary>
    public void SetWiFiPassword(string? password)
    {
        if (TargetSSID != null) passwords[TargetSSID] = password ?? "";
    }

    /// <summary>The text of the code with which a robot joins a network and pairs; empty without a network.</summary>
    /// <param name="ssid">The network's name; empty for the one that this machine is on.</param>
    public string GetQRMessage(string? password, string ssid)
    {
        string? name = ssid == "" ? TargetSSID : ssid;
        return name is null ? "" : PairingCode.Write(AppID, name, password ?? "", name == TargetSSID ? bssid : null);
    }

    void OnWiFiSSIDChanged(string? ssid)
    {
        if (ssid == TargetSSID) return;
        Debuger.Log($"[VTL] Conn: On WiFi SSID Changed: {ssid}");
        (TargetSSID, bssid) = (ssid, network.BSSID);
        broadcasts.Clear();
        OnBroadcastMessageChanged?.Invoke(broadcasts);
        if (ssid == null || TargetIP == configuration.RobotAddress) return;
        TargetIP = configuration.RobotAddress;
        RestartDeviceConnection();
    }

    void OnLink(ZylResult result)
    {
        if (!result.Succeeded) return;
        IsDeviceConnected = result.Value.BoolValue;
        Debuger.Log($"[VTL] Conn: Connection Changed {IsDeviceConnected}");
        if (!IsDeviceConnected || connectingMac == null) return;
        RememberDevice(connectingMac);
        connectingMac = null;
    }

    /// <summary>Takes a datagram that came to the port on which robots are heard.</summary>
    public void OnRobotBroadcastMessage(UdpReceiveResult datagram)
    {
        var source = datagram.RemoteEndPoint.Address;
        if (ZylRobotBroadcastMessage.Read(datagram.Buffer) is not { } message)
            Debuger.Log($"[VTL] Conn: Broadcast Message Invalid Length = {datagram.Buffer.Length} !!! ");
        else if (!message.MayComeFrom(source))
            Debuger.LogWarning($"[VTL] Conn: Broadcast of {message.IP} came from {source}");
        else
        {
            broadcasts[message.IP] = message;
            OnBroadcastMessageChanged?.Invoke(broadcasts);
            Follow(message);
        }
    }

    void Follow(ZylRobotBroadcastMessage robot)
    {
        bool isMine = robot.AppID == AppID, isTarget = robot.IP == TargetIP, isKnown = IsMyConnectedDevice(robot.MAC);
        if (robot.IsPairing && isMine)
        {
            if (IsDeviceConnected && isTarget) CompletePairing();
            else ResetConnection(robot.IP, robot.MAC, forget: true);
        }
        else if (robot.IsPairing)
        {
            if (isTarget && isKnown) ResetConnection(configuration.RobotAddress, null, forget: true);
        }
        else if (IsDeviceConnected)
        {
            if (isTarget && !isMine) ResetConnection(configuration.RobotAddress, null);
        }
        else if (isMine && isKnown) ResetConnection(robot.IP, robot.MAC);
    }

    void CompletePairing()
    {
        byte[] answer = new byte[sizeof(ulong)];
        BinaryPrimitives.WriteUInt64LittleEndian(answer, AppID);
        bool sent = server.SendDataTo(TargetIP, configuration.AnswerPort, answer);
        Debuger.Log($"[VTL] Conn: Send ACK: {(sent ? "Succeeded" : "Failed")}");
        OnPairCompleted?.Invoke(TargetIP);
    }

    void ResetConnection(string ip, string? mac, bool forget = false)
    {
        if (ip == TargetIP) return;
        Debuger.Log($"[VTL] Conn: Reset Connection: {ip}\tMacAddr: {mac}\tClearCache: {forget}");
        if (forget) RememberDevice(null);
        (TargetIP, connectingMac) = (ip, mac);
        RestartDeviceConnection();
        OnTargetIPChanged?.Invoke(ip);
    }

    void RestartDeviceConnection()
    {
        ZylDeviceBridge.Instance.SendEvent(Event(ZylConnectionKeys.Close));
        OpenLink();
    }

    void OpenLink()
    {
        ZylDeviceBridge.Instance.SendEvent(Event(ZylConnectionKeys.SetWiFiIP), TargetIP, 0);
        ZylDeviceBridge.Instance.SendEvent(Event(ZylConnectionKeys.SetWiFiPort), (ulong)configuration.LinkPort, 0);
        ZylDeviceBridge.Instance.SendEvent(Event(ZylConnectionKeys.Open));
    }

    static ZylBridgeEvent Event(ZylConnectionKeys key) => new(ZylBridgeEventType.Connection, (uint)key);

    IEnumerator<Wait> ListenAgain()
    {
        do yield return Wait.Seconds(1);
        while (!server.Start());
    }

    /// <summary>A robot counts as the same only on the same network.</summary>
    string DeviceID(string? mac) => string.IsNullOrEmpty(TargetSSID) || string.IsNullOrEmpty(mac) ? "" : TargetSSID + mac;

    bool IsMyConnectedDevice(string mac) => connectedDeviceID != "" && connectedDeviceID == DeviceID(mac);

    void RememberDevice(string? mac)
    {
        connectedDeviceID = DeviceID(mac);
        if (connectedDeviceID == "") ZylPlayerPrefs.DeleteKey(DeviceIDKey);
        else ZylPlayerPrefs.SetString(DeviceIDKey, connectedDeviceID);
    }
}
