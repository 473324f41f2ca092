namespace Wheelhouse.Accounts;

/// <summary>What the first step of a registration has found out.</summary>
/// <param name="Name">An e-mail address, or a phone number.</param>
/// <param name="SmsCode">What was sent to the phone; null for an e-mail address.</param>
public sealed record NewAccount(string Name, string Password, string? SmsCode)
{
    public bool ByPhone => SmsCode is not null;

    public void Register(string? captcha, Action<ZylResponse> success, Action<LumadexError> failure)
    {
        if (SmsCode is null) AppServiceAccountManager.registWithEmail(Name, Password, captcha, subscription: true, success, failure);
        else AppServiceAccountManager.registWithPhone(Name, Password, SmsCode, subscription: false, success, failure);
    }

    public void Login(Action<ZylResponse> success, Action<LumadexError> failure)
    {
        if (ByPhone) AppServiceAccountManager.loginWithPhone(Name, Password, success, failure);
        else AppServiceAccountManager.loginWithEmail(Name, Password, null, success, failure);
    }
}
