/*
 * Tests both ways to a new password, by phone code and by mail. The constructor brings each test
 * to the page where the way is chosen, with a useless password left in the login. From there the
 * tests go through the pages, return to the login and check what it has been filled with. Two of
 * them also check that a code or password shown on screen stays there long enough and is not
 * logged.
 */
using Wheelhouse.Frame;

namespace App.Tests.Accounts;

public sealed class PasswordResetTests : SignInPageTest
{
    const string Passwords = "Phone/Page3/Mask/MoveRoot/", Mail = "Email/Page1/Mask/MoveRoot/", NewPassword = "Lighthouse7";

    /// <summary>
    /// xUnit creates a new instance for each test, so this runs before every one of them. The
    /// password "forgotten" lets the phone test see that the login's field is really overwritten.
    /// </summary>
    public PasswordResetTests()
    {
        ToLogin();
        Write(Login + "PasswordInputField", "forgotten");
        Choose("ForgetPasswordBtn");
    }

    [Fact]
    public void By_phone_a_new_password_is_set_and_the_login_comes_back_filled_in()
    {
        Choose("PhoneButton");
        Enter(Phone);
        Choose("Phone/Page1/Mask/MoveRoot/SendVerificationCodeButton");
        Enter(Service.Code);
        // With nothing typed yet the page gives the same message as for two passwords that differ,
        // but marks the first field.
        AssertRefuses(Passwords + "OkButton", "account_inconsistentpsw_toast", "PasswordInputField");
        Enter(NewPassword);
        // Differs from the first entry only in its capital L, so the comparison has to respect
        // case.
        Headless.Type(NewPassword.ToLowerInvariant());
        AssertRefuses(Passwords + "OkButton", "account_inconsistentpsw_toast", "ConfirmPasswordInputField");

        // Two equal entries pass the page's own check, and the service then finds the password too
        // weak. The list of operations shows that no reset was tried after that.
        SetPassword("weak");
        Assert.Equal(["check_weak_password"], Service.Operations);
        Assert.Equal([$"Error: {TextOf("account_err_code_522")}"], Toasts());
        SetPassword(NewPassword);
        Assert.Equal([$"Sucess: {TextOf("account_changepsw_sucess_toast")}"], Toasts());
        Assert.Equal((Phone, NewPassword), (Field(Login + "MailInputField").Value, Field(Login + "PasswordInputField").Value));

        Choose("ForgetPasswordBtn", "PhoneButton");
        // The joined text is empty only if both fields are, so phone number and password are gone
        // when the way is opened again.
        Assert.Equal("", Field("Phone/Page1/Mask/MoveRoot/PhoneInputField").Value + Field(Passwords + "PasswordInputField").Value);
        Choose("Phone/Page1/TopBar/BackButton", "ForgetPassword/Step1/TopBar/BackButton");
        // Phone and new password still stand in the login, which leaves only the captcha to enter.
        Enter(Service.Captcha);
        Assert.True(InMenu);

        void SetPassword(string password)
        {
            Write(Passwords + "PasswordInputField", password);
            Write(Passwords + "ConfirmPasswordInputField", password);
            Choose(Passwords + "OkButton");
        }
    }

    [Fact]
    public void By_mail_a_captcha_is_sent_once_the_service_has_asked_for_one()
    {
        Choose("EmailButton");
        AssertRefuses(Mail + "OkButton", "account_rightemail_toast", "MailInputField");
        Service.Only = "send_reset_email";
        // This reply makes the page demand a captcha from now on. The first request was sent
        // without one, and the demand remains after leaving the page and coming back.
        Service.Reply = (200, """{"code":526}""");
        Enter($"{Email} ");
        Assert.Null(Service.Requests[0]["verificationCode"]);
        Service.Recover();

        Choose("Email/Page1/TopBar/BackButton", "EmailButton");
        Headless.Type(Email);
        AssertRefuses(Mail + "OkButton", "account_verificationcode_none_toast", "CodeImageInputField");
        Enter(Service.Captcha, "");
        // Service.Code now serves as the new password in the login, followed by the captcha of
        // that page.
        Enter(Service.Code, Service.Captcha);
        Assert.Equal((true, Email), (InMenu, Account.GetCurrentAccount()));
    }

    [Fact]
    public void A_service_that_sends_real_mail_is_said_to_have_done_so()
    {
        Choose("EmailButton");
        Service.Only = "send_reset_email";
        // Success without a password in the reply means that it went out by mail, so the prompt
        // names the address instead.
        Service.Reply = (200, """{"code":0}""");
        Enter(Email);
        Assert.Contains(Email, Headless.Text("Short/ContentText"));
    }

    [Fact]
    public void The_password_for_the_address_just_typed_shows_at_once_and_stays_long_enough_to_be_copied_and_out_of_the_log()
    {
        Toast.ToastAction = null;
        Choose("ForgetPassword/Step1/TopBar/BackButton");
        Write(Login + "MailInputField", Email);
        // No address is typed on the mail page, as it is taken over from the login. After a minute
        // the prompt must still be open.
        Choose("ForgetPasswordBtn", "EmailButton", Mail + "OkButton");
        Headless.Seconds(60);
        Assert.EndsWith(Service.Code, Headless.Text("InfoShowNode/Card/Title"));
        Assert.DoesNotContain(Log, line => line.Contains(Service.Code));
    }

    [Fact]
    public void The_code_in_place_of_an_SMS_stays_long_enough_to_be_copied_and_out_of_the_log()
    {
        // Without this hook the toast appears on screen, where its text can be read from
        // ToastMessageObj.
        Toast.ToastAction = null;
        Choose("PhoneButton");
        Enter(Phone, "");
        Headless.Seconds(6);
        string shown = Headless.Text("ToastMessageObj/Pill/Text");
        Assert.EndsWith(Service.Code, shown);
        Assert.DoesNotContain(Log, line => line.Contains(shown));

        Write("Phone/Page1/Mask/MoveRoot/VerificationCode", "wrong");
        Choose("Phone/Page1/Mask/MoveRoot/NextButton");
        Assert.Equal(TextOf("account_err_code_513"), Headless.Text("ToastMessageObj/Pill/Text"));   // at once, not behind the code
    }

    [Fact]
    public void After_a_look_at_the_mail_page_the_login_shows_the_captcha_that_counts()
    {
        Choose("EmailButton", "Email/Page1/TopBar/BackButton");
        // Clears the operations recorded so far, so the single "vcode" comes from the step back.
        // The mail page had fetched a captcha of its own, which made the login's picture outdated.
        Forget();
        Choose("ForgetPassword/Step1/TopBar/BackButton");
        Assert.Equal(["vcode"], Service.Operations);
    }
}
