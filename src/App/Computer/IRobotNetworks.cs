namespace Wheelhouse.Computer;

/// <summary>The robot's side of the virtual networks: its own hotspot, and the router that it may be on.</summary>
public interface IRobotNetworks
{
    WiFiAccess Hotspot { get; }

    /// <summary>The router's name; null while the robot is a hotspot.</summary>
    string? RouterName { get; }

    void ReturnToHotspot();

    /// <summary>The user looks for networks.</summary>
    void OnSearched();

    /// <summary>Is called once, with the computer that the application runs on.</summary>
    void Meet(MachineWiFi machine);
}
