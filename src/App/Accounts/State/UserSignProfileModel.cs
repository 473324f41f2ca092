namespace Wheelhouse.Accounts;

/// <summary>Who is signed in, and the token that proves it. All is null while nobody is.</summary>
public sealed class UserSignProfileModel
{
    public string? nick_name { get; set; }
    public string? email { get; set; }
    public string? token { get; set; }
    public string? user_id { get; set; }
    public string? register_phone { get; set; }
    public string? area_code { get; set; }

    /// <summary>"True" when the service made the e-mail address up, for a user who registered by phone.</summary>
    public string? inner_email { get; set; }

    /// <summary>Reads the reply to a sign-in or a registration.</summary>
    public static UserSignProfileModel From(ZylResponse reply) => new()
    {
        nick_name = reply[nameof(nick_name)],
        email = reply[nameof(email)],
        token = reply[nameof(token)],
        user_id = reply[nameof(user_id)],
        register_phone = reply[nameof(register_phone)],
        area_code = reply[nameof(area_code)],
        inner_email = reply[nameof(inner_email)],
    };
}
