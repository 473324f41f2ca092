/*
 * Presses the buttons of login, registration and start without an account while the account
 * service fails in different ways. Survive does the work: for each kind of failure it spoils one
 * operation, clicks, waits, checks that the user got one error and can press again, and restores
 * the service. It ends with a click on a working service, whose result the calling test asserts.
 */
using Engine;
using Wheelhouse.Frame;

namespace App.Tests.Accounts;

public sealed class BadDayPageTests : SignInPageTest
{
    static readonly Action<WatchedService>[] days =
    [
        service => service.Away = true,
        service => service.Delay = 15,
        service => service.Reply = (200, "\u0001}{ rubbish"),
        service => service.Reply = (200, "<html><body>Please sign in to this Wi-Fi</body></html>"),
        service => service.Reply = (500, ""),
    ];

    public BadDayPageTests() => ExpectErrors("account-err-code--1", "UnSuported ErrorCode:-1");

    /// <summary>
    /// Logging in takes more than one request. With "token" spoiled the password has been accepted,
    /// yet the user must still not count as signed in.
    /// </summary>
    [Theory]
    [InlineData("user_login"), InlineData("token")]
    public void The_login_says_so_and_can_be_tried_again(string operation)
    {
        ToLogin();
        Enter(Email, Password);
        // A refused login empties the captcha field and fetches a new picture, so the letters are
        // written afresh before each press.
        Survive(operation, Login + "LoginButton", () => Write(Login + "CodeImageCell/CodeImageInputField", Service.Captcha));
        Assert.True(InMenu);
    }

    [Fact]
    public void Both_steps_of_the_registration_do()
    {
        ToEntrance();
        Choose("RegisterButton");
        Enter(Email);
        Headless.Type(Password);
        Survive("check_weak_password", "Other/Page1/Mask/MoveRoot/NextButton");
        FillProfile();
        Survive("email_register_with_login", Profile + "OkButton");
        Choose("AutoLoginButton");   // on the slow day the account was made after all
        Assert.True(InMenu);
    }

    [Fact]
    public void Starting_without_an_account_does()
    {
        ToEntrance();
        Survive("token", "WithoutAccountButton");
        Assert.True(InMenu);
    }

    /// <summary>Presses a button on each kind of bad day, and at last on a good one.</summary>
    void Survive(string operation, string path, Action? prepare = null)
    {
        var button = Headless.Find(path).Get<Button>()!;
        string sorry = TextOf("common_networkerror_toast");
        foreach (var spoil in days)
        {
            prepare?.Invoke();
            Forget();
            Service.Only = operation;
            spoil(Service);
            Choose(path);
            // Only the slow day is still pending right after the click, and meanwhile the button
            // is disabled against a second press.
            Assert.Equal(Service.Delay == 0, button.Usable);
            // One second longer than the delay of 15, so a late reply would also show up in the
            // checks below.
            Headless.Seconds(16);
            Assert.Equal([$"Error: {sorry}"], Toasts());
            Assert.True(button.Usable);
            Assert.False(Account.isLogin || UIViewRoot.ViewIsExist(ModuleType.MT_Waitting));
            Service.Recover();
        }
        prepare?.Invoke();
        Choose(path);
    }
}
