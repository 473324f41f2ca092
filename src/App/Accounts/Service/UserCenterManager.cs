/*
 * Turns each account operation into a form of named values and hands it on with the caller's
 * callbacks. Logins and registrations go to SignIn, which also makes the user current; password
 * resets, password checks and SMS codes go straight to Post and leave the signed-in user alone.
 * The operations share one piece of state, the key of the latest captcha picture:
 * fetchVerifyCodeImage sets it and Code sends it with the letters typed, so the picture must be
 * fetched before an operation that passes a captcha code.
 */
using Engine;
using Wheelhouse.Frame;
using Wheelhouse.Services;
using static Wheelhouse.Services.ZylServerURL;
using Failure = System.Action<Wheelhouse.Accounts.LumadexError>;
using Success = System.Action<Wheelhouse.Accounts.ZylResponse>;

namespace Wheelhouse.Accounts;

/// <summary>Speaks the protocol of the account service. Screens call it through <see cref="AppServiceAccountManager"/>.</summary>
public static partial class UserCenterManager
{
    /// <summary>Phone numbers are Chinese ones: nowhere else do users register by phone.</summary>
    const string AreaCode = "86";

    sealed class ClientState
    {
        public readonly List<Dictionary<string, object>> apiNeedsEncryptParam = [];
        /// <summary>
        /// Reached through the current application instead of a static field; the ref property of
        /// the same name lets it be assigned in place.
        /// </summary>
        public string? verifyCodeRandomKey;
    }

    /// <summary>Names the captcha picture that was asked for last.</summary>
    static ref string? verifyCodeRandomKey => ref Application.Current.Part<ClientState>().verifyCodeRandomKey;

    /// <summary>
    /// Takes the area code from the caller, while loginWithPhone fixes it to AreaCode.
    /// </summary>
    public static void userLogin(string areaCode, string userName, string password, string? code, Success? success, Failure? failure) =>
        SignIn(UserCenterLogin, [("userName", userName), ("password", password), ("areaCode", areaCode), .. Code(code)], success, failure);

    public static void loginWithPhone(string phone, string password, string? code, Success? success, Failure? failure) =>
        SignIn(UserCenterLoginByPhone, [("phone", phone), ("password", password), ("areaCode", AreaCode), .. Code(code)], success, failure);

    public static void loginWithEmail(string email, string password, string? code, Success? success, Failure? failure) =>
        SignIn(UserCenterLoginByEmail, [("email", email), ("password", password), .. Code(code)], success, failure);

    /// <summary>
    /// Proves the phone by the SMS code, so no captcha is sent. The subscription goes out as "True"
    /// or "False".
    /// </summary>
    public static void registWithPhone(string phone, string password, string sms, bool subscription, Success? success, Failure? failure) =>
        SignIn(UserCenterRegisterByPhone,
            [("phone", phone), .. Twice(password), ("areaCode", AreaCode), ("smsCode", sms), ("subscription", $"{subscription}")],
            success, failure);

    /// <summary>
    /// Has no SMS code; a captcha code goes along if the caller gives one.
    /// </summary>
    public static void registWithEmail(
        string email, string password, string? code, bool subscription, Success? success, Failure? failure) =>
        SignIn(UserCenterRegisterByEmail,
            [("email", email), .. Twice(password), ("subscription", $"{subscription}"), .. Code(code)], success, failure);

    /// <summary>
    /// Goes to Post, not SignIn: a reset doesn't sign the user in.
    /// </summary>
    public static void resetPassWithPhone(string phone, string password, string sms, Success? success, Failure? failure) =>
        Post(UserCenterResetPasswordByPhone,
            [("areaCode", AreaCode), ("phone", phone), .. Twice(password), ("smsCode", sms)], success, failure);

    /// <summary>
    /// Carries no new password, only the address, a page to return to and the language.
    /// </summary>
    public static void resetPassWithEmail(string email, string? code, Success? success, Failure? failure) =>
        Post(UserCenterResetPasswordByEmail,
            [("email", email), ("backUrl", Configuration.Current.Address("www")), ("locale", Locale), .. Code(code)], success, failure);

    public static void verifyPassword(string password, Success? success, Failure? failure) =>
        Post(UserCenterCheckWeakPassword, [("password", password)], success, failure);

    /// <summary>
    /// Uses the same operation as verifyPhone, but with the caller's area code. The type goes along
    /// as the purpose of the code.
    /// </summary>
    public static void checkSMSCode(
        string areaCode, string phone, string sms, UserCenterSMSType type, Success? success, Failure? failure) =>
        Post(UserCenterGetVerifyCode, [("areaCode", areaCode), ("phone", phone), ("smsCode", sms), Purpose(type)], success, failure);

    public static void verifyPhone(string phone, string sms, UserCenterSMSType type, Success? success, Failure? failure) =>
        Post(UserCenterGetVerifyCode, [("phone", phone), ("areaCode", AreaCode), ("smsCode", sms), Purpose(type)], success, failure);

    /// <summary>
    /// The language is fixed here and doesn't follow Locale.
    /// </summary>
    public static void retriveSMSCode(string phone, UserCenterSMSType type, Success? success, Failure? failure) =>
        Post(UserCenterSendVerifyCode, [("phone", phone), ("areaCode", AreaCode), ("lang", "zh_CN"), Purpose(type)], success, failure);

    public static void fetchVerifyCodeImage(Action<Bitmap>? completion, Failure? failure)
    {
        // Sixteen random digits, made anew for each picture.
        string key = Application.Current.Scene.Random.GetString("0123456789", 16);
        // Set before the request starts, so that a picture still on its way for an earlier key no
        // longer matches when it comes.
        verifyCodeRandomKey = key;
        // The key is appended directly to the end of the operation's address.
        LumadexManager.Instance!.GetImage(
            ZylServerURLManager.defaultManager.GetURLString(UserCenterSendRandomCode, NetworkConst.isDebug) + key, picture =>
        {
            // An older picture that comes late would show letters which no longer count.
            if (key == verifyCodeRandomKey) completion?.Invoke(picture);
        }, failure);
    }

    /// <summary>
    /// Gives both values or none: a null or empty code adds nothing to the form. The key is read
    /// when the form is built, so fetching another picture before that changes what is sent.
    /// </summary>
    static (string, string?)[] Code(string? code) =>
        string.IsNullOrEmpty(code) ? [] : [("verificationCode", code), ("srandom", verifyCodeRandomKey)];

    /// <summary>
    /// The form repeats the password as its own confirmation; comparing two typed entries is left
    /// to the caller.
    /// </summary>
    static (string, string?)[] Twice(string password) => [("password", password), ("confirmPassword", password)];

    /// <summary>
    /// The format D writes the number, not the name: UserCenterSMSType_Register becomes "2".
    /// </summary>
    static (string, string?) Purpose(UserCenterSMSType type) => ("smsType", $"{type:D}");

    /// <summary>
    /// Read at each use, so a change of language counts from the next request. Languages without a
    /// case of their own get "en_US".
    /// </summary>
    static string Locale => Languages.CurrentLanguageType switch
    {
        ZylLanguageType.zh => "zh_CN",
        ZylLanguageType.ja => "ja_JP",
        ZylLanguageType.zhHant => "zh_TW",
        _ => "en_US",
    };
}
