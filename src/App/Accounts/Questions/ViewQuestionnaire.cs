/*
 * Leads the user from an introduction to three choices and posts the result. OnCreate tells where
 * the answers go, OnStartButtonClick swaps the two steps, and each change of a toggle decides anew
 * whether sending is possible. Both submitting and closing go through QuestionnaireClient.Post and
 * end in EndRequest, but only submitting waits for the reply before the card closes.
 */
using Engine;
using Wheelhouse.Frame;
using Wheelhouse.Services;

namespace Wheelhouse.Accounts;

/// <summary>A card with three questions about who uses the robot. Closing it needs no reason, and counts as an answer.</summary>
public sealed class ViewQuestionnaire : UIView
{
    const string Questions = "ContentPanel/Step2/Scroll View/Viewport/Content/";

    [At("ContentPanel/Step1")] readonly Node introduction = null!;
    [At("ContentPanel/Step1/Where")] readonly Text destination = null!;
    [At("ContentPanel/Step2")] readonly Node questions = null!;
    [At(Questions + "QuestionPanel1/ChociesPanel")] readonly ToggleGroup ownAge = null!;
    [At(Questions + "QuestionPanel2/ChociesPanel")] readonly ToggleGroup driver = null!;
    [At(Questions + "QuestionPanel3/ChociesPanel")] readonly ToggleGroup driverAge = null!;
    [At(Questions + "OKButton")] readonly Button send = null!;
    [At(Questions + "OKButton/Content/Label")] readonly Text sendLabel = null!;

    protected override void OnCreate()
    {
        send.Interactable = false;
        var service = QuestionnaireClient.Address;
        // With no real service to send to, the button's label changes and the destination text
        // stays as it was.
        if (WebSwitch.IsNowhere(service))
        {
            sendLabel.Key = "account_keys_done_btn";   // nothing is sent
        }
        else
        {
            destination.Key = null;
            destination.Value = Languages.GetTextByKey("questionnaire_sent_text").Replace("{0}", service.Host);
        }
        this.Bus(CommonEventID.Event_UIView_Open, OnUIViewOpen);
        this.Bus(CommonEventID.Event_Logic_StateEnter, Close);
    }

    /// <summary>
    /// A menu created after the card would cover it, so the card moves to the front again.
    /// </summary>
    void OnUIViewOpen(ModuleType view)
    {
        if (view != ModuleType.MT_Menu) return;
        Debuger.LogWarning("ViewQuestionnaire:在问卷面板创建后，menu面板才创建");
        Node.ToFront();
    }

    void OnStartButtonClick()
    {
        introduction.Active = false;
        questions.Active = true;
        Scene.Focus.Set(ownAge.Node.GetAll<Toggle>().First());
    }

    /// <summary>
    /// An index below 0 means no choice yet: 0, 2 and -1 keep the button off, 0, 2 and 0 turn it
    /// on.
    /// </summary>
    void OnToggleValueChanged() => send.Interactable = ownAge.Index >= 0 && driver.Index >= 0 && driverAge.Index >= 0;

    void OnSubmitButtonClick()
    {
        Waitting.Value = true;
        // Toggles count from 0, Answered from 1. Indices 1, 1 and 2 become 2, 2 and 3: both drive,
        // and 3 is 2 + 1, so the age goes into answer_equal_user_age as "3".
        QuestionnaireClient.Post(Qx_questionnaire.Answered(ownAge.Index + 1, driver.Index + 1, driverAge.Index + 1), reply =>
        {
            EndRequest(nameof(OnSubmitButtonClick), reply);
            // Without a reply the card stays open with its choices, to be sent again.
            if (reply is null)
            {
                Toast.Tell("common_networkerror_toast", ToastSheme.Error);
            }
            else
            {
                Toast.Tell("questionnaire_submit_sucess", ToastSheme.Sucess);
                // The user may have closed the card while the request was under way.
                if (!Destroyed) Close();
            }
        });
    }

    void OnCloseButtonClick()
    {
        // Neither waits for the reply nor tells of a failure; the callback is static, as the card
        // is gone by then.
        QuestionnaireClient.Post(Qx_questionnaire.Closed(), static reply => EndRequest(nameof(OnCloseButtonClick), reply));
        Close();
    }

    /// <summary>
    /// Takes the spinner away, so each reply has to pass here, failed ones too.
    /// </summary>
    static void EndRequest(string button, QX_Response? reply)
    {
        Debuger.Log($"{button}:{reply?.answered_status.ToString() ?? " 失败"}");
        Waitting.Value = false;
    }

    void Close() => CommonEvents.CloseView(ModuleType.MT_Questionnaire);
}
