/*
 * Checks the rules of this machine's account service by the result codes it answers with. The
 * constructor starts the application and collects toasts; the tests then call the operations
 * directly, mostly through CodeOf. Service shows the requests, the current captcha and the last
 * code sent, and its Ahead moves the clock. Many steps depend on the ones before, because captchas
 * and codes are used up and wrong tries are counted, so their order matters.
 */
using Engine;
using Newtonsoft.Json.Linq;
using Wheelhouse.Accounts;
using Wheelhouse.Frame;
using Wheelhouse.Services;
using static Wheelhouse.Accounts.AppServiceAccountManager;
using static Wheelhouse.Accounts.UserCenterSMSType;

namespace App.Tests.Accounts;

/// <summary>What the account service of this machine lets through, and what it refuses.</summary>
public sealed class LocalServiceTests : ClientTest
{
    const string Phone = "13800138000", NewPassword = "An0ther & one";

    readonly List<string> toasts = [];

    public LocalServiceTests()
    {
        Begin();
        Toast.ToastAction = (text, _) => toasts.Add(text);
    }

    int SendCode(UserCenterSMSType type) => CodeOf((ok, fail) => retriveSMSCode(Phone, type, ok, fail));

    int CheckCode(string code, UserCenterSMSType type) => CodeOf((ok, fail) => checkSMSCode("86", Phone, code, type, ok, fail));

    [Fact]
    public void A_captcha_is_needed_must_be_right_and_counts_once()
    {
        // Signs in with other capitals than Register used, so a 0 also shows that the case of an
        // address does not matter.
        int Login(string? letters, string password = Password) =>
            CodeOf((ok, fail) => userLogin("86", "Ann@Example.org", password, letters, ok, fail));
        Register();
        SignOut();
        var picture = Assert.IsType<Bitmap>(FetchCaptcha());
        Assert.InRange(picture.Rgba.Chunk(4).Average(pixel => pixel[0] < 60 ? 1 : 0), 0.03, 0.25);   // the share of ink
        // 526 means that letters are missing, 524 that they are wrong or spent.
        Assert.Equal(526, Login(null));
        Assert.Equal(524, Login("0000"));
        // The right letters fail now, because the wrong try before has used the captcha up.
        Assert.Equal(524, Login(Service.Captcha));
        FetchCaptcha();
        // With good letters the password is looked at, hence 305; the captcha is spent all the
        // same, hence 524 on the next line.
        Assert.Equal(305, Login(Service.Captcha, "Wr0ng one"));
        Assert.Equal(524, Login(Service.Captcha));
        AssertSignedOut();

        FetchCaptcha();
        // Fetching the captcha was the last request, so its srandom is the number that the login
        // has to send back.
        string digits = Service.Requests[^1]["srandom"]!;
        Assert.Matches("^[0-9]{16}$", digits);
        Assert.Equal(0, Login(Service.Captcha.ToLowerInvariant()));
        // The login is the last request but one, as a successful one is followed by another
        // request.
        Assert.Equal(
            ["userName=Ann@Example.org", $"password={Password}", "areaCode=86",
                $"verificationCode={Service.Captcha.ToLowerInvariant()}", $"srandom={digits}"],
            Service.Requests[^2].Form);
    }

    [Fact]
    public void Guessing_passwords_soon_takes_captchas()
    {
        Register();
        int Login(string password) => CodeOf((ok, fail) => loginWithEmail(Email, password, null, ok, fail));
        // Five wrong passwords are answered as such; from the sixth try on a captcha is demanded,
        // even with the right password. The sign-in with a captcha below lifts this again.
        Assert.Equal([305, 305, 305, 305, 305, 526], Enumerable.Range(0, 6).Select(i => Login($"guess {i}")));
        Assert.Equal(526, Login(Password));
        Assert.Equal(0, SignIn());
        Assert.Equal(0, Login(Password));
    }

    [Fact]
    public void Registrations_are_checked_and_equal_passwords_are_kept_differently()
    {
        // In turn: an address taken but for its capitals, no address at all, seven characters,
        // letters without a digit, digits without a letter, and one that passes.
        Register();
        (string Email, string Password, int Code)[] cases =
        [
            ("ANN@example.org", Password, 509), ("bob", Password, 400),
            ("bob@example.org", "Short12", 522), ("bob@example.org", "only letters", 522), ("bob@example.org", "12345678", 522),
            ("bob@example.org", Password, 0),
        ];
        Assert.All(cases, one =>
            Assert.Equal(one.Code, CodeOf((ok, fail) => registWithEmail(one.Email, one.Password, null, true, ok, fail))));
        // Both accounts have the same password, so two different hashes show that equal passwords
        // cannot be told from the file.
        var kept = JArray.Parse(File.ReadAllText(PathOf("accounts.json")));
        Assert.Equal(2, kept.DistinctBy(one => (string?)one["Password"]!["Hash"]).Count());
    }

