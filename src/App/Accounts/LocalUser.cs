using System.Security.Cryptography;
using Wheelhouse.Frame;
using Wheelhouse.Services;

namespace Wheelhouse.Accounts;

/// <summary>
/// The user who starts without an account: an ordinary one of the service on this machine, with an address and a password made up here.
/// Both wait in the secret store, so the same user comes back after signing out.
/// </summary>
public sealed class LocalUser
{
    /// <summary>No mail reaches it, so no real account can have it.</summary>
    public const string Domain = "@wheelhouse.invalid";

    readonly KeptSecret secret = new("localUser");

    static KeptSecret Secret => Application.Current.Part<LocalUser>().secret;

    internal static bool Owns(string? email) => email is not null && email.EndsWith(Domain, StringComparison.Ordinal);

    internal static void SignIn(Action<ZylResponse>? success, Action<LumadexError>? failure) => Secret.Read(kept =>
    {
        if (kept?.Split(' ') is not [var email, var password] || !Owns(email))
        {
            Register(success, failure);
        }
        else
        {
            UserCenterManager.loginWithEmail(email, password, null, reply =>
            {
                // A service that refuses has lost this user. One that is out of order may still know them tomorrow.
                if (reply.Is(LoginAndRegisterErrorCode.ucLoginErrCode_WrongAccountOrPassword)) Register(success, failure);
                else success?.Invoke(reply);
            }, failure);
        }
    });

    static void Register(Action<ZylResponse>? success, Action<LumadexError>? failure)
    {
        string email = RandomNumberGenerator.GetHexString(12, lowercase: true) + Domain;
        string password = $"Aa1-{RandomNumberGenerator.GetHexString(24)}";
        UserCenterManager.registWithEmail(email, password, null, subscription: false, reply =>
        {
            if (reply.code != 0)
            {
                success?.Invoke(reply);
                return;
            }
            Secret.Write($"{email} {password}");
            var profile = new LumadexProfileModelTemp
            {
                name = Languages.GetTextByKey("account_local_user_name"),
                country_code = ZylCountryCodeManager.defaultManager.CountryCode,
            };
            // Signed in by now, with or without a name.
            UserCenterManager.updateProfile(profile, _ => success?.Invoke(reply), _ => success?.Invoke(reply));
        }, failure);
    }
}
