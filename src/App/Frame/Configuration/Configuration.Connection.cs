namespace Wheelhouse;

public sealed partial class Configuration
{
    /// <summary>The form of the connection page: "PCNew", "PC", "MobileNew" or "Mobile".</summary>
    public string ConnectionLayout => Value("PCNew");

    /// <summary>The password of the virtual robot's router.</summary>
    public string VirtualRouterPassword => Value("robots4all");

    /// <summary>Whether the first gamepad of this machine belongs to the virtual robot.</summary>
    public bool RobotGamepad => Value(false);
}
