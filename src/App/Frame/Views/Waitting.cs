namespace Wheelhouse.Frame;

/// <summary>Lets the user wait: a spinner over everything, or nothing but a pause in which no press counts.</summary>
public static class Waitting
{
    public static bool Value
    {
        set
        {
            if (UIViewRoot.ViewIsExist(ModuleType.MT_Waitting) == value) return;
            if (value) CommonEvents.OpenView(ModuleType.MT_Waitting);
            else CommonEvents.CloseView(ModuleType.MT_Waitting);
        }
    }

    /// <summary>Says what is going on.</summary>
    public static void ShowWaitting(string text) => Show(text);

    /// <summary>Shows nothing, but takes all input.</summary>
    public static void ShowWaitting() => Show();

    public static void CloseWitting() => Value = false;

    static void Show(params object?[] args)
    {
        Value = false;
        Value = true;
        EventMachine.SendEvent(CommonEventID.Event_UIView_Watting, args);
    }
}
