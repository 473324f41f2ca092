/*
 * Checks the user who starts without an account, whom this machine's service keeps like any other.
 * The constructor goes offline, starts the application and signs that user in, so each test begins
 * with one local account in accounts.json. The tests then restart, sign out or alter that file,
 * and check whether the same user or a new one comes back.
 */
using Newtonsoft.Json.Linq;
using Wheelhouse.Frame;
using Wheelhouse.Shell;
using static Wheelhouse.Accounts.AppServiceAccountManager;

namespace App.Tests.Accounts;

/// <summary>Starting without an account.</summary>
public sealed class LocalUserTests : ClientTest
{
    public LocalUserTests()
    {
        App.Online = false;
        Begin();
        Assert.Equal(0, CodeOf(loginWithoutAccount));
    }

    [Fact]
    public void It_needs_no_network_and_no_second_click_even_years_later()
    {
        // The first login without an account registers one.
        Assert.Equal(["email_register_with_login", "token", "update-user-info"], Service.Operations);
        Assert.Contains("User_Login", Events);
        Start(Wired.Whole);
        // The clock moves on before the application has settled, so the kept token is checked
        // about ten years later.
        Service.Ahead = TimeSpan.FromDays(3650);
        Headless.Seconds(4);
        Assert.Equal((LogicState.State.GS_Menu, null), (State, Prompt));
        Assert.Equal((true, "Player"), (Account.IsLocalUser, Account.GetCurrentUserName()));
        Assert.Equal(0, CodeOf(verifyTokenValidity));
    }

    [Fact]
    public void The_same_user_comes_back_after_somebody_else_and_after_a_bad_day()
    {
        Ask((ok, fail) => updateProfile(new() { name = "Kim" }, ok, fail));
        string? id = Account.GetCurrentUserID();
        SignOut();
        Register();
        Assert.False(Account.IsLocalUser);
        SignOut();

        Begin();
        // Only email_login fails. The login has to report that rather than register a second local
        // user, or the id and the name "Kim" would be lost.
        Service.Reply = (500, "");
        Service.Only = "email_login";
        Assert.Equal(-1, CodeOf(loginWithoutAccount));
        Service.Recover();
        Assert.Equal(0, CodeOf(loginWithoutAccount));
        Assert.Equal((id, "Kim"), (Account.GetCurrentUserID(), Account.GetCurrentUserName()));
    }

    /// <summary>
    /// In turn: JSON cut short, a null password, a salt that is not Base64, a password without salt
    /// and hash, and a time with an impossible offset.
    /// </summary>
    [Theory]
    [InlineData("""[{"Id":"1","Ema""")]
    [InlineData("""[{"Id":"1","Password":null}]""")]
    [InlineData("""[{"Id":"1","Password":{"Salt":"no Base64!","Rounds":1,"Hash":""}}]""")]
    [InlineData("""[{"Id":"1","Email":"","Phone":"","Password":{"Rounds":1},"Name":"","Country":"","Gender":"","Tokens":{}}]""")]
    [InlineData("""[{"Id":"1","Tokens":{"a":"2026-05-16T12:00:00+70:00"}}]""")]
    public void A_damaged_file_of_accounts_is_put_aside_and_locks_nobody_out(string damaged)
    {
        SignOut();
        File.WriteAllText(PathOf("accounts.json"), damaged);
        Assert.Equal(0, CodeOf(loginWithoutAccount));
        Assert.True(Account.IsLocalUser);
        // The damaged text survives unchanged in exactly one file beside the new one.
        Assert.Equal(damaged, File.ReadAllText(Assert.Single(Directory.GetFiles(Folder, "accounts.json.damaged*"))));
    }

    [Theory]
    [InlineData(0), InlineData(int.MaxValue)]
    public void A_stored_password_with_rounds_that_we_never_use_matches_nothing(int rounds)
    {
        string? id = Account.GetCurrentUserID();
        SignOut();
        var accounts = JArray.Parse(File.ReadAllText(PathOf("accounts.json")));
        // The local user is the only account so far, hence index 0.
        accounts[0]["Password"]!["Rounds"] = rounds;
        File.WriteAllText(PathOf("accounts.json"), accounts.ToString());
        Assert.Equal(0, CodeOf(loginWithoutAccount));
        // Another id shows that the stored password did not match and that a new user was made
        // instead of a failure.
        Assert.NotEqual(id, Account.GetCurrentUserID());
    }
}
