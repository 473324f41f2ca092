/*
 * Tests registration by mail and, for China, by phone, from the entrance through the password and
 * profile pages to the menu. ToProfile and FillProfile cover the usual path, while tests about a
 * single page walk it by hand. Checks are made on what the user sees and on the requests that
 * reach the service, including their order and form fields. Service.Only with Reply, Delay or Away
 * spoils a chosen step, and Recover has to come before the attempt that should succeed.
 */
using Newtonsoft.Json.Linq;
using Wheelhouse.Frame;

namespace App.Tests.Accounts;

public sealed class RegistrationTests : SignInPageTest
{
    const string Mail = "Other/Page1/Mask/MoveRoot/", China = "China/Page1/Mask/MoveRoot/", Ok = Profile + "OkButton";

    [Fact]
    public void A_newcomer_registers_by_mail_and_is_known_at_the_next_start()
    {
        // The form both requests must carry for Password. It is compared literally, so the same
        // password has to give the same text each time.
        const string Enciphered = "FB3E07746D391039B6E1334E9C8969CB";
        ToEntrance();
        Forget();
        ToProfile();
        FillProfile();
        Choose(Ok);

        // Checks of the token are left out, so the list holds just the requests of the
        // registration, in the order they were sent.
        var asked = Service.Requests.Where(request => request.Operation != "validate_token").ToList();
        Assert.Equal(["check_weak_password", "email_register_with_login", "token", "update-user-info"], asked.Select(one => one.Operation));
        Assert.Equal([$"password={Enciphered}"], asked[0].Form);
        Assert.Equal([$"email={Email}", $"password={Enciphered}", $"confirmPassword={Enciphered}", "subscription=True"], asked[1].Form);
        // These are the two requests that carry a password, and the header has to go with both.
        Assert.All(asked[..2], request => Assert.Equal("1", request.Headers["Encrypted-Mc"]));
        Assert.Equal(["nickname=Ann", "countryOrRegion=DE", "gender=2"], asked[3].Form[..3]);
        // The questionnaire check comes before the login event here, the reverse of the order
        // after a login or a start without an account.
        Assert.Equal(["Event_CheckHasQuestionnaire", "Event_Logic_LoginSucess", "Event_AnalyticEventWithDict Female"], Said());
        Assert.Equal([$"Sucess: {TextOf("account_signup_sucess_toast")}"], Toasts());

        Launch();
        Assert.True(InMenu);
        Assert.Equal(("Ann", 3), (Headless.Text("customButton/Text"), Headless.Find("customButton/Image").Get<PlayerPicture>()!.Avatar));
    }

    [Fact]
    public void What_is_missing_is_asked_for_in_the_order_of_the_page()
    {
        ToEntrance();
        Choose("RegisterButton");
        // A trailing blank is enough to make the address wrong on this page.
        Headless.Type(Email + " ");
        AssertRefuses(Mail + "NextButton", "account_rightemail_toast", "MailInputField");
        Headless.Type(Email);
        AssertRefuses(Mail + "NextButton", "account_inputpsw_toast", "PasswordInputField");
        Enter("short");
        AssertRejected(522, "PasswordInputField");
        Write(Mail + "PasswordInputField", Password);
        Choose(Mail + "NextButton");

        // Cancel drops the marked Avatar5. Opened again, the picker has nothing marked, so OK
        // takes nothing and the picture is still missing.
        Choose(Profile + "Avatar", "Avatar5", "AvatarsGroup/Panel/CancelButton", Profile + "Avatar", "AvatarsGroup/Panel/OkButton");
        AssertRefuses(Ok, "account_avatar_none_toast", "Avatar");
        Enter("", "", "");   // opens the picker, marks the first picture and takes it
        AssertRefuses(Ok, "account_name_none_toast", "NameInputField");
        // The limit is 16 letters: 17 are refused for their length, while with 16 the page goes on
        // to complain about the missing sex.
        Headless.Type(new string('n', 17));
        AssertRefuses(Ok, "account_name_too_long_toast", "NameInputField");
        Headless.Type(new string('n', 16));
        AssertRefuses(Ok, "account_sex_none_toast", "SexCell");
        Choose("SexCell", "Male");
        Assert.Equal(TextOf("account_male_btn"), Headless.Text("SexCell/Text"));
        AssertRefuses(Ok, "account_checkterms_toast", "SubscribeToggle");

        Service.Only = "email_register_with_login";
        // The service asks for a captcha only now, after all entries are complete. The next press
        // is then refused by the page itself until the letters are typed.
        Service.Reply = (200, """{"code":526}""");
        Choose("SubscribeToggle", Ok);
        Service.Recover();
        AssertRefuses(Ok, "account_verificationcode_none_toast", "CodeImageInputField");
        Enter(Service.Captcha);
        Assert.True(InMenu);
    }

