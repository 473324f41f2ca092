/*
 * Tests the login page: the order in which missing entries are asked for, the handling of captcha
 * and rejected passwords, an expired token and the button that reveals the password. The tests
 * type into whichever field has the focus, so they also depend on the page moving it to the entry
 * it complains about.
 */
using Engine;
using Wheelhouse.Frame;

namespace App.Tests.Accounts;

public sealed class LoginTests : SignInPageTest
{
    Bitmap? Picture => Headless.Find(Login + "CodeImageCell/CodeImage/Picture").Get<Image>()!.Bitmap;

    [Fact]
    public void Signing_in_takes_account_password_and_the_letters_of_the_last_picture()
    {
        ToLogin();
        // Blanks count as no account. The refusal leaves the focus on the field, where the next
        // Type replaces its text and clears the mark.
        Headless.Type("   ");
        AssertRefuses(Login + "LoginButton", "account_inputaccount_toast", "MailInputField");
        Headless.Type($" {Email} ");
        Assert.Null(Marked);
        AssertRefuses(Login + "LoginButton", "account_inputpsw_toast", "PasswordInputField");
        Headless.Type(Password);
        AssertRefuses(Login + "LoginButton", "account_verificationcode_none_toast", "CodeImageInputField");

        // Kept for comparison: after a rejected login the page must fetch another picture, which
        // the "vcode" request and the new bitmap both show.
        var first = Picture;
        Service.Only = "user_login";
        Service.Reply = (200, """{"code":526}""");
        Enter(Service.Captcha);
        Assert.Equal([$"Error: {TextOf("account_err_code_526")}"], Toasts());
        Assert.Equal(["user_login", "vcode"], Service.Operations);
        Assert.NotSame(first, Picture);
        Assert.Equal(("CodeImageInputField", ""), (Focused, Field(Login + "CodeImageCell/CodeImageInputField").Value));

        Service.Recover();
        Write(Login + "PasswordInputField", "wrong");
        Enter("", Service.Captcha);
        AssertRejected(305, "PasswordInputField");

        // A click on the picture asks for another one, and Service.Captcha is read only
        // afterwards, so the letters match the latest.
        Choose(Login + "CodeImageCell/CodeImage");
        Write(Login + "PasswordInputField", Password);
        Forget();
        Enter("", Service.Captcha);
        Assert.Equal(["Event_Logic_LoginSucess", "Event_CheckHasQuestionnaire", "Event_AnalyticEventWithDict Confidential"], Said());
        Assert.Equal([$"Sucess: {TextOf("account_login_sucess_toast")}"], Toasts());
        Assert.True(InMenu);
        // The address was typed with a blank on either side, and the account is known without
        // them.
        Assert.Equal(Email, Account.GetCurrentAccount());
    }

    [Fact]
    public void A_token_that_has_run_out_leads_back_to_the_entrance_and_the_picture_stays()
    {
        ToEntrance();
        ToProfile();
        FillProfile();
        Choose(Profile + "OkButton");

        Start(Wired.Whole);
        // Moves the service a year ahead, so the stored token has expired when it is checked after
        // the start.
        Service.Ahead = TimeSpan.FromDays(365);
        Headless.Seconds(4);
        Choose(Prompt + "OKButton");
        Headless.Seconds(2);
        Assert.False(Account.isLogin);
        Choose("Entrance/LoginButton");
        Enter(Email, Password);
        Enter(Service.Captcha);
        Assert.True(InMenu);
        // The profile was saved with the account at registration, so picture 3 returns with the
        // new login.
        Assert.Equal(3, Headless.Find("customButton/Image").Get<PlayerPicture>()!.Avatar);
    }

    [Fact]
    public void The_eye_shows_the_password_until_the_page_is_left_and_typing_goes_on()
    {
        // The constant hides the inherited Field method within this test.
        const string Field = Login + "PasswordInputField/", Eye = Field + "ShowPasswordButton";
        ToLogin();
        Enter(Email);
        Headless.Type("ab");
        Choose(Eye);
        // The letter lands behind "ab", so the click on the eye has not taken the focus from the
        // field.
        Headless.Type("c");
        Assert.Equal("abc", Headless.Text(Field + "Area/Text"));
        Choose(Eye);
        Assert.Equal("•••", Headless.Text(Field + "Area/Text"));
        Choose(Eye, "ForgetPasswordBtn", "ForgetPassword/Step1/TopBar/BackButton");
        Assert.Equal("•••", Headless.Text(Field + "Area/Text"));
    }
}
