namespace Wheelhouse.Maintenance;

/// <summary>One version of the robot's firmware, as its description tells it. The rules for rollback and expiry are only carried.</summary>
public sealed record FirmwareRelease
{
    /// <summary>The version while none is known.</summary>
    public const string NoVersion = "00.00.00";

    public static FirmwareRelease None { get; } = new();

    public string version { get; init; } = NoVersion;
    public string? deviceid { get; init; }
    public string? antirollback { get; init; }
    public string? antirollback_ext { get; init; }
    public string? enforce { get; init; }
    public string? enforce_ext { get; init; }
    public string? enforce_time { get; init; }
    public string? expire { get; init; }

    /// <summary>The date of the release, as in "2026/05/12".</summary>
    public string? from { get; init; }

    public IReadOnlyList<FirmwareModule> mModuleList { get; init; } = [];

    /// <summary>
    /// Whether the release is known: the server or the robot has answered; for the cache, all modules are there and intact.
    /// </summary>
    public bool isValid { get; init; }

    /// <summary>The size of all modules, in bytes.</summary>
    public int Size => (int)Math.Clamp(mModuleList.Sum(static module => (long)module.size), 0, int.MaxValue);

    /// <summary>
    /// A copy of the release that is no longer valid and has no version. This one stays as it is, since a worker may be reading it.
    /// </summary>
    public FirmwareRelease Reset() => this with { isValid = false, version = NoVersion };
}

/// <summary>The firmware of one part of the robot.</summary>
/// <param name="filename">The full path of its file.</param>
public sealed record FirmwareModule(string? id, string? version, string? type, string? group, int size, string? md5, string filename)
{
    public const string GamePadId = "0600";
}
