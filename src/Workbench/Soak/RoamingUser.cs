using Engine;
using Wheelhouse.Frame;
using Wheelhouse.Shell;

namespace Wheelhouse.Workbench;

/// <summary>Uses one run of the program at random. It prefers what serves its errand, and what it has seldom pressed.</summary>
sealed class RoamingUser
{
    readonly RoamedApp app;
    readonly Journal journal;
    readonly Dictionary<string, int> presses;
    readonly Random random;
    readonly Hands hands;
    readonly Monkey monkey;
    readonly BadLuck luck;
    readonly PageStandIn pages;
    readonly Inspector inspector;

    /// <param name="presses">How often each path was pressed; it outlasts a restart.</param>
    public RoamingUser(RoamedApp app, Journal journal, Dictionary<string, int> presses)
    {
        (this.app, this.journal, this.presses, random) = (app, journal, presses, app.Scene.Random);
        (hands, monkey, luck) = (new(app.Use, journal, app.RightText), new(app.Use, app.Robot), new(app, journal));
        (pages, inspector) = (new(app.Browser, random, journal), new(app, journal));
        luck.Resize();
    }

    /// <summary>Whether the menu is there with nothing over it.</summary>
    bool IsInMenu => UIViewRoot.Find<ViewMenu>()?.Node is { } menu && !UIViewRoot.ViewIsExist(ModuleType.MT_InfoShow)
        && hands.InReach() is var controls && controls.Contains(menu["Top/Icons/Setting"]) && controls.Contains(menu["More/Drama"]);

    public void Do(Errand errand, double mostSeconds)
    {
        // Procedures and matches take their time, and end only for a patient user on a good day
        bool calm = random.OneIn(2);
        monkey.UpsetsRobot = hands.MakesMistakes = !calm;
        journal.Step($"errand: {errand.Name}{(calm ? ", calmly" : "")}");
        if (calm || !random.OneIn(3)) luck.Reconnect();
        if (errand == Errand.Quit) hands.Cancel();
        if (errand == Errand.Tools) SwitchTools();
        double end = app.Scene.Time + Math.Min(mostSeconds, errand.Seconds);
        Dictionary<string, int> tried = [];
        while (app.Scene.Time < end && !app.Window.Closed)
        {
            if (!calm) luck.Strike();
            if (!app.Scene.Focus.Navigates && !random.OneIn(3))
            {
                Drive();
            }
            else if (!calm && random.OneIn(8))
            {
                hands.Fidget();
            }
            else if (!calm && random.OneIn(150))
            {
                SwitchTools();
            }
            else
            {
                double wanted = calm ? 200 : 40;
                Choose(errand, tried, patience: calm ? 3 : 0.3,
                    path => errand.Wanted.IsMatch(path) ? wanted
                        : Errand.Exit.IsMatch(path) ? 0.2
                        : 1);
            }
            if (calm && random.OneIn(8)) Pause(4);
            Pause(random.OneIn(40) ? random.Next(5, 20) : random.Pick(0, 0.1f, 0.4f, 0.4f, 0.4f, 1));
        }
    }

    /// <summary>Looks for the way to the menu with a user's means, and checks what is left there. The link stays as it is.</summary>
    /// <returns>False if there is none.</returns>
    public bool GoHome()
    {
        journal.Step("errand: home");
        Dictionary<string, int> tried = [];
        for (double end = app.Scene.Time + Errand.Home.Seconds; !app.Window.Closed;)
        {
            if (IsInMenu && Settles())
            {
                pages.Forget();
                inspector.CheckMenu();
                break;
            }
            if (app.Scene.Time > end)
            {
                string shown = string.Join(", ", app.Scene.All<UIView>().Select(static view => view.Node.Name));
                string inReach = string.Join(", ", hands.InReach().Select(static control => control.Path));
                journal.Fail($"No way leads to the menu. Shown: {shown}. In reach: {inReach}");
                return false;
            }
            if (random.OneIn(4)) hands.Cancel();
            else Choose(Errand.Home, tried, patience: 1, static path => Errand.Home.Wanted.IsMatch(path) ? 300 : 1);
            Pause(0.6f);
        }
        return true;
    }

    /// <summary>The menu still shows for a moment after something in it was chosen.</summary>
    bool Settles()
    {
        Pause(1.5f);
        return IsInMenu;
    }

    /// <summary>Works one of the controls in reach, or cancels, or waits.</summary>
    /// <param name="tried">How often each path was pressed on this errand.</param>
    /// <param name="patience">The weight of waiting, beside the appeal of the controls.</param>
    void Choose(Errand errand, Dictionary<string, int> tried, double patience, Func<string, double> appeal)
    {
        const string Cancel = "Back", Wait = "";
        (Node? Node, string Path)[] choices = [.. hands.InReach().Select(static node => (node, node.Path)), (null, Cancel), (null, Wait)];
        var alike = choices.CountBy(static choice => Kind(choice.Path)).ToDictionary();
        var (control, path) = random.Pick(choices, choice => choice.Path == Wait ? patience
            : appeal(choice.Path) / Math.Sqrt(alike[Kind(choice.Path)]) / (choice.Node?.Get<WebView>() is null ? Wear(choice.Path) : 1));
        tried[path] = tried.GetValueOrDefault(path) + 1;
        presses[path] = presses.GetValueOrDefault(path) + 1;
        if (control is null)
        {
            if (path == Cancel) hands.Cancel();
            else Pause(1);
            return;
        }
        hands.Work(control);
        if (control.Get<WebView>() is { IsOnScreen: true } page && app.Scene.Focus.IsReachable(control))
            pages.Press(page, leaves: errand == Errand.Home);

        // Forty keys of a keyboard must not drown the one button beside them
        static string Kind(string path) => path.TrimEnd("0123456789".ToCharArray());

        // Not for a web page, which is many controls in one
        double Wear(string path) => 1 + 2 * tried.GetValueOrDefault(path) + 0.2 * Math.Min(10, presses.GetValueOrDefault(path));
    }

    void Drive()
    {
        journal.Step("drives");
        monkey.Drive(random.Next(1, 10), () => !app.Scene.Focus.Navigates);
    }

    void SwitchTools()
    {
        journal.Step("key F12");
        app.Use.Tap(Key.F12);
    }

    /// <summary>Waits, and notes the views that show meanwhile.</summary>
    public void Pause(float seconds)
    {
        for (; seconds > 0 && !app.Window.Closed; seconds -= 0.5f)
        {
            app.Use.Seconds(Math.Min(seconds, 0.5f));
            inspector.NoteViews();
        }
    }
}
