using Wheelhouse.Frame;

namespace Wheelhouse.Services;

/// <summary>Where a service or a page is, under test and for everyone.</summary>
public sealed record URLInfo(string DebugURL, string ReleaseURL)
{
    /// <summary>What follows a page's address in each language that the page has.</summary>
    public Dictionary<ZylLanguageType, string> Extras { get; init; } = [];
}
