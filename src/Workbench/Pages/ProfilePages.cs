/*
 * Builds pages for the account, the message drawer, the questionnaire and the cockpit while
 * firing. Most go through Open, which returns to the menu before it opens a module's view, so that
 * each starts from the same place. Fire instead enters the cockpit after it has set whether usage
 * figures are wanted.
 */
using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Workbench;

/// <summary>The account page, the message drawer, the three questions, and the cockpit with and without usage figures.</summary>
sealed class ProfilePages : IPageList
{
    public IEnumerable<Page> Pages =>
    [
        new("Account", use => Open(use, ModuleType.MT_Account)),
        new("AccountPicture", use =>
        {
            Open(use, ModuleType.MT_Account);
            use.Choose("ViewAccount/Avatar");
        }),
        new("AccountTabs", use => use.Scene.Open("AccountTabs", use.ToEmptyCanvas())),
        new("MessagesEmpty", use =>
        {
            Open(use, ModuleType.MT_Setting);
            use.OpenView(ModuleType.MT_MessageCenter);
        }),
        new("Messages", use =>
        {
            Open(use, ModuleType.MT_Setting);
            // Each push lists a single code and four seconds pass before the next, so the faults
            // arrive one after another. The drawer is opened only when all have been sent.
            foreach (int code in (int[])[0x01044001, 0x03008205, 0x03008001, 0x0400C012, 0x0300CB01])
            {
                // The code is inserted as a decimal number, since JSON knows no hexadecimal:
                // 0x01044001 is sent as 17055745.
                Steps.Robot.Push(ZylVyrmekSystemExceptions, $$"""{"list":[{{code}}]}""");
                use.Seconds(4);
            }
            Steps.Robot.Push(ZylVyrmekSystemWorkingDevices,
                """{"list":[256,260,768,778,788,789,790,791,1024,5888,5889,6145,6147,6148,6149,6150]}""");
            use.OpenView(ModuleType.MT_MessageCenter);
        }) { Walk = Walk.EachLanguage },
        new("QuestionsIntroduction", use => Open(use, ModuleType.MT_Questionnaire)),
        new("Questions", use =>
        {
            Open(use, ModuleType.MT_Questionnaire);
            use.Choose("StartButton", "QuestionPanel1/ChociesPanel/Choice4", "QuestionPanel2/ChociesPanel/Choice2",
                "QuestionPanel3/ChociesPanel/Choice2");
        }),
        new("CockpitFiring", use => Fire(use, figures: false)) { Walk = Walk.Never },
        new("CockpitFiringCounted", use => Fire(use, figures: true)) { Walk = Walk.Never },
    ];

    /// <summary>The cockpit with the trigger held.</summary>
    static void Fire(Headless use, bool figures)
    {
        use.ToMenu();
        // Set before the cockpit is entered, so that the choice already holds on entry.
        UserSettings.ProductImprove.Value = figures;
        CockpitPages.EnterCockpit(use);
        // No release follows, so the button is still down when the page is done.
        use.Scene.Input.Press(Key.MouseLeft);
        use.Seconds(1);
    }

    static void Open(Headless use, ModuleType view)
    {
        use.ToMenu();
        use.OpenView(view);
    }
}
