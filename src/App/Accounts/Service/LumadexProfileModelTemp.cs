namespace Wheelhouse.Accounts;

/// <summary>What is to change in the user's profile.</summary>
public sealed class LumadexProfileModelTemp
{
    public string? name { get; init; }
    public string? country_code { get; init; }

    /// <summary>As <see cref="AccountManager.GetGenderStringById"/> gives it.</summary>
    public string? gender { get; init; }
}
