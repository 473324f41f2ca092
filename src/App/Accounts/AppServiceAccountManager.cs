using Engine;
using Failure = System.Action<Wheelhouse.Accounts.LumadexError>;
using Success = System.Action<Wheelhouse.Accounts.ZylResponse>;

namespace Wheelhouse.Accounts;

/// <summary>
/// What screens can ask of the account service. "success" gets every reply, also one that refuses: look at its code.
/// "failure" is told when there was none. After a sign-in or registration with code 0 the user is signed in and saved; else nobody is.
/// </summary>
public sealed class AppServiceAccountManager : AppService
{
    /// <summary>Signs in by e-mail address or phone number, with the letters read from the last captcha.</summary>
    public static void userLogin(string areaCode, string userName, string password, string? code, Success? success, Failure? failure) =>
        UserCenterManager.userLogin(areaCode, userName, password, code, success, failure);

    public static void loginWithPhone(string phone, string password, Success? success, Failure? failure) =>
        UserCenterManager.loginWithPhone(phone, password, null, success, failure);

    public static void loginWithEmail(string email, string password, string? code, Success? success, Failure? failure) =>
        UserCenterManager.loginWithEmail(email, password, code, success, failure);

    /// <summary>Signs in this machine's own user, who is made and named the first time. Needs no network; ends like any sign-in.</summary>
    public static void loginWithoutAccount(Success? success, Failure? failure) => LocalUser.SignIn(success, failure);

    /// <summary>Creates an account and signs it in.</summary>
    public static void registWithPhone(string phone, string password, string sms, bool subscription, Success? success, Failure? failure) =>
        UserCenterManager.registWithPhone(phone, password, sms, subscription, success, failure);

    /// <summary>Creates an account and signs it in. The code is a captcha's, once the service has asked for one.</summary>
    public static void registWithEmail(
        string email, string password, string? code, bool subscription, Success? success, Failure? failure) =>
        UserCenterManager.registWithEmail(email, password, code, subscription, success, failure);

    /// <summary>Sets a new password.</summary>
    public static void resetPassWithPhone(string phone, string password, string sms, Success? success, Failure? failure) =>
        UserCenterManager.resetPassWithPhone(phone, password, sms, success, failure);

    /// <summary>Has the service write to the user how to get in again.</summary>
    public static void resetPassWithEmail(string email, string? code, Success? success, Failure? failure) =>
        UserCenterManager.resetPassWithEmail(email, code, success, failure);

    /// <summary>Forgets the user at once, whatever the service says.</summary>
    public static void logout() => UserCenterManager.logout();

    /// <summary>Asks whether a password is strong enough.</summary>
    public static void verifyPassword(string password, Success? success, Failure? failure) =>
        UserCenterManager.verifyPassword(password, success, failure);

    /// <summary>Asks whether a code is the one that was sent, without using it up.</summary>
    public static void checkSMSCode(
        string areaCode, string phone, string sms, UserCenterSMSType type, Success? success, Failure? failure) =>
        UserCenterManager.checkSMSCode(areaCode, phone, sms, type, success, failure);

    /// <summary>Asks whether a code is the one that was sent to a Chinese number, without using it up.</summary>
    public static void verifyPhone(string phone, string sms, UserCenterSMSType type, Success? success, Failure? failure) =>
        UserCenterManager.verifyPhone(phone, sms, type, success, failure);

    /// <summary>Has a code sent to a phone.</summary>
    public static void retriveSMSCode(string phone, UserCenterSMSType type, Success? success, Failure? failure) =>
        UserCenterManager.retriveSMSCode(phone, type, success, failure);

    /// <summary>Fetches a new captcha. Only the last one counts, on whichever page it is; one that was overtaken never arrives.</summary>
    public static void fetchVerifyCodeImage(Action<Bitmap>? completion, Failure? failure) =>
        UserCenterManager.fetchVerifyCodeImage(completion, failure);

    /// <summary>Fetches the user's profile, saves and announces it.</summary>
    public static void queryUserProfile(Success? success, Failure? failure) => UserCenterManager.queryUserProfile(success, failure);

    /// <summary>Changes the user's profile, saves and announces it.</summary>
    public static void updateProfile(LumadexProfileModelTemp profile, Success? success, Failure? failure) =>
        UserCenterManager.updateProfile(profile, success, failure);

    /// <summary>Asks whether the user's token still counts: 504 says no.</summary>
    public static void verifyTokenValidity(Success? success, Failure? failure) => UserCenterManager.verifyTokenValidity(success, failure);
}
