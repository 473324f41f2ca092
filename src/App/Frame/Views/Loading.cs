namespace Wheelhouse.Frame;

/// <summary>The page that covers the screen while the application changes from one state to another.</summary>
public static class Loading
{
    /// <summary>Shows the page from its beginning, or takes it away at once.</summary>
    public static bool Enable
    {
        set
        {
            var view = UIViewRoot.Find<ViewLoading>();
            if (view is null && value) CommonEvents.OpenView(ModuleType.MT_Loading);
            else if (value) view!.Begin();
            else if (view is not null) CommonEvents.CloseView(ModuleType.MT_Loading);
        }
    }

    /// <summary>Shows how far the next page is, from 0 to 1. At 1 the loading page leaves by itself.</summary>
    public static void SetValue(float progress) => EventMachine.SendEvent(CommonEventID.Event_UIView_Loading, progress);

    /// <summary>Shows something worth knowing about a module.</summary>
    public static void SetTipInfo(ModuleType module) => EventMachine.SendEvent(CommonEventID.Event_UIView_Loading, -1f, module);
}
