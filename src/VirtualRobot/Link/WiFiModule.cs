using Engine;
using Wheelhouse.Computer;
using Wheelhouse.Control;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>The network that the robot is on: its own hotspot, or a router that a pairing code has sent it to.</summary>
public sealed class WiFiModule : RobotModule, IRobotNetworks
{
    /// <summary>Seconds for which a start looks for the robot on the router.</summary>
    const float SecondsToFind = 4;
    const int FramesBetweenBroadcasts = 30;

    readonly Configuration configuration = Configuration.Current;
    Beacon? beacon;
    long nextBroadcast;
    bool isMoving, wasLinked;

    /// <summary>The application looks for networks, as a user does who has switched the robot on.</summary>
    internal event Action? Searched;

    /// <summary>The name and password of the robot's own network. They outlast a restart.</summary>
    public WiFiAccess Hotspot { get; private set; } = new("Wheelhouse-4F21", Configuration.Current.VirtualWiFiPassword);

    /// <summary>The router that the robot is on; null while it is a hotspot itself.</summary>
    public PairingRequest? Router { get; private set; }

    string? IRobotNetworks.RouterName => Router?.Name;

    /// <summary>Whether it still waits for the application's answer.</summary>
    public bool IsPairing { get; private set; }

    public string? Address => Router is null ? configuration.RobotAddress : beacon?.Address.ToString();

    internal MachineWiFi Machine { get; private set; } = null!;

    /// <summary>Whether anything can travel between robot and machine.</summary>
    internal bool HasWay => !isMoving && (Router is null ? Machine.IsOnHotspot : Machine.Current?.Name == Router.Name || Machine.HasCable);

    /// <summary>Starts the Wi-Fi anew with another name or password. A machine that was on the hotspot has to join it again.</summary>
    internal void RestartHotspot(WiFiAccess access)
    {
        Hotspot = access;
        Memory.Set(nameof(Hotspot), access);
        MoveTo(Router);
    }

    /// <summary>Joins a router and calls for the application there; false if it gets no address.</summary>
    internal bool JoinRouter(PairingRequest request)
    {
        if ((beacon ??= Beacon.Open(configuration)) is null) return false;
        IsPairing = true;
        MoveTo(request);
        return true;
    }

    public void ReturnToHotspot()
    {
        if (Router is null) return;
        OnStop();
        MoveTo(null);
    }

    public void OnSearched() => Searched?.Invoke();

    /// <summary>Puts robot and machine where they start: on the virtual router if both were there, else on the hotspot.</summary>
    public void Meet(MachineWiFi machine)
    {
        Machine = machine;
        machine.StartOn(router: Router is not null);
        machine.Changed += OnWayChanged;
        if (Router is not null) Scene.Tasks.Run(FindOnRouter(Router));
    }

    internal override void OnCreate()
    {
        if (Memory.Get(nameof(Hotspot), Hotspot) is { Name.Length: > 0, Password: not null } hotspot) Hotspot = hotspot;
        if (Memory.Get<PairingRequest?>(nameof(Router), null) is { Name: MachineWiFi.RouterName, Password: not null } router)
            Router = router;
        Report();
    }

    internal override void OnLateUpdate()
    {
        if (Router is null || beacon is null || Scene.Frame < nextBroadcast) return;
        nextBroadcast = Scene.Frame + FramesBetweenBroadcasts;
        if (beacon.HasAnswer(Router.AppID)) IsPairing = false;
        if (HasWay && !Get<LinkModule>().Interlock.IsBlocked) beacon.Broadcast(IsPairing, Router.AppID);
    }

    internal override void OnLink(bool up) => wasLinked |= up;

    internal override void OnStop()
    {
        beacon?.Dispose();
        beacon = null;
        IsPairing = false;
    }

    void MoveTo(PairingRequest? router)
    {
        isMoving = true;
        Get<LinkModule>().Refresh();
        Router = router;
        isMoving = false;
        Report();
        if (Machine.IsOnHotspot) Machine.Leave();
        OnWayChanged();
    }

    void Report()
    {
        Keys.Set(ZylWiFiLinkMode, (long)(Router is null ? LinkMode.AP : LinkMode.Station));
        Keys.Set(ZylWiFiLinkSSID, Router?.Name ?? Hotspot.Name);
        Keys.Set(ZylWiFiLinkPassword, Router?.Password ?? Hotspot.Password);
    }

    void OnWayChanged()
    {
        bool together = Router?.Name == MachineWiFi.RouterName && Machine.Current?.Name == MachineWiFi.RouterName;
        if (together) Memory.Set(nameof(Router), Router!);
        else Memory.Forget(nameof(Router));
        Get<LinkModule>().RefreshSoon();
    }

    /// <summary>A start never ends without a robot: where the two don't find each other, both go back to the hotspot.</summary>
    IEnumerator<Wait> FindOnRouter(PairingRequest remembered)
    {
        yield return Wait.Until(() => Get<LinkModule>().IsOpen);
        if ((beacon ??= Beacon.Open(configuration)) is not null) yield return Wait.Seconds(SecondsToFind);
        if (wasLinked || Router != remembered) yield break;
        ReturnToHotspot();
        Machine.StartOn(router: false);
    }
}
