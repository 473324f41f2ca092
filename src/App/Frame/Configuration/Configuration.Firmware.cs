namespace Wheelhouse;

public sealed partial class Configuration
{
    /// <summary>The 32 characters with which requests to the firmware server are signed.</summary>
    public string FirmwareKey => Generated(32);

    /// <summary>The name by which the firmware server knows the robot's model.</summary>
    public string ProductCode => Value("pz284");

    /// <summary>Where the stress tester fetches releases, as "https://host"; null for the firmware server.</summary>
    public string? FirmwareFileService => Value<string?>(null);

    /// <summary>What the stress tester sends for a user who has no token.</summary>
    public string FirmwareTestToken => Value("00");
}
