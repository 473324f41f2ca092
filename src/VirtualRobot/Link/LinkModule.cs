using Engine;
using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>The link to the application. It comes up soon after it was opened to the robot's address, if there is a way there.</summary>
public sealed class LinkModule : RobotModule
{
    const float SecondsToConnect = 0.5f;

    readonly Configuration configuration = Configuration.Current;
    string address = "";
    ulong port;

    /// <summary>The address that the link was opened to; null while it is closed.</summary>
    string? target;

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

    internal bool IsOpen => target is not null;

    internal override void OnCreate()
    {
        foreach (var key in Connections) Keys.DeclareConnection(key);
        OnEvent(ZylBridgeEventType.Connection, OnConnection);
    }

    internal override void OnLateUpdate()
    {
        // Every second, as real robots do: pages show the signal from the next report on
        if (Scene.Frame % 60 == 0) Keys.Push(ZylAirLinkSignalQuality, Keys[ZylAirLinkSignalQuality]!);
    }

    internal void Refresh()
    {
        var wifi = Get<WiFiModule>();
        bool up = IsOpen && target == wifi.Address && wifi.HasWay && !Cut && !Interlock.IsBlocked;
        if (up != IsLinked) Core.SetLink(up);
    }

    /// <summary>A link that has lost its way drops at once; a new one takes its time.</summary>
    internal void RefreshSoon()
    {
        if (IsLinked) Refresh();
        Scene.Tasks.Run(Connect());
    }

    void OnConnection(ZylBridgeEvent e, Payload payload)
    {
        switch ((ZylConnectionKeys)e.SubType)
        {
            case ZylConnectionKeys.SetWiFiIP: address = payload.Text ?? ""; break;
            case ZylConnectionKeys.SetWiFiPort: port = payload.Number ?? 0; break;
            case ZylConnectionKeys.Open:
                target = port == (ulong)configuration.LinkPort ? address : null;
                RefreshSoon();
                break;
            case ZylConnectionKeys.Close:
                target = null;
                Refresh();
                break;
        }
    }

    IEnumerator<Wait> Connect()
    {
        yield return Wait.Seconds(SecondsToConnect);
        Refresh();
    }
}
