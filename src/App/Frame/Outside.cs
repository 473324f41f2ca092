using System.Net.NetworkInformation;
using Wheelhouse.Bridge;

namespace Wheelhouse;

/// <summary>What the application gets from outside. It is set before the application's first scene opens.</summary>
public sealed class Outside
{
    public static Outside Current => Application.Current.Part<Outside>();

    /// <summary>Speaks with the robot. Without one everything runs, and no robot is ever linked.</summary>
    public IDeviceLibrary? Device { get; set; }

    /// <summary>Answers all web requests.</summary>
    public HttpMessageHandler Web { get; set; } = new SocketsHttpHandler();

    /// <summary>Keeps secrets: in the application's folder, unless the program names the system's own store.</summary>
    public ISecretStore Secrets { get; set; } = new SecretFiles(Path.Combine(Application.Current.Folder, "Secrets"));

    /// <summary>Whether the machine is on any network.</summary>
    public Func<bool> IsOnline { get; set; } = NetworkInterface.GetIsNetworkAvailable;

    /// <summary>Whether the application may open ports of its own. The program does; a test that doesn't ask for it leaves them alone.</summary>
    public bool OpensPorts { get; set; }
}
