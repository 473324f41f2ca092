namespace Wheelhouse;

public sealed partial class Configuration
{
    /// <summary>Whether the virtual robot has the claw.</summary>
    public bool VirtualClaw => Value(false);

    /// <summary>The password of the virtual robot's hotspot, until it is given another.</summary>
    public string VirtualWiFiPassword => Value("12345678");
}
