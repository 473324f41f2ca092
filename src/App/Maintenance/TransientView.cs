using Wheelhouse.Frame;

namespace Wheelhouse.Maintenance;

/// <summary>A page that lies over another one, and so doesn't outlive the application's state.</summary>
public abstract class TransientView(ModuleType module) : UIView
{
    /// <summary>Does nothing once the page is gone: a prompt of it may be answered later.</summary>
    public void Close()
    {
        if (!Destroyed) CommonEvents.CloseView(module);
    }

    protected override void OnCreate() => this.Bus(CommonEventID.Event_Logic_StateEnter, OnLogicStateChange);

    /// <summary>Keeps the message centre quiet about faults of the robot that the page's procedure is bound to cause.</summary>
    protected void ExpectFaults(IReadOnlyList<int> codes)
    {
        EventMachine.SendEvent(CommonEventID.Event_MessageCenterBlackList, codes.ToList());
        AtEnd(static () => EventMachine.SendEvent(CommonEventID.Event_MessageCenterBlackList));
    }

    /// <summary>The question goes with the page, should that close for another reason.</summary>
    protected void AskToClose(string text) => Prompts.Ask(text, "common_popup_normal", Close, until: () => Destroyed);

    void OnLogicStateChange() => Close();
}
