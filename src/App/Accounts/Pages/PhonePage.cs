using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Accounts.AppServiceAccountManager;

namespace Wheelhouse.Accounts;

/// <summary>Finds out whether a phone is the user's: has a code sent there and asks for it.</summary>
public sealed class PhonePage : Form
{
    const int ResendSeconds = 60;

    [At("Mask/MoveRoot/PhoneInputField")] readonly InputField phone = null!;
    [At("Mask/MoveRoot/VerificationCode")] readonly InputField code = null!;
    [At("Mask/MoveRoot/SendVerificationCodeButton")] readonly Button send = null!;
    [At("Mask/MoveRoot/SendVerificationCodeButton/Text")] readonly Text sendLabel = null!;

    /// <summary>The service has accepted the code.</summary>
    public event Action? Verified;

    public UserCenterSMSType Purpose { get; set; }

    /// <summary>The phone number that was shown to the service last.</summary>
    public string Number { get; private set; } = "";

    /// <inheritdoc cref="Number"/>
    public string Code { get; private set; } = "";

    bool CheckNumber() => Check(phone.Value.Trim() != "", phone, "account_typephonenumber_text");

    public void SendCode()
    {
        if (!CheckNumber()) return;
        StartSendVerificationCodeButtonCountDown();
        Scene.Focus.Set(code);
        retriveSMSCode(phone.Value.Trim(), Purpose,
            reply =>
            {
                if (reply.code == 0) Toast.Tell("account_verificationcode_sucess_toast", ToastSheme.Sucess);
                else Complain(reply.ErrorMsg, phone);
            },
            error => Complain(error.message, phone));
    }

    public void CheckCode()
    {
        if (!CheckNumber() || !Check(code.Value.Trim() != "", code, "account_verificationcode_none_toast")) return;
        Number = phone.Value.Trim();
        Code = code.Value.Trim();
        EventMachine.SendEvent(ToastEvent.DropToasts);   // whatever told of the code would hold up the answer
        Ask(new((success, failure) => checkSMSCode(ViewLoginAndRegister.AreaCode, Number, Code, Purpose, success, failure),
            () => Verified?.Invoke()));
    }

    /// <summary>Counts down to the next code. That is a task of the view, so it goes on while another page shows.</summary>
    void StartSendVerificationCodeButtonCountDown() => View.Run(IStartSendVerificationCodeButtonCountDown());

    IEnumerator<Wait> IStartSendVerificationCodeButtonCountDown()
    {
        send.Interactable = false;
        sendLabel.Key = null;
        for (int left = ResendSeconds; left > 0; left--)
        {
            sendLabel.Value = $"{Languages.GetTextByKey("account_resend")} {left}s";
            yield return Wait.Seconds(1);
        }
        ReSetSendVerificationCodeButtons();
    }

    void ReSetSendVerificationCodeButtons()
    {
        send.Interactable = true;
        sendLabel.Key = "account_sendverificationcode_btn";
    }
}
