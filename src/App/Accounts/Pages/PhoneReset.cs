using Engine;
using static Wheelhouse.Accounts.AppServiceAccountManager;

namespace Wheelhouse.Accounts;

/// <summary>Sets a new password for whoever has received a code on the account's phone.</summary>
public sealed class PhoneReset : Component
{
    [At("Page1")] readonly PhonePage ForgetPasswordStep2PhonePage1 = null!;
    [At("Page3")] readonly Form ForgetPasswordStep2PhonePage3 = null!;
    [At("Page3/Mask/MoveRoot/PasswordInputField")] readonly InputField ForgetPasswordStep2PhonePage3PasswordInputField = null!;
    [At("Page3/Mask/MoveRoot/ConfirmPasswordInputField")]
    readonly InputField ForgetPasswordStep2PhonePage3ConfirmPasswordInputField = null!;

    void OnForgetPasswordStep2PhonePage1SendVerificationCodeButtonClick() => ForgetPasswordStep2PhonePage1.SendCode();

    void OnForgetPasswordStep2PhonePage1NextButtonClick() => ForgetPasswordStep2PhonePage1.CheckCode();

    void OnPhoneVerified() => ForgetPasswordStep2PhonePage1.TurnTo(ForgetPasswordStep2PhonePage3);
    void OnForgetPasswordStep2PhonePage3BackButtonClick() => ForgetPasswordStep2PhonePage3.TurnTo(ForgetPasswordStep2PhonePage1);

    void OnForgetPasswordStep2PhonePage3OkButtonClick()
    {
        var password = ForgetPasswordStep2PhonePage3PasswordInputField;
        var confirmation = ForgetPasswordStep2PhonePage3ConfirmPasswordInputField;
        string wanted = password.Value;
        var wrong = wanted == "" ? password : confirmation;
        if (ForgetPasswordStep2PhonePage3.Check(wanted != "" && wanted == confirmation.Value, wrong, "account_inconsistentpsw_toast"))
            ForgetPasswordStep2PhonePage3.Ask(new((success, failure) => verifyPassword(wanted, success, failure), () => Reset(wanted)));
    }

    void Reset(string wanted)
    {
        var (phone, passwords) = (ForgetPasswordStep2PhonePage1, ForgetPasswordStep2PhonePage3);
        passwords.Ask(new((success, failure) => resetPassWithPhone(phone.Number, wanted, phone.Code, success, failure), () =>
        {
            passwords.TurnTo(phone);
            Node.GetInParents<PasswordReset>()!.Finish(phone.Number, wanted);
        })
        { Toast = "account_changepsw_sucess_toast" });
    }
}
