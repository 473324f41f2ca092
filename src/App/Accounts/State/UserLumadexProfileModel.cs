namespace Wheelhouse.Accounts;

/// <summary>How the user appears to others. All is null while nobody is signed in.</summary>
public sealed class UserLumadexProfileModel
{
    public string? nick_name { get; set; }
    public string? name { get; set; }
    public string? country { get; set; }
    public string? country_code { get; set; }

    /// <summary>The user's gender: "1" male, "2" female, "9" not disclosed.</summary>
    public string? gender { get; set; }

    public string? phone { get; set; }

    /// <summary>The service sends none: the picture is chosen on this machine.</summary>
    public string? avatar { get; set; }

    /// <summary>Reads the reply that brings the profile.</summary>
    public static UserLumadexProfileModel From(ZylResponse reply) => new()
    {
        nick_name = reply[nameof(nick_name)],
        name = reply[nameof(nick_name)],
        country = reply[nameof(country)],
        country_code = reply[nameof(country_code)],
        gender = reply[nameof(gender)],
        phone = reply[nameof(phone)],
    };
}
