using Engine;
using Newtonsoft.Json;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Function = Wheelhouse.Bridge.ZylNativeFunctionKeys;

namespace Wheelhouse.Computer;

/// <summary>
/// The network that the application is on: one of the system's, or one of two virtual ones, the robot's hotspot and a router.
/// Joining a virtual one leaves the system's Wi-Fi alone.
/// </summary>
public sealed class MachineWiFi
{
    public const string RouterName = "Wheelhouse Router";

    const string HotspotAddress = "02:4f:21:00:00:01", RouterAddress = "02:4f:21:00:00:02";
    const float SecondsToJoin = 1;

    readonly ILibraryEvents events;
    readonly Scene application;
    readonly IRobotNetworks robot;
    readonly SystemNetworks system;

    /// <summary>The virtual networks that it has been on, with the password of that time.</summary>
    readonly HashSet<WiFiAccess> saved = [];

    /// <summary>The join that has no answer yet.</summary>
    WiFiSelection? joining;

    internal MachineWiFi(ILibraryEvents events, Scene application, IRobotNetworks robot)
    {
        this.events = events;
        this.application = application;
        this.robot = robot;
        system = new(application, needsCable: () => robot.RouterName is { } router && router != Current?.Name);
        system.NetworkChanged += MoveTo;
        system.CableChanged += () => Changed?.Invoke();
        robot.Meet(this);
    }

    /// <summary>The network or the cable has changed.</summary>
    public event Action? Changed;

    /// <summary>The network that the machine is on; null while it is on no Wi-Fi.</summary>
    public WiFiNetwork? Current { get; private set; }

    /// <summary>A cable that tests and tools plug in.</summary>
    public bool VirtualCable
    {
        get;
        set
        {
            field = value;
            Changed?.Invoke();
        }
    }

    public bool HasCable => VirtualCable || system.HasCable;
    public bool IsOnHotspot => Current?.AccessPoint == HotspotAddress;

    static WiFiAccess Router => new(RouterName, Configuration.Current.VirtualRouterPassword);

    (WiFiAccess Access, string Address)[] Virtual => [(robot.Hotspot, HotspotAddress), (Router, RouterAddress)];

    /// <summary>Joins a virtual network at once, as a user would in the system's settings; false if there is none of this name.</summary>
    public bool JoinVirtual(string name)
    {
        if (Array.Find(Virtual, network => network.Access.Name == name) is not ({ } access, var address)) return false;
        saved.Add(access);
        system.Follows = false;
        if (address == HotspotAddress) robot.ReturnToHotspot();   // it also stands for flipping the robot's switch
        MoveTo(new(name, address));
        return true;
    }

    /// <summary>Where a start finds it. It knows the hotspot in any case.</summary>
    public void StartOn(bool router)
    {
        saved.Add(robot.Hotspot);
        var (access, address) = Virtual[router ? 1 : 0];
        saved.Add(access);
        if (Changed is null) Current = new(access.Name, address);   // nobody listens yet
        else MoveTo(new(access.Name, address));
    }

    public void Leave() => MoveTo(null);

    public void FindOnSystem(string name, Action<WiFiNetwork?> found) =>
        system.List(networks => found(networks.FirstOrDefault(network => network.Name == name)));

    /// <summary>The access point goes first: the application reads it when it gets the name.</summary>
    internal void SendNetwork()
    {
        SendAccessPoint();
        events.Send(Machine.Event(Function.WiFiSSID), Current?.Name ?? "");
    }

    internal void SendAccessPoint() => events.Send(Machine.Event(Function.WiFiBSSID), Current?.AccessPoint ?? "");

    internal bool ReadCable()
    {
        system.LookForCable();
        return HasCable;
    }

    internal void SendList()
    {
        robot.OnSearched();
        system.List(real =>
        {
            var all = Virtual.Select(one => new WiFiNetwork(one.Access.Name, one.Address, saved.Contains(one.Access))).Concat(real);
            var rows = all.DistinctBy(one => one.Name)
                .Select(one => new ZylWiFiSSIDInfo { Name = one.Name, HasPassword = one.IsKnown, Connected = one.Name == Current?.Name });
            events.Send(Machine.Event(Function.RefreshWiFiList), JsonConvert.SerializeObject(new ZylWifiSSIDListData { list = [.. rows] }));
        });
    }

    /// <summary>Every join is answered; one that is overtaken by the next has failed.</summary>
    internal void Join(WiFiSelection selection)
    {
        if (joining is not null) Answer(joined: false);
        joining = selection;
        if (Array.Find(Virtual, network => network.Access.Name == selection.Name).Access is { } access)
        {
            application.Tasks.Run(JoinSoon(selection, access));
        }
        else
        {
            system.Join(selection, network =>
            {
                if (!ReferenceEquals(joining, selection)) return;
                if (network is not null)
                {
                    system.Follows = true;
                    MoveTo(network);
                }
                Answer(joined: network is not null);
            });
        }
    }

    /// <summary>The system's settings don't know the virtual networks: for a page without a list, they are offered first.</summary>
    internal void OpenSettings()
    {
        robot.OnSearched();
        if (Configuration.Current.ConnectionLayout is "Mobile" or "MobileNew") OfferVirtual();
        else OpenSystemSettings();
    }

    void OpenSystemSettings() => system.OpenSettings(otherwise: static () => Tell("connection_open_settings_toast"));

    void OfferVirtual()
    {
        string[] names = [.. Virtual.Select(network => network.Access.Name)];
        InfoShow.ShowMultiSelectPrompt([.. names, Languages.GetTextByKey("connection_system_networks")],
            Array.IndexOf(names, Current?.Name), Take, title: Languages.GetTextByKey("connection_networks_title"));

        void Take(int index)
        {
            if (index == names.Length)
            {
                OpenSystemSettings();
            }
            else
            {
                // The pairing code will need the password
                if (names[index] == RouterName && !saved.Contains(Router)) Tell("connection_label_toast", secret: Router.Password);
                JoinVirtual(names[index]);
            }
        }
    }

    IEnumerator<Wait> JoinSoon(WiFiSelection selection, WiFiAccess access)
    {
        yield return Wait.Seconds(SecondsToJoin);
        if (!ReferenceEquals(joining, selection)) yield break;
        bool isRight = selection.UsesSaved ? saved.Contains(access) : selection.Password == access.Password;
        if (!isRight) Tell("connection_label_toast", secret: access.Password);
        Answer(isRight && JoinVirtual(access.Name));
    }

    static void Tell(string textKey, string? secret = null) =>
        Toast.MakeMessage(Languages.GetTextByKey(textKey).Replace("{0}", secret), ToastSheme.Normal, secret is not null);

    void Answer(bool joined)
    {
        joining = null;
        events.Send(Machine.Event(Function.WLANWiFiSelection), joined ? "0" : "1");
    }

    void MoveTo(WiFiNetwork? network)
    {
        Current = network;
        Changed?.Invoke();
        SendNetwork();
    }
}
