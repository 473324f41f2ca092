using Engine;
using static Wheelhouse.Accounts.AppServiceAccountManager;

namespace Wheelhouse.Accounts;

/// <summary>Sets a new password for whoever has received a code on the account's phone.</summary>
public sealed class PhoneReset : Component
{
    [At("Page1")] readonly PhonePage phone = null!;
    [At("Page3")] readonly Form passwords = null!;
    [At("Page3/Mask/MoveRoot/PasswordInputField")] readonly InputField password = null!;
    [At("Page3/Mask/MoveRoot/ConfirmPasswordInputField")] readonly InputField confirmation = null!;

    void OnPhoneVerified() => phone.TurnTo(passwords);
    void OnForgetPasswordStep2PhonePage3BackButtonClick() => passwords.TurnTo(phone);

    void OnForgetPasswordStep2PhonePage3OkButtonClick()
    {
        string wanted = password.Value;
        var wrong = wanted == "" ? password : confirmation;
        if (!passwords.Check(wanted != "" && wanted == confirmation.Value, wrong, "account_inconsistentpsw_toast")) return;
        passwords.Ask(new((success, failure) => verifyPassword(wanted, success, failure), () => Reset(wanted)));
    }

    void Reset(string wanted) => passwords.Ask(new(
        (success, failure) => resetPassWithPhone(phone.Number, wanted, phone.Code, success, failure),
        () =>
        {
            passwords.TurnTo(phone);
            Node.GetInParents<PasswordReset>()!.Finish(phone.Number, wanted);
        })
    { Toast = "account_changepsw_sucess_toast" });
}
