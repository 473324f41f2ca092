using Wheelhouse.Frame;

namespace Wheelhouse.Services;

/// <summary>Where a service or a page is, under test and for everyone.</summary>
public sealed record URLInfo(string DebugURL, string ReleaseURL)
{
    /// <summary>For a page, what follows its address in each language that it has.</summary>
    public Dictionary<ZylLanguageType, string> Extras { get; init; } = [];
}
