using Wheelhouse.Frame;

namespace Wheelhouse.Accounts;

/// <summary>A failure without a reply that could be used.</summary>
/// <param name="message">For the user, in the current language.</param>
/// <param name="serverStatus">The HTTP status, where there was one.</param>
public sealed record LumadexError(string message, long serverStatus = -1)
{
    public Error? httpError { get; init; }

    /// <summary>The service is away, too slow, or not understood.</summary>
    public static LumadexError Network => new(Languages.GetTextByKey("common_networkerror_toast"));
}
