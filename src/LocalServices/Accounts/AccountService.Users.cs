/*
 * Registers accounts, signs users in and reads or changes profiles, called from Do while Reply
 * holds the gate. Changes to the AccountBook reach the file only when Reply saves it afterwards,
 * so a refusal on the way drops them. The counts of wrong passwords live in the service instead
 * and outlast the request.
 */
namespace Wheelhouse.Services;

/// <summary>Registering, signing in, and the profile.</summary>
public sealed partial class AccountService
{
    /// <summary>The wrong passwords in a row after which every further try takes a captcha.</summary>
    const int FreeTries = 5;

    /// <summary>
    /// By account id, in memory only. A right password sets the count to 0, and ResetByPhone
    /// removes it.
    /// </summary>
    readonly Dictionary<string, int> wrongTries = [];

    Account RegisterByEmail(AccountForm form, AccountBook book)
    {
        CheckCaptcha(form, needed: false);
        string email = form.Email();
        Require(book.Named(email) is null, Refusal.EmailTaken);
        return book.Add(new() { Email = email, Password = form.NewPassword() });
    }

    Account RegisterByPhone(AccountForm form, AccountBook book)
    {
        Require(book.Named(form.Phone()) is null, Refusal.PhoneTaken);
        // This can refuse, so it comes before the code is spent: a weak or mistyped password never
        // gets that far.
        var password = form.NewPassword();
        SpendSmsCode(form, ForRegistering);
        return book.Add(new() { Phone = form.Phone(), Password = password });
    }

    object SignIn(AccountForm form, Account? account, bool needsCaptcha = false)
    {
        int wrong = wrongTries.GetValueOrDefault(account?.Id ?? "");
        // After five wrong passwords the count is 5, so the sixth try needs letters. A refusal
        // here leaves the count as it was.
        CheckCaptcha(form, needsCaptcha || wrong >= FreeTries);
        if (account is null) throw new RefusedException(Refusal.WrongAccountOrPassword);
        bool right = account.Admits(form.Password);
        // Stored before Require can throw, or wrong tries would never add up. Admits may also have
        // cleared the account's tokens, so Welcome must give the new one after it.
        wrongTries[account.Id] = right ? 0 : wrong + 1;
        Require(right, Refusal.WrongAccountOrPassword);
        return Welcome(account);
    }

    object Welcome(Account account) => new
    {
        user_id = account.Id,
        token = account.GiveToken(settings.Clock.GetUtcNow()),
        nick_name = account.Name,
        email = account.Email,
        register_phone = account.Phone,
        inner_email = account.Email == "",
    };

    static Account Holder(AccountForm form, AccountBook book) =>
        book.Holding(form["token"]) ?? throw new RefusedException(form["token"] == "" ? Refusal.NotSignedIn : Refusal.TokenExpired);

    static Account Update(AccountForm form, AccountBook book)
    {
        var account = book.Holding(form["token"]) ?? throw new RefusedException(Refusal.ProfileNeedsSignIn);
        // An empty or missing field keeps the old value, so nothing can be blanked this way.
        if (form["nickname"] is not "" and var name) account.Name = name;
        if (form["countryOrRegion"] is not "" and var country) account.Country = country;
        if (form["gender"] is not "" and var gender) account.Gender = gender;
        return account;
    }

    static object Profile(Account account) =>
        new { nick_name = account.Name, country_code = account.Country, gender = account.Gender, phone = account.Phone };
}
