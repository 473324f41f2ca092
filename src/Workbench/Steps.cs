using Engine;
using Wheelhouse.Accounts;
using Wheelhouse.Frame;

namespace Wheelhouse.Workbench;

/// <summary>Steps that pages, words and bench cases of all areas share.</summary>
public static class Steps
{
    /// <summary>The buttons of a prompt.</summary>
    public const string Confirm = "InfoShowNode/Card/Panel/OKButton", Cancel = "InfoShowNode/Card/Panel/CancelButton";

    /// <summary>The virtual robot of the application that the caller runs in.</summary>
    public static Virtual.VirtualDevice Robot => (Virtual.VirtualDevice)Outside.Current.Device!;

    /// <summary>Leads from the start to the menu. A new user answers the two questions and goes on without an account.</summary>
    /// <remarks>The wizard and the tips count as seen.</remarks>
    public static void ToMenu(this Headless use)
    {
        Maintenance.SystemTutorial.SkipFirstRun();
        use.SignIn();
    }

    /// <summary>Leads from the start to the menu, with the wizard and the tips still to come: a new user ends in the wizard.</summary>
    public static void SignIn(this Headless use)
    {
        use.Seconds(3);
        if (UIViewRoot.Find<ViewLoginAndRegister>() is { } view)
        {
            if (view.Node.Find("ViewPrivacyPolicy") is not null) use.Choose("ViewPrivacyPolicy/Card/Panel/OKButton");
            if (UIViewRoot.ViewIsExist(ModuleType.MT_InfoShow)) use.Choose(Cancel);
            use.Choose("WithoutAccountButton");
        }
        use.Seconds(2);
    }

    /// <summary>Leads from the start to the canvas with all its views hidden.</summary>
    public static Node ToEmptyCanvas(this Headless use)
    {
        use.ToMenu();
        var root = use.Find("UIViewRoot");
        foreach (var view in root.Children) view.Active = false;
        return root;
    }

    /// <summary>Clicks nodes one after the other, and waits half a second after each for what it opens.</summary>
    public static void Choose(this Headless use, params ReadOnlySpan<string> paths)
    {
        foreach (string path in paths)
        {
            use.Click(path);
            use.Seconds(0.5f);
        }
    }

    /// <summary>Opens the internal tools, unless they are open, at a page.</summary>
    public static void OpenTool(this Headless use, string tab)
    {
        if (!use.Scene.All<Tools.ViewInnerTools>().Any()) use.Tap(Key.F12);
        use.Run();
        use.Choose($"MenuScrollView/Viewport/Content/{tab}");
    }

    /// <summary>Opens a view as its button would, and waits until it has settled.</summary>
    public static void OpenView(this Headless use, ModuleType view, float seconds = 1)
    {
        use.InFrame(() => CommonEvents.OpenView(view));
        use.Seconds(seconds);
    }
}
