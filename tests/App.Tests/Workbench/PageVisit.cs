/*
 * Visits one page and gathers its faults and shown templates, all within the constructor. Visit
 * opens a session, records templates and log messages while the page is reached, and then runs the
 * checks that the page's Walk asks for. Once checks the texts a single time, Usual switches
 * through the languages on the same page, and EachLanguage reaches the page anew for each
 * language. Faults pass through Add, which drops those that the page expects.
 */
using App.Tests.Frame;
using Engine;
using Wheelhouse.Frame;
using Wheelhouse.Workbench;

namespace App.Tests.Workbench;

/// <summary>Goes to a listed page in a program of its own, and notes what is wrong there and which templates are shown.</summary>
sealed class PageVisit
{
    readonly Page page;

    public SortedSet<string> Faults { get; } = new(StringComparer.Ordinal);
    public HashSet<string> ShownTemplates { get; }

    public PageVisit(Page page)
    {
        this.page = page;
        ShownTemplates = [.. page.Shows];
        if (page.Walk == Walk.Never) return;
        foreach (var language in page.Walk == Walk.EachLanguage ? Enum.GetValues<ZylLanguageType>() : [ZylLanguageType.en])
        {
            // An exception becomes a fault, so the other languages still get their visit and the
            // templates seen so far can still be read.
            try { Visit(language); }
            catch (Exception error) { Faults.Add($"{language}: {error}"); }
        }
    }

    void Visit(ZylLanguageType language)
    {
        using var session = new Session(new() { Language = $"{language}" }, page.Configuration);
        var (use, scene) = (session.Use, session.Use.Scene);
        List<(string Template, Node Node)> built = [];
        scene.Templates.Built = (template, node) => built.Add((template, node));
        Debuger.It.Written += OnLog;
        page.Reach(use);
        // Shown is asked only now, after the page was reached, so a template that was built but is
        // hidden doesn't count.
        ShownTemplates.UnionWith(built.Where(one => one.Node.Shown).Select(one => one.Template));

        Add(PageCheck.Parts(scene.Root));
        if (page.Walk == Walk.Once)
        {
            Add(PageCheck.Texts(scene.Root));
            return;
        }
        // Has to be made before the language changes, as it finds the texts by their English
        // wording.
        var textsByCode = new TextsSetByCode(scene.Root);
        foreach (var other in page.Walk == Walk.Usual ? Enum.GetValues<ZylLanguageType>() : [language])
        {
            Languages.SetCurrentLanguageType(other);
            // With EachLanguage the page was built in this language already, so code has set its
            // texts in it.
            if (page.Walk == Walk.Usual) textsByCode.Translate();
            Add(PageWalk.InEachSize(use, () => PageCheck.Texts(scene.Root)).Select(fault => $"{other} {fault}"));
        }
        Add(PageWalk.InEachSize(use, () => FrontLayer(scene) is { } front ? PageCheck.Reach(front) : []));
    }

    void Add(IEnumerable<string> faults)
    {
        // Turning the faults into an array runs the lazy checks before the lock is taken, so it is
        // held only for the union. The lock is needed because log messages may arrive on another
        // thread.
        string[] found = [.. faults.Where(fault => !page.Previews.Any(path => fault.Contains($"{path} has no room")))];
        lock (Faults) Faults.UnionWith(found);
    }

    /// <summary>On any thread.</summary>
    void OnLog(LogType type, string message)
    {
        // A message with "Key[" counts as a fault whatever its type; others only as an error or
        // exception.
        bool isFault = type is LogType.Error or LogType.Exception || message.Contains("Key[");
        if (isFault && !page.ExpectedErrors.Any(message.Contains)) Add([$"{type}: {message}"]);
    }

    /// <summary>
    /// The smallest node that fills the screen and holds all reachable widgets: the view, or a dialog over it.
    /// Widgets outside it are covered on purpose.
    /// </summary>
    static Node? FrontLayer(Scene scene)
    {
        if (UIViewRoot.Find<Wheelhouse.Maintenance.ViewTutorial>() is { } tip) return tip.Node;   // its holes leave a control in reach
        IFocus[] reachable = [.. scene.Focus.Reachable()];
        // Climbs from the first reachable widget until a node covers the points at 1% and 99% of
        // the screen and no reachable widget lies outside it. If none fits, it ends at the root;
        // with nothing reachable the result is null.
        var front = reachable.FirstOrDefault()?.Node;
        while (front?.Parent is not null && !(FillsScreen(front) && !reachable.Except(front.GetAll<IFocus>()).Any())) front = front.Parent;
        return front;

        bool FillsScreen(Node node) => node.Contains(scene.Screen * 0.01f) && node.Contains(scene.Screen * 0.99f);
    }
}
