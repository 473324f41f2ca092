using System.Security.Cryptography;

namespace Wheelhouse.Services;

/// <summary>What another service would send by SMS or mail, this one tells the user at the screen.</summary>
public sealed partial class AccountService
{
    const string Digits = "0123456789", ForRegistering = "2", ForResetting = "3";

    /// <summary>A little less than the minute that the pages count down.</summary>
    static readonly TimeSpan smsPause = TimeSpan.FromSeconds(50);

    readonly Codes smsCodes = new(settings.Clock, Digits, guesses: 5);

    /// <summary>A code counts for one number and one purpose.</summary>
    static string SmsName(AccountForm form, string purpose) => $"{form.Phone()} {purpose}";

    void SendCode(AccountForm form, AccountBook book)
    {
        if (form["smsType"] == ForResetting) Require(book.Named(form.Phone()) is not null, Refusal.NoSuchAccount);
        else Require(book.Named(form.Phone()) is null, Refusal.PhoneTaken);
        string name = SmsName(form, form["smsType"]);
        Require(!smsCodes.IsYoungerThan(name, smsPause), Refusal.CodeTooSoon);
        settings.Sms(smsCodes.Make(name));
    }

    void SpendSmsCode(AccountForm form, string purpose) =>
        Require(smsCodes.Spend(SmsName(form, purpose), form["smsCode"]), Refusal.WrongSmsCode);

    void ResetByPhone(AccountForm form, AccountBook book)
    {
        var account = book.Named(form.Phone()) ?? throw new RefusedException(Refusal.NoSuchAccount);
        account.ChangePassword(form.NewPassword());
        SpendSmsCode(form, ForResetting);
        wrongTries.Remove(account.Id);
    }

    /// <summary>There is no web page that a link could lead to: the mail brings a new password, one that is easy to copy.</summary>
    void ResetByEmail(AccountForm form, AccountBook book)
    {
        CheckCaptcha(form, needed: false);
        var account = book.Named(form.Email()) ?? throw new RefusedException(Refusal.NoSuchAccount);
        string password = RandomNumberGenerator.GetString("cfhkmnprtwx", 4) + RandomNumberGenerator.GetString("23456789", 4);
        account.Offered = PasswordHash.Of(password, settings.Rounds);
        book.Save();   // before anybody writes it down
        settings.Mail(password);
    }
}
