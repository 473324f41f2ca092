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

    /// <summary>Frames for which the screen has to be free before the card opens.</summary>
    const int QuietFrames = 30;

    static readonly ModuleType[] overMenu =
    [
        ModuleType.MT_Waitting, ModuleType.MT_Tutorial, ModuleType.MT_InfoShow, ModuleType.MT_Setting, ModuleType.MT_QXConnection,
        ModuleType.MT_Account, ModuleType.MT_Support, ModuleType.MT_Bulletin, ModuleType.MT_MessageCenter,
    ];

    readonly Subscriptions subscriptions = new(ControllerFactory.Current);
    bool hasCheckQuestionnaire;

    /// <summary>Whether there is nothing to offer: the questions were answered, were offered already, or are not known.</summary>
    bool hasQuestionnaire = true;

    /// <summary>Counts the states that the application has entered; an offer ends with its state.</summary>
    int states;

    /// <summary>Whether something lies over the menu already. One thing at a time.</summary>
    static bool IsScreenBusy => Array.Exists(overMenu, UIViewRoot.ViewIsExist);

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

    void OnStateEnter() => states++;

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

    /// <summary>The first-run wizard has questions enough, and ends by itself. The menu follows it, and offers the card.</summary>
    void OnTryShowQuestionnairePanel()
    {
        if (!GlobeValue.IsInGuidanceState) UIViewRoot.Instance?.Run(Offer());
    }

    IEnumerator<Wait> Offer()
    {
        int state = states;
        for (int look = 1; !hasCheckQuestionnaire; look++)
        {
            if (look == Looks) yield break;
            yield return Wait.Seconds(LookSeconds);
        }
        bool allowed = UserSettings.ProductImprove.Value;
        // A spinner may follow within a moment, as on the press that closed a tip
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
