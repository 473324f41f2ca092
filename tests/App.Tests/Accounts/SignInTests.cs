/*
 * Follows an account through registration, restart, sign-out, expiry and failing services, by
 * calling the account manager and looking at requests, events, log and stored data. Ask waits for
 * one of the two callbacks and hands over its outcome, CodeOf gives the code of the reply. Start
 * serves as a restart that finds what the run before has kept. Service plays the other side; its
 * settings, such as Delay, Only and Reply, must be made before the call that they are to affect.
 */
using Engine;
using Wheelhouse;
using Wheelhouse.Accounts;
using Wheelhouse.Frame;
using Wheelhouse.Shell;
using static Wheelhouse.Accounts.AppServiceAccountManager;

namespace App.Tests.Accounts;

/// <summary>Who is signed in, from the registration over restarts to the end of the token.</summary>
public sealed class SignInTests : ClientTest
{
    /// <summary>
    /// The form in which the password is sent, so it must not turn up in files or log either.
    /// </summary>
    const string Enciphered = "FB3E07746D391039B6E1334E9C8969CB";

    public SignInTests() => Begin();

    static LumadexProfileModelTemp Ann => new() { name = "Ann", country_code = "DE", gender = "2" };

    [Fact]
    public void Who_registers_is_still_signed_in_after_a_restart()
    {
        Assert.Equal(0, CodeOf((ok, fail) => verifyPassword(Password, ok, fail)));
        // The caller notes itself before it passes the reply on, so the list proves that the
        // events are out before the caller hears of its success.
        Ask((ok, fail) => registWithEmail(Email, Password, null, true, reply => { Events.Add("caller"); ok(reply); }, fail));
        Assert.Equal(["User_QueryProfile", "User_UpdateProfile", "User_Login", "caller"], Events);
        Assert.Equal(0, CodeOf((ok, fail) => updateProfile(Ann, ok, fail)));
        Account.SetSignAvatarId(3);

        string token = Account.GetCurrentToken()!;
        // Each line is operation, form and the Encrypted-Mc header. Requests that carry a password
        // have 1 there; the others lack the header and end in a blank.
        Assert.Equal(
            [
                $"check_weak_password password={Enciphered} 1",
                $"email_register_with_login email={Email}&password={Enciphered}&confirmPassword={Enciphered}&subscription=True 1",
                $"token token={token} ",
                $"update-user-info nickname=Ann&countryOrRegion=DE&gender=2&token={token} ",
            ],
            Service.Requests.Select(one =>
                $"{one.Operation} {string.Join('&', one.Form)} {one.Headers.GetValueOrDefault("Encrypted-Mc")}"));
        Assert.Equal(4, Service.Requests.DistinctBy(one => Guid.Parse(one.Headers["InvokeId-Mc"])).Count());
        // The header holds whole seconds and the test has run on since, so a small difference is
        // allowed.
        Assert.InRange(long.Parse(Service.Requests[0].Headers["Timestamp-Mc"]) - Scene.Now.ToUnixTimeSeconds(), -2, 1);

        Start(Wired.Whole);
        Headless.Seconds(1.1f);
        Assert.Equal(LogicState.State.GS_Menu, State);
        Headless.Seconds(3);
        // Gender "2" is read back as 1. Name, country and avatar come from what was kept, since
        // the token check below is the one request after the restart.
        Assert.Equal(("Ann", Email, 1, 3, "DE", token), (Account.GetCurrentUserName(), Account.GetCurrentAccount(),
            Account.GetCurrentUserSex(), Account.GetCurrentUserAvatarId(), Account.GetCurrentUserCountryCode(), Account.GetCurrentToken()));
        Assert.Equal(["validate_token"], Service.Operations);
        Assert.Null(Prompt);
    }

    [Fact]
    public void The_token_is_in_the_secret_store_alone_and_the_password_nowhere()
    {
        Register();
        // Signing out and in again takes both ways to a token, registration and login, before the
        // search.
        SignOut();
        Assert.Equal(0, SignIn());
        string token = Account.GetCurrentToken()!;
        Assert.Equal(token, KeptToken);
        Assert.False(ZylPlayerPrefs.HasKey("userToken"));
        // Proves that the reply to the login was logged at all; otherwise the search of the log
        // for the token would prove little.
        Assert.Contains(Log, line => line.StartsWith("Log: UserCenterLogin:{"));
        var texts = Directory.GetFiles(Folder, "*", SearchOption.AllDirectories)
            .Where(file => !file.Contains("Secrets")).Select(File.ReadAllText);
        Assert.DoesNotContain(texts.Concat(Log), text => text.Contains(token) || text.Contains(Password) || text.Contains(Enciphered));
    }