    [Theory]
    [InlineData("Sign-Mc")]
    [InlineData("Timestamp-Mc")]
    [InlineData("DeviceId-Mc")]
    public void A_request_whose_signature_does_not_fit_is_refused(string changed)
    {
        Register();
        // Borrows the signed headers and token of a request that was accepted. Sent unchanged they
        // pass with 0, so the 514 afterwards is due to the one changed header.
        var seen = Service.Requests[^1];
        var url = ZylServerURL.UserCenterGetUserInfo;
        var request = new ZylRequest("POST", ZylServerURLManager.defaultManager.GetURLString(url, debug: false)!, url)
        {
            headers = new(seen.Headers),
            parameters = new() { ["token"] = seen["token"]! },
        };
        Assert.Equal(0, CodeOf((ok, fail) => LumadexManager.Instance!.doAccountRequest(new(request), null, ok, fail)));
        request.headers[changed] += "1";
        Assert.Equal(514, CodeOf((ok, fail) => LumadexManager.Instance!.doAccountRequest(new(request), null, ok, fail)));
    }

    [Fact]
    public void A_phone_registers_and_gets_a_new_password_by_codes_from_a_toast()
    {
        Assert.Equal(502, SendCode(UserCenterSMSType_ResetPass));
        // The second request comes too soon after the first and gets 507, so there is only one
        // toast.
        Assert.Equal((0, 507), (SendCode(UserCenterSMSType_Register), SendCode(UserCenterSMSType_Register)));
        Assert.Equal([$"Your code is {Service.Code}"], toasts);
        // A code holds only for the purpose it was sent for. Checking it does not use it up, as
        // the registration below still succeeds with it.
        Assert.Equal((513, 0), (CheckCode(Service.Code, UserCenterSMSType_ResetPass), CheckCode(Service.Code, UserCenterSMSType_Register)));
        Assert.Equal(513, CodeOf((ok, fail) => registWithPhone(Phone, Password, "", false, ok, fail)));
        Assert.Equal(0, CodeOf((ok, fail) => registWithPhone(Phone, Password, Service.Code, false, ok, fail)));
        Assert.Equal(Phone, Account.GetCurrentAccount());
        Assert.Equal(510, SendCode(UserCenterSMSType_Register));

        // Reads Service.Code at each call, so it tries whichever code was sent last.
        int Reset() => CodeOf((ok, fail) => resetPassWithPhone(Phone, NewPassword, Service.Code, ok, fail));
        Assert.Equal(513, Reset());
        // The tuple is evaluated from left to right: a new code is sent, the first reset spends it
        // and the second is refused.
        Assert.Equal((0, 0, 513), (SendCode(UserCenterSMSType_ResetPass), Reset(), Reset()));
        // The new password ends the session that was open, so its token is no longer valid.
        Assert.Equal(504, CodeOf(verifyTokenValidity));
        Assert.Equal((305, 0), (SignIn(Phone), SignIn(Phone, NewPassword)));
        Assert.Equal(0, CodeOf((ok, fail) => loginWithPhone(Phone, NewPassword, ok, fail)));
    }

    [Fact]
    public void A_code_stands_neither_long_nor_many_guesses()
    {
        SendCode(UserCenterSMSType_Register);
        // Eleven minutes are too long for a code, but also long enough that a new one may be sent
        // at once.
        Service.Ahead = TimeSpan.FromMinutes(11);
        Assert.Equal(513, CheckCode(Service.Code, UserCenterSMSType_Register));
        Assert.Equal(0, SendCode(UserCenterSMSType_Register));
        // Five wrong tries spend the code, so even the right one fails afterwards.
        for (int i = 0; i < 5; i++) CheckCode($"no {i}", UserCenterSMSType_Register);
        Assert.Equal(513, CheckCode(Service.Code, UserCenterSMSType_Register));

        // The last code was sent eleven minutes ahead of the time now set, yet the next request
        // must not get 507.
        Service.Ahead = default;   // set back, the clock keeps nobody waiting
        Assert.Equal((0, 0), (SendCode(UserCenterSMSType_Register), CheckCode(Service.Code, UserCenterSMSType_Register)));
    }

    [Fact]
    public void Who_forgot_the_password_of_an_address_gets_a_new_one_that_lasts()
    {
        int Forgot() => CodeOf((ok, fail) => resetPassWithEmail(Email, null, ok, fail));
        Assert.Equal(502, Forgot());
        Register();
        Assert.Equal(0, Forgot());
        // The old password still works after the request, and signing in with it cancels the one
        // that was mailed.
        Assert.Equal((0, 305), (SignIn(), SignIn(password: Service.Code)));   // remembered after all

        Assert.Equal(0, Forgot());
        string mailed = Service.Code;
        Assert.DoesNotContain(mailed, File.ReadAllText(PathOf("accounts.json")));
        // The restart shows that the mailed password was saved. Once it has been used, the old one
        // is refused.
        Begin();
        Assert.Equal((0, 305, 0), (SignIn(password: mailed), SignIn(), SignIn(password: mailed)));
    }

    [Fact]
    public void What_cannot_be_saved_is_refused_and_leaves_the_accounts_as_they_were()
    {
        Register();
        // A directory with the name of the temporary file keeps the service from writing the
        // accounts.
        Directory.CreateDirectory(PathOf($"accounts.json.{Environment.ProcessId}.new"));
        Assert.Equal(100, CodeOf((ok, fail) => registWithEmail("bob@example.org", Password, null, true, ok, fail)));
        Directory.Delete(PathOf($"accounts.json.{Environment.ProcessId}.new"));
        // The refused account must not linger in memory either: bob gets 305, while the earlier
        // account still signs in.
        Assert.Equal((305, 0), (SignIn("bob@example.org"), SignIn()));
    }
}
