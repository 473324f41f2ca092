using Engine;

namespace Wheelhouse.Accounts;

/// <summary>What a form asks of the account service.</summary>
/// <param name="Send">Starts the request, given whom to tell of a reply and of a failure.</param>
/// <param name="Granted">Follows a good reply, unless the user has left the page meanwhile.</param>
public sealed record Question(Action<Action<ZylResponse>, Action<LumadexError>> Send, Action Granted)
{
    /// <summary>Disabled until the answer; the form's main button when none is named.</summary>
    public Button? Button { get; init; }

    /// <summary>Whether the whole screen waits.</summary>
    public bool Waits { get; init; }

    /// <summary>Used up by the request, so it is replaced when that fails.</summary>
    public Captcha? Captcha { get; init; }

    /// <summary>The text key that tells of a good reply, wherever the user is by then.</summary>
    public string? Toast { get; init; }

    /// <summary>Told why the service said no.</summary>
    public Action<LoginAndRegisterErrorCode>? Refused { get; init; }
}
