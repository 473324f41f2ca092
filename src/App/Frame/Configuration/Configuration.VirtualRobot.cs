namespace Wheelhouse;

public sealed partial class Configuration
{
    /// <summary>Whether the virtual robot has the claw.</summary>
    public bool VirtualClaw => Value(false);
}
