using System.Net;
using System.Web;
using Newtonsoft.Json;

namespace Wheelhouse.Services;

/// <summary>Keeps the accounts of this machine. It handles one request at a time; hashing a password is slow on purpose.</summary>
public sealed partial class AccountService(AccountSettings settings) : ILocalService
{
    readonly Lock gate = new();
    readonly Codes captchas = new(settings.Clock, CaptchaLetters.Alphabet, guesses: 1);

    /// <summary>The letters on the picture that was drawn last, for tests and scripts.</summary>
    public string? LastCaptcha { get; private set; }

    public IEnumerable<string> Paths => ["/apis/apprest/"];

    public async Task<HttpResponseMessage> Answer(HttpRequestMessage request, CancellationToken stop) =>
        request.RequestUri is { AbsolutePath: "/apis/apprest/v1/vcode", Query: var query }
            ? Replies.Png(Captcha(HttpUtility.ParseQueryString(query)["srandom"] ?? ""))
            : request.Content is { } form ? Replies.Json(Reply(request, await form.ReadAsStringAsync(stop))) : new(HttpStatusCode.NotFound);

    internal AccountSettings Settings => settings;

    /// <summary>The id of the user who holds a token; null for one that doesn't count.</summary>
    internal string? UserOf(string token)
    {
        lock (gate) return new AccountBook(settings).Holding(token)?.Id;
    }

    /// <summary>A new picture, as PNG, whose letters count together with the caller's name for it.</summary>
    byte[] Captcha(string name)
    {
        lock (gate)
        {
            LastCaptcha = captchas.Make(name);
            return CaptchaPicture.Draw(LastCaptcha);
        }
    }

    /// <summary>The reply to a form, as JSON.</summary>
    string Reply(HttpRequestMessage request, string body)
    {
        try
        {
            var form = new AccountForm(request, body, settings);
            lock (gate)
            {
                var book = new AccountBook(settings);
                object? data = Do(request.RequestUri!.Segments[^1], form, book);
                book.Save();
                return JsonConvert.SerializeObject(new { code = 0, message = "ok", data });
            }
        }
        catch (Exception error) when (error is RefusedException or IOException or UnauthorizedAccessException)
        {
            var code = (error as RefusedException)?.Why ?? Refusal.OutOfOrder;
            return JsonConvert.SerializeObject(new { code, message = error.Message });
        }
    }

    object? Do(string operation, AccountForm form, AccountBook book)
    {
        switch (operation)
        {
            case "user_login": return SignIn(form, book.Named(form["userName"]), needsCaptcha: true);
            case "email_login": return SignIn(form, book.Named(form["email"]));
            case "phone_login": return SignIn(form, book.Named(form["phone"]));
            case "email_register_with_login": return Welcome(RegisterByEmail(form, book));
            case "phone_register_with_login": return Welcome(RegisterByPhone(form, book));
            case "token" or "validate_token": return Profile(Holder(form, book));
            case "update-user-info": return Profile(Update(form, book));
            case "logout": book.Holding(form["token"])?.TakeBack(form["token"]); break;
            case "check_weak_password": form.StrongPassword(); break;
            case "send_code": SendCode(form, book); break;
            case "check_code": Require(smsCodes.Check(SmsName(form, form["smsType"]), form["smsCode"]), Refusal.WrongSmsCode); break;
            case "phone_reset": ResetByPhone(form, book); break;
            case "send_reset_email": ResetByEmail(form, book); break;
            default: throw new RefusedException(Refusal.BadRequest);
        }
        return null;
    }

    /// <summary>Letters that are sent must be right, asked for or not.</summary>
    void CheckCaptcha(AccountForm form, bool needed)
    {
        if (form["verificationCode"] is not "" and var letters) Require(captchas.Spend(form["srandom"], letters), Refusal.WrongCaptcha);
        else Require(!needed, Refusal.NeedsCaptcha);
    }

    static void Require(bool condition, Refusal otherwise)
    {
        if (!condition) throw new RefusedException(otherwise);
    }
}
