using Wheelhouse.Bridge;
using Wheelhouse.Frame;

namespace Wheelhouse;

/// <summary>
/// What the application gets from outside, set before its first frame. It runs without any of it:
/// then no robot is ever linked, no service answers, and no port is opened.
/// </summary>
public sealed class Outside
{
    public static Outside Current => Application.Current.Part<Outside>();

    /// <summary>Speaks with the robot.</summary>
    public IDeviceLibrary? Device { get; set; }

    /// <summary>Lets a virtual robot meet the others of a battle room; null with a real robot.</summary>
    public IFloor? Floor { get; set; }

    /// <summary>Where battle rooms are announced and played.</summary>
    public IRoomNetwork? Rooms { get; set; }

    /// <summary>A language in place of the one that the settings name, written as there: "de".</summary>
    public string? Language { get; set; }

    /// <summary>A file with which the application was started, because the user opened it.</summary>
    public string? OpenedFile { get; set; }

    /// <summary>Answers all web requests.</summary>
    public HttpMessageHandler? Web { get; set; }

    /// <summary>Asks the system whether this machine is on any network, which takes it up to some ms.</summary>
    public Func<bool> IsOnline { get; set; } = static () => false;

    /// <summary>Tells how this machine is moved; null on desktops, which stand still.</summary>
    public IMotionSensors? Motion { get; set; }

    /// <summary>Tells where this machine is; null on desktops, which don't know.</summary>
    public ILocationSensor? Location { get; set; }

    /// <summary>The system's Wi-Fi; null where the application must leave it alone.</summary>
    public ISystemWiFi? WiFi { get; set; }

    /// <summary>Whether ports may be opened to hear robots on the network.</summary>
    public bool OpensPorts { get; set; }

    /// <summary>Keeps secrets; in the application's folder, unless the program names the system's own store.</summary>
    public ISecretStore Secrets { get; set; } = new SecretFiles(Path.Combine(Application.Current.Folder, "Secrets"));
}
