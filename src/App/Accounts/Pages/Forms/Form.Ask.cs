/*
 * Sends a form's question and handles its one reply. Code 0 leads to Succeed; another code, or no
 * reply, leads to Fail. The button is off in between, and what happens to the page depends on
 * whether the user is still on it.
 */
using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Accounts.LoginAndRegisterErrorCode;

namespace Wheelhouse.Accounts;

public partial class Form
{
    /// <summary>Asks the service. Whatever comes of it, the page is usable again afterwards and says what went wrong.</summary>
    public void Ask(Question question)
    {
        var button = question.Button ?? Next;
        // OnDisable raises visit, so a different number later means that the page was left, even
        // if it is open again.
        int asked = visit;
        Unmark(marked);
        SetBusy(true);
        question.Send(
            reply =>
            {
                SetBusy(false);
                if (reply.code != 0) Fail(reply.ErrorMsg, (LoginAndRegisterErrorCode)reply.code);
                else Succeed();
            },
            error =>
            {
                SetBusy(false);
                Fail(error.message, null);
            });

        void SetBusy(bool busy)
        {
            button.Interactable = !busy;
            if (question.Waits) Waitting.Value = busy;
        }

        void Succeed()
        {
            if (question.Toast is { } key) Toast.Tell(key, ToastSheme.Sucess);
            // After the page was left, the toast above still appears but the next step isn't
            // taken.
            if (asked == visit) question.Granted();
        }

        void Fail(string message, LoginAndRegisterErrorCode? code)
        {
            // The service on this machine keeps its accounts there, so trying again later would not help.
            if (code is ucLoginErrCode_ServerError1 && !DataFolder.CanBeWritten())
                message = Languages.GetTextByKey("data_folder_readonly_title");
            // A late failure is only told as a toast; fields, captcha and focus stay untouched.
            if (asked != visit)
            {
                Complain(message, null);
                return;
            }
            if (code is { } refusal) question.Refused?.Invoke(refusal);
            // Must come before Complain: Tagged finds only visible widgets, so the captcha's row
            // has to show before its field can be marked. Where no visible widget has the tag, the
            // button is marked.
            if (code is ucLoginErrCode_NeedVerification) question.Captcha?.Needed = true;
            question.Captcha?.Renew();
            Complain(message, Tagged(FieldOf(code)) ?? button);
        }
    }

    /// <summary>The tag of the field that a refusal is about.</summary>
    static string? FieldOf(LoginAndRegisterErrorCode? code) => code switch
    {
        ucLoginErrCode_NeedVerification or ucLoginErrCode_WrongVerifyCode or ucLoginErrCode_InvalidSMS => "code",
        ucLoginErrCode_WrongAccountOrPassword or ucLoginErrCode_WeakPassword => "password",
        ucLoginErrCode_InvalidEmail or ucLoginErrCode_InvalidPhone or ucLoginErrCode_AccountNotExist or ucLoginErrCode_AccountNotExist2
            or ucLoginErrCode_AccountNotExist3 or ucLoginErrCode_AccountNotExist4 => "account",
        _ => null,
    };
}
