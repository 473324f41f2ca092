namespace Wheelhouse.Accounts;

/// <summary>What is to change in the user's profile. Only name, country code and gender are sent.</summary>
public sealed class LumadexProfileModelTemp() : LumadexBaseObject
{
    public LumadexProfileModelTemp(string? token, string? id, string? name, string? country, string? countryCode, string? gender)
        : this()
    {
        this.token = token;
        this.id = id;
        this.name = name;
        this.country = country;
        country_code = countryCode;
        this.gender = gender;
    }

    public string? token { get; init; }
    public string? id { get; init; }
    public string? country { get; init; }
    public string? name { get; init; }
    public string? country_code { get; init; }

    /// <summary>The gender as <see cref="AccountManager.GetGenderStringById"/> gives it.</summary>
    public string? gender { get; init; }
}
