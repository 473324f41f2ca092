/*
 * Numbers the reasons for refusing a request. RefusedException carries one of them and takes the
 * member's name as its message, so a rename changes that text too.
 */
namespace Wheelhouse.Services;

/// <summary>The result codes by which the account service says no.</summary>
enum Refusal
{
    ProfileNeedsSignIn = 2,
    OutOfOrder = 100,
    WrongAccountOrPassword = 305,
    BadEmail = 400,
    NoSuchAccount = 502,
    NotSignedIn = 503,
    TokenExpired = 504,
    CodeTooSoon = 507,
    EmailTaken = 509,
    PhoneTaken = 510,
    BadPhone = 512,
    WrongSmsCode = 513,
    BadSignature = 514,
    BadRequest = 515,
    WeakPassword = 522,
    WrongCaptcha = 524,
    PasswordsDiffer = 525,
    NeedsCaptcha = 526,
}
