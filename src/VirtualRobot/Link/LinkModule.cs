using Engine;
using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>The link to the application. It comes up soon after it was opened to the robot's address.</summary>
public sealed class LinkModule : RobotModule
{
    /// <summary>The name of the robot's Wi-Fi network.</summary>
    public const string Network = "Wheelhouse-4F21";

    const float SecondsToConnect = 0.5f;

    readonly Configuration configuration = Configuration.Current;
    string address = "";
    ulong port;
    bool open;

    /// <summary>
    /// What a new link reports first, in this order. The link mode comes twice: the page where one waits for the robot
    /// takes the first report for an old one and closes at the second.
    /// </summary>
    internal static ZylKeys[] FirstReports =>
    [
        .. Connections, ZylWiFiLinkMode, ZylWiFiLinkMode, ZylVyrmekSystemWorkingDevices, ZylVyrmekSystemExceptions,
        ZylCameraSDCardIsInserted, ZylCameraSDCardHasError, ZylCameraSDCardRemaingSpaceInMB, ZylCameraSDCardAvailablePhotoCount,
        ZylCameraSDCardAvailableRecordingTimeInSeconds, ZylVyrmekBatteryPowerPercent, ZylVyrmekSystemSpeakerVolumn,
        ZylVyrmekSystemTotalHP, ZylVyrmekSystemCurrentHP,
    ];

    static ZylKeys[] Connections =>
    [
        ZylAirLinkConnection, ZylVyrmekSystemConnection, ZylGimbalConnection, ZylMainControllerConnection, ZylCameraConnection,
        ZylVyrmekInfraredGunConnection,
    ];

    /// <summary>Cuts the link, as a thick wall would.</summary>
    public bool Cut
    {
        get;
        set
        {
            field = value;
            Refresh();
        }
    }

    /// <summary>Keeps the link down, as a reboot does. Call <see cref="Refresh"/> when a condition has changed.</summary>
    internal Interlock Interlock { get; } = new();

    internal override void OnCreate()
    {
        foreach (var key in Connections) Keys.DeclareConnection(key);
        Keys.Set(ZylAirLinkSignalQuality, 60);
        Keys.Set(ZylWiFiLinkSSID, Network);
        Keys.Set(ZylWiFiLinkPassword, "12345678");
        Keys[ZylWiFiLinkAvailableChannelNumbers] = """{"channels":[36,40,44,48,149,153,157,161,165]}""";
        Keys.Set(ZylWiFiLinkCurrentChannelNumber, 149);
        OnEvent(ZylBridgeEventType.Connection, OnConnection);
    }

    internal override void OnLateUpdate()
    {
        // Every second, as real robots do: pages show the signal from the next report on
        if (Scene.Frame % 60 == 0) Keys.Push(ZylAirLinkSignalQuality, Keys[ZylAirLinkSignalQuality]!);
    }

    internal void Refresh()
    {
        bool up = open && !Cut && !Interlock.IsBlocked;
        if (up != IsLinked) Core.SetLink(up);
    }

    void OnConnection(ZylBridgeEvent e, Payload payload)
    {
        switch ((ZylConnectionKeys)e.SubType)
        {
            case ZylConnectionKeys.SetWiFiIP: address = payload.Text ?? ""; break;
            case ZylConnectionKeys.SetWiFiPort: port = payload.Number ?? 0; break;
            case ZylConnectionKeys.Open: Scene.Tasks.Run(Open()); break;
            case ZylConnectionKeys.Close:
                open = false;
                Refresh();
                break;
        }
    }

    IEnumerator<Wait> Open()
    {
        open = address == configuration.RobotAddress && port == (ulong)configuration.LinkPort;
        yield return Wait.Seconds(SecondsToConnect);
        Refresh();
    }
}
