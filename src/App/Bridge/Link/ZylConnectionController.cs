using System.Buffers.Binary;
using System.Globalization;
using System.Net;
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

    const string QX_CONNECTION_APPID_KEY = "QX_CONNECTION_APP_ID_KEY", QX_CONNECTED_DEVICE_ID_KEY = "QX_CONNECTED_DEVICE_ID_KEY";

    readonly Configuration mConfiguration = Configuration.Current;
    readonly ZylNetworkManager mNetwork = ZylNetworkManager.DefaultManager;
    readonly Dictionary<string, ZylRobotBroadcastMessage> mBroadcastMessages = [];
    readonly ZylUDPServer mUDPServer;
    readonly WiFiPasswords mPasswords = new();
    string? mCurrentSSID, mCurrentBSSID, mConnectingMac;

    /// <summary>The network that the last pairing code was for. It names the robot's network where this machine is on no Wi-Fi.</summary>
    string? mCodeSSID;

    string mConnectingIP, mConnectedDeviceID = ZylPlayerPrefs.GetString(QX_CONNECTED_DEVICE_ID_KEY);

    public ZylConnectionController()
    {
        mUDPServer = new(QX_UDP_SERVER_PORT) { MessageHandler = OnRobotBroadcastMessage };
        mConnectingIP = QX_SW_DEFAULT_SERVER_IP;
    }

    /// <summary>A robot has read the pairing code and is linked; given its address.</summary>
    public event Action<string>? OnPairCompleted;

    public event Action<string>? OnTargetIPChanged;

    /// <summary>All robots heard on this network, by their addresses.</summary>
    public event Action<IReadOnlyDictionary<string, ZylRobotBroadcastMessage>>? OnBroadcastMessageChanged;

    public IReadOnlyDictionary<string, ZylRobotBroadcastMessage> Broadcasts => mBroadcastMessages;

    /// <summary>The id by which robots know this application. It is drawn once and stays.</summary>
    public ulong AppID { get; } = LoadAppID();

    public bool IsDeviceConnected { get; private set; }

    /// <summary>The Wi-Fi network that this machine is on.</summary>
    public string? TargetSSID => mCurrentSSID;

    /// <summary>Where the link goes.</summary>
    public string TargetIP => mConnectingIP;

    /// <summary>Whether the address of that network's access point is known.</summary>
    public bool HasBSSID => mCurrentBSSID is not null;

    string QX_SW_DEFAULT_SERVER_IP => mConfiguration.RobotAddress;
    int QX_UDP_SERVER_PORT => mConfiguration.BroadcastPort;
    int QX_UDP_CLIENT_PORT => mConfiguration.AnswerPort;

    static ulong LoadAppID()
    {
        if (ulong.TryParse(ZylPlayerPrefs.GetString(QX_CONNECTION_APPID_KEY), CultureInfo.InvariantCulture, out ulong id)) return id;
        id = BitConverter.ToUInt64(RandomNumberGenerator.GetBytes(sizeof(ulong)));
        ZylPlayerPrefs.SetString(QX_CONNECTION_APPID_KEY, id.ToString(CultureInfo.InvariantCulture));
        return id;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Debuger.Log($"[VTL] Conn: PlayerPrefers Loaded AppID: {AppID}\tDeviceID: {mConnectedDeviceID}");
        mNetwork.OnSSIDChanged += OnWiFiSSIDChanged;
        OnWiFiSSIDChanged(mNetwork.SSID);
    }

    protected override void OnStart()
    {
        ZylCommandController.Instance.StartListeningOnKey(ZylKeys.ZylAirLinkConnection, this, OnLink, fetch: true);
        OpenLink(TargetIP);
        if (Outside.Current.OpensPorts) mUDPServer.Start();
    }

    protected override void OnDestroy()
    {
        mUDPServer.MessageHandler = null;
        mUDPServer.Stop();
        ZylCommandController.Instance.StopListening(ZylKeys.ZylAirLinkConnection, this);
    }

    /// <summary>Closes the port on which robots are heard, and opens it again a second later.</summary>
    public void RestartUDPServer() => Run(RestartUDPServerWithDelay());

    /// <summary>The six bytes of the access point's address; none when it isn't known.</summary>
    public byte[] GetBSSIDBytes() => HasBSSID ? Convert.FromHexString(mCurrentBSSID!.Replace(":", ""))[..6] : [];

    public bool IsMyAppID(ulong appId) => appId == AppID;

    public string GetWiFiPassword(string? ssid) => string.IsNullOrEmpty(ssid) ? InvalidPassword : mPasswords[ssid] ?? InvalidPassword;

    /// <summary>Remembers the password of the network that this machine is on.</summary>
    public void SetWiFiPassword(string? password)
    {
        if (TargetSSID != null) mPasswords[TargetSSID] = password ?? "";
    }

    /// <summary>The text of the code with which a robot joins a network and pairs; empty without a network.</summary>
    /// <param name="ssid">The network's name; empty for the one that this machine is on.</param>
    public string GetQRMessage(string? password, string ssid)
    {
        string? name = ssid == "" ? TargetSSID : ssid;
        mCodeSSID = name;
        return name is null ? "" : PairingCode.Write(AppID, name, password ?? "", name == TargetSSID ? GetBSSIDBytes() : []);
    }

    void OnWiFiSSIDChanged(string? ssid)
    {
        Debuger.Log($"[VTL] Conn: On WiFi SSID Changed: {ssid}");
        if (ssid == TargetSSID) return;
        mCurrentSSID = ssid;
        mCodeSSID = null;
        mCurrentBSSID = mNetwork.BSSID;
        mUDPServer.DropPending();   // a robot's call from the last network would point the link at an address that is gone
        mBroadcastMessages.Clear();
        OnBroadcastMessageChanged?.Invoke(mBroadcastMessages);
        if (ssid == null || TargetIP == QX_SW_DEFAULT_SERVER_IP) return;
        Debuger.Log($"[VTL] Conn: Reset Connection To: {QX_SW_DEFAULT_SERVER_IP}");
        mConnectingIP = QX_SW_DEFAULT_SERVER_IP;
        RestartDeviceConnection(mConnectingIP);
    }

    void OnLink(ZylResult result)
    {
        if (result.Succeeded) OnDeviceConnectionChanged(result.Value.BoolValue);
    }

    public void OnDeviceConnectionChanged(bool connected)
    {
        IsDeviceConnected = connected;
        Debuger.Log($"[VTL] Conn: Connection Changed {connected}");
        if (!connected || mConnectingMac == null) return;
        Debuger.Log($"[VTL] Conn: Device Connected, Try Save DeviceId: {mConnectingMac}");
        ResetConnectedDeviceID(mConnectingMac);
        mConnectingMac = null;
    }

    /// <summary>Takes a datagram that came to the port on which robots are heard.</summary>
    public void OnRobotBroadcastMessage(int errorCode, byte[] data, IPAddress source)
    {
        if (errorCode == ZylUDPServer.Error)
        {
            RestartUDPServer();
        }
        else if (ZylRobotBroadcastMessage.Read(data) is not { IsValid: true } message)
        {
            Debuger.Log($"[VTL] Conn: Broadcast Message Invalid Length = {data.Length} !!! ");
        }
        else if (!message.MayComeFrom(source))
        {
            Debuger.LogWarning($"[VTL] Conn: Broadcast of {message.IP} came from {source}");
        }
        else
        {
            OnRecvNewBroadcastMessage(message);
            Follow(message);
        }
    }

    public void OnRecvNewBroadcastMessage(ZylRobotBroadcastMessage message)
    {
        mBroadcastMessages[message.IP] = message;
        OnBroadcastMessageChanged?.Invoke(mBroadcastMessages);
    }

    void Follow(ZylRobotBroadcastMessage robot)
    {
        bool isMine = IsMyAppID(robot.AppID), isTarget = robot.IP == TargetIP, isKnown = IsMyConnectedDevice(robot.MAC);
        if (robot.IsPairing && isMine)
        {
            if (IsDeviceConnected && isTarget) CompletePairing();
            else ResetConnection(robot.IP, robot.MAC, clearCache: true);
        }
        else if (robot.IsPairing)
        {
            if (isTarget && isKnown) ResetConnection(QX_SW_DEFAULT_SERVER_IP, null, clearCache: true);
        }
        else if (IsDeviceConnected)
        {
            if (isTarget && !isMine) ResetConnection(QX_SW_DEFAULT_SERVER_IP, null);
        }
        else if (isMine && isKnown)
        {
            ResetConnection(robot.IP, robot.MAC);
        }
    }

    void CompletePairing()
    {
        SendACKForConnectSucceeded();
        OnPairCompleted?.Invoke(TargetIP);
    }

    void SendACKForConnectSucceeded()
    {
        Debuger.Log($"[VTL] Conn: Send ACK To IP: {TargetIP}\tWith Data: {AppID}");
        byte[] answer = new byte[sizeof(ulong)];
        BinaryPrimitives.WriteUInt64LittleEndian(answer, AppID);
        bool sent = mUDPServer.SendDataTo(TargetIP, QX_UDP_CLIENT_PORT, answer);
        Debuger.Log($"[VTL] Conn: Send ACK: {(sent ? "Succeeded" : "Failed")}");
    }

    /// <param name="clearCache">Forgets the robot that was linked last.</param>
    public void ResetConnection(string ip, string? mac, bool clearCache = false)
    {
        if (ip == TargetIP) return;
        Debuger.Log($"[VTL] Conn: Reset Connection: {ip}\tMacAddr: {mac}\tClearCache: {clearCache}");
        if (clearCache)
        {
            Debuger.Log("[VTL] Conn: Clear DeviceId");
            ResetConnectedDeviceID(null);
        }
        mConnectingIP = ip;
        mConnectingMac = mac;
        RestartDeviceConnection(ip);
        OnTargetIPChanged?.Invoke(ip);
    }

    public void RestartDeviceConnection(string host)
    {
        ZylDeviceBridge.Instance.SendEvent(Event(ZylConnectionKeys.Close));
        if (host != "") OpenLink(host);
        Debuger.Log($"[VTL] Conn: Send Restart Connection Event: {host}");
    }

    void OpenLink(string host)
    {
        ZylDeviceBridge.Instance.SendEvent(Event(ZylConnectionKeys.SetWiFiIP), host, 0);
        ZylDeviceBridge.Instance.SendEvent(Event(ZylConnectionKeys.SetWiFiPort), (ulong)mConfiguration.LinkPort, 0);
        ZylDeviceBridge.Instance.SendEvent(Event(ZylConnectionKeys.Open));
    }

    static ZylBridgeEvent Event(ZylConnectionKeys key) => new(ZylBridgeEventType.Connection, (uint)key);

    /// <summary>Starts the server again after a while. A start that fails reports an error, which leads here again.</summary>
    IEnumerator<Wait> RestartUDPServerWithDelay()
    {
        mUDPServer.Stop();
        yield return Wait.Seconds(1);
        Debuger.Log("[VTL] Conn: UDP Server Restart...");
        if (!mUDPServer.Start()) Debuger.LogWarning("[VTL] Conn: UDP Server Restart Failed...");
    }

    /// <summary>A robot counts as the same only on the same network. Empty for none.</summary>
    public static string MakeDeviceID(string? ssid, string? mac) =>
        string.IsNullOrEmpty(ssid) || string.IsNullOrEmpty(mac) ? "" : ssid + mac;

    /// <summary>Whether a robot is the one that was linked last. Where no network has a name, its own address decides.</summary>
    public bool IsMyConnectedDevice(string mac) => mConnectedDeviceID != "" && (RobotsSSID is { } network
        ? mConnectedDeviceID == MakeDeviceID(network, mac)
        : mConnectedDeviceID.EndsWith(mac, StringComparison.Ordinal));

    string? RobotsSSID => TargetSSID ?? mCodeSSID;

    public void ResetConnectedDeviceID(string? mac)
    {
        string id = MakeDeviceID(RobotsSSID, mac);
        if (id == mConnectedDeviceID) return;
        Debuger.Log($"[VTL] Conn: ZylPlayerPrefs DeviceId Save Succeeded: {id}");
        mConnectedDeviceID = id;
        if (id == "") ZylPlayerPrefs.DeleteKey(QX_CONNECTED_DEVICE_ID_KEY);
        else ZylPlayerPrefs.SetString(QX_CONNECTED_DEVICE_ID_KEY, id);
    }
}