    [Fact]
    public void Signing_out_ends_the_token_everywhere_and_a_late_reply_brings_nobody_back()
    {
        Register();
        Account.SetSignAvatarId(5);
        string token = Account.GetCurrentToken()!;
        // Only the profile query is slow. It is sent within the three frames below, and its answer
        // arrives during the two seconds after the sign-out.
        Service.Delay = 1;
        Service.Only = "token";
        queryUserProfile(null, null);
        Headless.Run(3);
        Events.Clear();
        SignOut();
        Headless.Seconds(2);
        AssertSignedOut();
        Assert.Equal(["User_Logout"], Events);
        Assert.Equal(-1, Account.GetCurrentUserAvatarId());

        Service.Requests.Clear();
        // Without a user the call fails before anything is sent, as the empty list of requests
        // shows.
        Assert.IsType<LumadexError>(Ask((ok, fail) => updateProfile(Ann, ok, fail)));
        Account.CheckIsTokenInvalid((_, _) => Assert.Fail("Nobody is signed in"));
        Assert.Empty(Service.Requests);

        // The avatar belongs to the device, not to the account: Bob finds the 5 that was chosen
        // before him.
        Register("bob@example.org");
        Assert.Equal(5, Account.GetCurrentUserAvatarId());
        // The old token is put back by hand to show that the service itself has ended it: 504 for
        // the check, 2 for the update.
        Account.SignProfileModel.token = token;
        Assert.Equal(504, CodeOf(verifyTokenValidity));
        Assert.Equal(2, CodeOf((ok, fail) => updateProfile(Ann, ok, fail)));
    }

    [Fact]
    public void An_expired_token_leads_from_the_menu_to_the_sign_in_and_keeps_the_avatar()
    {
        Register();
        Account.SetSignAvatarId(3);
        Start(Wired.Whole);
        // A service that cannot be reached is no proof of an expired token, so the menu opens
        // without a prompt.
        Service.Away = true;
        Headless.Seconds(4);
        Assert.Equal((LogicState.State.GS_Menu, null), (State, Prompt));

        Start(Wired.Whole);
        Service.Ahead = TimeSpan.FromDays(365);
        Headless.Seconds(4);
        Assert.Equal("Your sign-in has expired. Sign in again.", Prompt!.Get<Text>("Card/Short/ContentText").Value);
        Assert.True(Account.isLogin);
        List<string> after = [];
        // Notes the state at the moment of the event: the page has already changed, the user is
        // gone and the avatar is still 3. Before the prompt is confirmed, the user counts as
        // signed in.
        EventMachine.Register(CommonEventID.Event_Logic_TokenInvalid, _ => after.Add($"{State} {Account.isLogin} {Account.avatarId}"));
        Headless.Tap(Key.Return);
        Headless.Seconds(0.5f);
        Assert.Equal(["GS_LoginAndRegister False 3"], after);
        Assert.Null(KeptToken);
    }