    [Fact]
    public void Opening_it_again_forgets_password_and_agreement_and_a_late_answer_turns_no_page()
    {
        ToEntrance();
        ToProfile();
        FillProfile();
        Choose("RegisterRoot/Step2/TopBar/BackButton");
        // The reply to Next takes two seconds. Meanwhile the page is left and opened again, so
        // when the reply arrives it must not turn to the profile.
        Service.Delay = 2;
        Choose(Mail + "NextButton", "Other/Page1/TopBar/BackButton", "RegisterButton");
        Headless.Seconds(2);
        Assert.False(Shown("RegisterRoot/Step2"));
        Assert.Equal((Email, ""), (Field(Mail + "MailInputField").Value, Field(Mail + "PasswordInputField").Value));

        Service.Recover();
        Enter(Password);
        // Picture, name and sex would be asked for first, so this refusal shows that they were
        // kept and only the agreement was withdrawn.
        AssertRefuses(Ok, "account_checkterms_toast", "SubscribeToggle");
    }

    [Fact]
    public void In_China_it_goes_by_phone_and_a_code_is_sent_once_a_minute()
    {
        const string Send = China + "SendVerificationCodeButton";
        ToEntrance("cn");
        Choose("RegisterButton");
        AssertRefuses(Send, "account_typephonenumber_text", "PhoneInputField");
        Headless.Type($" {Phone} ");
        AssertRefuses(China + "NextButton", "account_verificationcode_none_toast", "VerificationCode");
        // The second click comes during the countdown and must not send another code.
        Choose(Send, Send);
        Assert.Equal(["send_code"], Service.Operations);
        Assert.Contains($"Sucess: {TextOf("account_verificationcode_sucess_toast")}", Toasts());
        Assert.Equal("Again in 60s", Headless.Text(Send + "/Text"));

        Choose("China/Page1/TopBar/BackButton");
        // The countdown goes on while the page is closed. The 58 seconds and the time taken by the
        // clicks reach its last second, and half a second more ends it.
        Headless.Seconds(58);
        Choose("RegisterButton");
        Assert.Equal("Again in 1s", Headless.Text(Send + "/Text"));
        Headless.Seconds(0.5f);
        Assert.Equal("Send code", Headless.Text(Send + "/Text"));

        Enter("wrong");
        AssertRejected(513, "VerificationCode");
        Write(China + "VerificationCode", Service.Code);
        Choose(China + "NextButton");
        AssertRefuses("China/Page3/Mask/MoveRoot/NextButton", "account_inputpwd_toast", "PasswordInputField");
        Enter(Password);
        FillProfile();
        Choose(Ok);
        // The phone registration sends "False" for the subscription, where the one by mail sends
        // "True".
        Assert.Equal("False", Service.Requests.Single(request => request.Operation == "phone_register_with_login")["subscription"]);
        Assert.Equal((true, Phone), (InMenu, Account.GetCurrentAccount()));
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Who_has_the_account_already_can_sign_in_from_here(bool profileArrives)
    {
        ToEntrance();
        // Makes the account beforehand, so registering the same address fails with 509. Only then
        // does the button for signing in appear.
        MakeAccounts();
        ToProfile();
        FillProfile();
        Assert.False(Shown("AutoLoginButton"));
        Choose(Ok);
        Assert.Equal($"Error: {TextOf("account_err_code_509")}", Toasts()[^1]);

        Service.Only = "update-user-info";
        // Signing in also sends the profile just filled in. If that fails the login still stands
        // and the picture is set, but the name "Ann" is missing.
        Service.Away = !profileArrives;
        Choose("AutoLoginButton");
        Assert.Equal(["Event_Logic_LoginSucess", "Event_CheckHasQuestionnaire"], Said());
        Assert.Equal((true, 3, profileArrives), (InMenu, Account.avatarId, Account.GetCurrentUserName() == "Ann"));
    }

    [Fact]
    public void The_agreement_links_to_the_pages_that_are_configured_in_English_where_need_be()
    {
        var configuration = JObject.Parse(File.ReadAllText(PathOf("configuration.json")));
        ToEntrance();
        ToProfile();
        Choose("ReadButton");
        // No agreement host is configured yet, so there is nothing to link to and both labels stay
        // hidden.
        Assert.False(Shown("UsageLabel") || Shown("PrivacyLabel"));

        configuration["Hosts"]!["agreement"] = "school.example";
        File.WriteAllText(PathOf("configuration.json"), configuration.ToString());
        // The changed configuration takes effect only with a new start.
        Launch();
        ToProfile();
        Choose("ReadButton");
        // Japanese has a page of its own, with "jp" in its name. Russian has none, so both of its
        // links lead to the English pages.
        Languages.SetCurrentLanguageType(ZylLanguageType.ja);
        Choose("PrivacyLabel");
        Languages.SetCurrentLanguageType(ZylLanguageType.ru);
        Choose("PrivacyLabel", "UsageLabel", "Step3/Card/Panel/BackButton");
        Assert.Equal(["privacy-policy-jp.html", "privacy-policy-en.html", "app-term-of-use-en.html"],
            Window.Opened.Select(page => page.Segments[^1]));
        // Closing the agreement returns the focus to the button that opened it.
        Assert.Equal("ReadButton", Focused);
    }
}
