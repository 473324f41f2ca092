namespace Wheelhouse;

public sealed partial class Configuration
{
    /// <summary>The 32 characters with which requests to the firmware server are signed.</summary>
    public string FirmwareKey => Generated(32);

    /// <summary>By which the firmware server knows the robot's model.</summary>
    public string ProductCode => Value("pz284");
}