    /// <summary>
    /// Without a body the service is away (delay 0) or answers too late (11 seconds), and the
    /// caller gets a LumadexError, written as code null. With a body there is a reply: -1 if it
    /// cannot be read, otherwise its own code.
    /// </summary>
    [Theory]
    [InlineData(null, 0, 0, null)]
    [InlineData(null, 11, 0, null)]
    [InlineData("\0\u0001rubbish", 0, 200, -1)]
    [InlineData("<html><h1>Sign in to this Wi-Fi</h1></html>", 0, 200, -1)]
    [InlineData("", 0, 500, -1)]
    [InlineData("""{"code":9999}""", 0, 200, 9999)]
    public void A_bad_day_ends_in_a_clear_text_with_nobody_signed_in(string? body, float delay, int status, int? code)
    {
        if (code is not null) ExpectErrors($"account-err-code-{code}", $"UnSuported ErrorCode:{code}");
        const string Text = "The service is not available. Check the network or try again later.";
        Register();
        SignOut();
        Events.Clear();
        Service.Away = body is null && delay == 0;
        Service.Delay = delay;
        Service.Reply = body is null ? null : (status, body);
        Assert.Equal(Text, Assert.IsType<LumadexError>(FetchCaptcha()).message);
        // A login takes two requests. If the second fails, the first has already succeeded, and
        // still nobody may be signed in.
        foreach (string failing in new[] { "email_login", "token" })
        {
            Service.Only = failing;
            object outcome = Ask((ok, fail) => loginWithEmail(Email, Password, null, ok, fail));
            Assert.Equal((code, Text),
                outcome is ZylResponse reply ? (reply.code, reply.ErrorMsg) : ((int?)null, ((LumadexError)outcome).message));
            Headless.Seconds(2);   // the slow answer arrives after all
            AssertSignedOut();
        }
        Assert.Empty(Events);
        Service.Recover();
        // Nine seconds are slow but in time, whereas the eleven above are not: the limit lies
        // between them.
        Service.Delay = 9;
        Assert.Equal(0, SignIn());
    }

    [Fact]
    public void A_yes_without_a_token_signs_nobody_in()
    {
        // Code 0 alone is not enough; without a token the login ends as an error.
        Service.Reply = (200, """{"code":0}""");
        Assert.IsType<LumadexError>(Ask((ok, fail) => loginWithEmail(Email, Password, null, ok, fail)));
        AssertSignedOut();
    }

    [Fact]
    public void A_captcha_that_was_overtaken_is_not_shown()
    {
        Service.Delay = 2;
        // The second fetch overtakes this one. The three seconds at the end outlast its delay of
        // two, so a late call of this callback would still fail the test.
        fetchVerifyCodeImage(_ => Assert.Fail("Its letters no longer count"), null);
        Headless.Run(3);
        Service.Recover();
        Assert.IsType<Bitmap>(FetchCaptcha());
        Headless.Seconds(3);
    }

    /// <summary>A secret store that says nothing of what it holds.</summary>
    sealed class SilentStore(ISecretStore store) : ISecretStore
    {
        /// <summary>
        /// Only reading fails; writing and deleting reach the real store, so the test can see what
        /// would be overwritten there.
        /// </summary>
        public string? Read(string name) => throw new IOException("silent");
        public void Write(string name, string secret) => store.Write(name, secret);
        public void Delete(string name) => store.Delete(name);
    }

    [Fact]
    public void While_the_secret_store_is_silent_a_sign_in_lasts_for_the_run_and_costs_no_other_login()
    {
        ExpectErrors("The secret store fails");
        Assert.Equal(0, CodeOf(loginWithoutAccount));
        string? localUser = Account.GetCurrentUserID();
        SignOut();
        Register();
        string? token = Account.GetCurrentToken();
        Start(Wired.Whole);
        // Replaced after the start but before the first frames, so that the program meets the
        // silent store when it looks for the token.
        Outside.Current.Secrets = new SilentStore(Outside.Current.Secrets);
        Headless.Seconds(4);
        Assert.Equal(0, CodeOf(loginWithoutAccount));
        Assert.True(Account.IsLocalUser);
        Assert.Contains("Error: The secret store fails with \"userToken\": silent", Log);

        Start(Wired.Whole);
        Headless.Seconds(4);
        // The restart finds the mail account and its token again, so the local login under the
        // silent store has not replaced them. The same is checked for the id of the local user
        // below.
        Assert.Equal((Email, token), (Account.GetCurrentAccount(), Account.GetCurrentToken()));
        SignOut();
        Assert.Equal(0, CodeOf(loginWithoutAccount));
        Assert.Equal(localUser, Account.GetCurrentUserID());
    }

    /// <summary>
    /// The unknown code 9999 above ends in the general text. A value of the enum that did the same
    /// would fail here.
    /// </summary>
    [Fact]
    public void Every_refusal_has_its_own_text() => Assert.All(Enum.GetValues<LoginAndRegisterErrorCode>(),
        code => Assert.NotEqual(LumadexError.Network.message, LumadexManager.ErrorCodeToMessage((int)code)));
}
