using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Accounts.AppServiceAccountManager;

namespace Wheelhouse.Accounts;

/// <summary>The first step to a new account: by phone in China, by e-mail everywhere else. The profile follows.</summary>
public sealed class Registration : Component
{
    [At("Step1")] readonly Node step1 = null!;
    [At("Step1/Other")] readonly Node other = null!;
    [At("Step1/Other/Page1")] readonly Form mailPage = null!;
    [At("Step1/Other/Page1/Mask/MoveRoot/MailInputField")] readonly InputField mail = null!;
    [At("Step1/Other/Page1/Mask/MoveRoot/PasswordInputField")] readonly InputField mailPassword = null!;
    [At("Step1/China")] readonly Node china = null!;
    [At("Step1/China/Page1")] readonly PhonePage phonePage = null!;
    [At("Step1/China/Page1/Mask/MoveRoot/VerificationCode")] readonly InputField phoneCode = null!;
    [At("Step1/China/Page3")] readonly Form passwordPage = null!;
    [At("Step1/China/Page3/Mask/MoveRoot/PasswordInputField")] readonly InputField phonePassword = null!;
    [At("Step2")] readonly ProfilePage profile = null!;
    [At("Step2/Mask/MoveRoot/CellList/CodeImageCell")] readonly Captcha captcha = null!;
    [At("Step2/Mask/MoveRoot/CellList/Agreement/SubscribeToggle")] readonly Toggle agreement = null!;
    [At("Step3")] readonly Node agreementPanel = null!;

    /// <summary>Secrets and the agreement have to be given anew each time; the rest stays as it was left.</summary>
    public void Begin()
    {
        mailPassword.Value = phoneCode.Value = phonePassword.Value = "";
        agreement.IsOn = false;
        captcha.Needed = false;
        string country = ZylCountryCodeManager.defaultManager.CountryCode;
        Debuger.Log($"login----->code:{country}");
        bool isInChina = country.Equals("CN", StringComparison.OrdinalIgnoreCase);
        (china.Active, other.Active) = (isInChina, !isInChina);
        (isInChina ? phonePage : mailPage).FocusFirst();
    }

    void OnRegisterStep1OtherPage1BackBtnClick() => mailPage.View.ShowEntrance();
    void OnRegisterStep1ChinaPage1BackBtnClick() => phonePage.View.ShowEntrance();
    void OnPhoneVerified() => phonePage.TurnTo(passwordPage);
    void OnRegisterStep1ChinaPage3BackBtnClick() => passwordPage.TurnTo(phonePage);
    void OnRegisterStep2BackButtonClick() => (profile.Node.Active, step1.Active) = (false, true);
    void OnReadButtonClick() => agreementPanel.Active = true;

    void OnRegisterStep1OtherPage1NextBtnClick()
    {
        if (mailPage.Check(ViewLoginAndRegister.IsEmail(mail.Value), mail, "account_rightemail_toast")
            && mailPage.Check(mailPassword.Value != "", mailPassword, "account_inputpsw_toast"))
            GoOn(mailPage, new(mail.Value, mailPassword.Value, SmsCode: null));
    }

    void OnRegisterStep1ChinaPage3NextBtnClick()
    {
        if (passwordPage.Check(phonePassword.Value != "", phonePassword, "account_inputpwd_toast"))
            GoOn(passwordPage, new(phonePage.Number, phonePassword.Value, phonePage.Code));
    }

    /// <summary>To the profile, if the service finds the password strong enough.</summary>
    void GoOn(Form page, NewAccount account) =>
        page.Ask(new((success, failure) => verifyPassword(account.Password, success, failure), () =>
        {
            step1.Active = false;
            profile.Begin(account);
        }));
}
