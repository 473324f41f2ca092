using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Frame.CommonEventID;

namespace Wheelhouse.Accounts;

/// <summary>Finds out after each sign-in whether the user has been asked the three questions, and offers them once if not.</summary>
public sealed class SystemQuestionnaire : ISystem
{
    /// <summary>How often an offer looks for the service's reply, and the seconds between two looks.</summary>
    const int Looks = 8;
    const float LookSeconds = 0.5f;

    /// <summary>For so long the screen has to be free before the card opens.</summary>
    const int QuietFrames = 30;

    readonly Subscriptions subscriptions = new(ControllerFactory.Current);
    bool hasCheckQuestionnaire;

    /// <summary>True when there is nothing to offer: answered, offered already, or not known.</summary>
    bool hasQuestionnaire = true;

    /// <summary>Counts the states that the application has entered; an offer ends with its state.</summary>
    int states;

    /// <summary>The card would lie under the spinner, or hide what a tip explains.</summary>
    static bool IsScreenBusy => UIViewRoot.ViewIsExist(ModuleType.MT_Waitting) || UIViewRoot.ViewIsExist(ModuleType.MT_Tutorial);

    public void start()
    {
        subscriptions.Bus(Event_CheckHasQuestionnaire, OnCheckHasQuestionnaire);
        subscriptions.Bus(Event_TryShowQuestionnairePanel, OnTryShowQuestionnairePanel);
        subscriptions.Bus(Event_Logic_Logout, OnUserLogout);
        subscriptions.Bus(Event_Logic_StateEnter, OnStateEnter);
    }

    public void stop() => subscriptions.Dispose();

    void OnUserLogout()
    {
        hasCheckQuestionnaire = false;
        hasQuestionnaire = true;
    }

    /// <summary>The first-run wizard ends by itself and takes the card with it, unanswered. Then the menu offers it again.</summary>
    void OnStateEnter()
    {
        states++;
        if (UIViewRoot.ViewIsExist(ModuleType.MT_Guidance) && UIViewRoot.ViewIsExist(ModuleType.MT_Questionnaire)) hasQuestionnaire = false;
    }

    void OnCheckHasQuestionnaire()
    {
        var user = AccountManager.Instance.SignProfileModel;
        QuestionnaireClient.Check(reply =>
        {
            if (user != AccountManager.Instance.SignProfileModel) return;   // it would decide for the next user
            if (reply is not null) Debuger.Log($"OnCheckHasQuestionnaire:{reply.answered_status}");
            hasCheckQuestionnaire = true;
            hasQuestionnaire = reply?.answered_status ?? true;
        });
    }

    void OnTryShowQuestionnairePanel() => UIViewRoot.Instance?.Run(Offer());

    IEnumerator<Wait> Offer()
    {
        int state = states;
        for (int look = 1; !hasCheckQuestionnaire; look++)
        {
            if (look == Looks) yield break;
            yield return Wait.Seconds(LookSeconds);
        }
        bool allowed = UserSettings.ProductImprove.Value;
        // A spinner may follow within a moment: on the wizard's start, or on the press that closed a tip
        for (int freeFrames = 0; allowed && !hasQuestionnaire && freeFrames < QuietFrames; freeFrames = IsScreenBusy ? 0 : freeFrames + 1)
        {
            yield return Wait.Frame;
            if (state != states) yield break;
        }
        if (hasQuestionnaire) Debuger.Log("no need to questionnaire");
        else if (allowed) CommonEvents.OpenView(ModuleType.MT_Questionnaire);
        hasQuestionnaire = true;
    }
}
