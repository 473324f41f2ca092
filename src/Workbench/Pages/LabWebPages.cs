/*
 * Drives the web pages inside the application through a WebUser, which finds and clicks elements
 * in the browser, while Headless handles the application's own keys and views. Each recipe first
 * reaches a view through LabPages, then wraps the user in a WebUser and looks for an element of
 * the loaded page before going on. Web turns such a recipe into a Page: it calls Settle on the
 * returned WebUser and sets Walk.Never.
 */
using System.Numerics;
using Engine;
using Wheelhouse.Lab.Web;

namespace Wheelhouse.Workbench;

/// <summary>Our web pages in the application, with the real browser.</summary>
public sealed class LabWebPages : IPageList
{
    public IEnumerable<Page> Pages =>
    [
        Web("LabPrograms", use => ToModule(use, "Programs")),
        Web("LabProgramMenu", use => Click(ToModule(use, "Programs"), "@python", "@more")),
        Web("LabBlocks", use => Click(ToModule(use, "Programs"), "@row")),
        Web("LabBlocksNew", use => Click(ToModule(use, "Programs"), "@new", "@chassis")),
        Web("LabBlocksRunning", use =>
        {
            var web = Click(ToModule(use, "Programs"), "@row", "@run");
            // The result is not used; the call is there so that the page is taken with a glowing
            // block, and not straight after the click.
            web.Find(".glowing");
            return web;
        }),
        Web("LabPython", use => Click(ToModule(use, "Programs"), "@python", "@row")),
        Web("LabPythonError", use =>
        {
            var web = Click(ToModule(use, "Programs"), "@python", "@new", ".cm-content");
            // The click on .cm-content before this gives the editor the focus that Write needs for
            // its keys.
            Write(use, web, "print('hi')\n1 / 0");
            Click(web, "@run").Find("@error");
            return web;
        }),
        Web("LabCourse", use => ToModule(use, "Course")),
        Web("LabLesson", use => Click(ToModule(use, "Course"), "@square")),
        Web("Feedback", ToFeedback),
        Web("FeedbackSent", use =>
        {
            var web = Click(ToFeedback(use), "textarea");
            use.Type("The robot is great");
            // The selector matches the button only while it is enabled, so the text is typed
            // first.
            Click(web, "@send:enabled").Find("@ok");
            return web;
        }),
        Web("Story", use =>
        {
            LabPages.ToStory(use);
            var web = new WebUser(use);
            web.Find("@next");
            return web;
        }),
    ];

    public static WebUser ToModule(Headless use, string card)
    {
        LabPages.ToModule(use, card);
        var web = new WebUser(use);
        // Looked up before the WebUser is handed on, so that callers begin their clicks on a page
        // that has its back button.
        web.Find("@back");
        return web;
    }

    public static WebUser Click(WebUser web, params string[] selectors)
    {
        foreach (string selector in selectors) web.Click(selector);
        return web;
    }

    /// <summary>Replaces the Python editor's text by pasting.</summary>
    public static void Write(Headless use, WebUser web, string code)
    {
        use.Scene.Clipboard = code;
        // Selecting everything first makes the paste replace the old text instead of adding to it.
        // The keys go to whatever has the focus, so the editor must have been clicked before.
        use.Tap(Key.LeftControl, Key.A);
        web.Seconds(0.2f);
        use.Tap(Key.LeftControl, Key.V);
        // Looks for the last line of the code, "1 / 0" for "print('hi')\n1 / 0", as a sign that
        // the paste has arrived to its end.
        web.Find(".cm-line", code.Split('\n')[^1]);
    }

    /// <summary>A point just inside the upper left corner of the last such block, where it can be held whatever fields it has.</summary>
    public static Vector2 Grip(WebUser web, string selector)
    {
        // Needed before the script, where at(-1) of an empty list is undefined and the next call
        // on it would throw.
        web.Find(selector);
        // The selector is pasted between single quotes and handed to querySelectorAll, so it must
        // be plain CSS without single quotes; the short forms with @ don't work here.
        var box = web.Ask(
            $"[...document.querySelectorAll('{selector}')].at(-1).querySelector('.blocklyPath').getBoundingClientRect().toJSON()")!;
        // The offset is added in the page's coordinates and the sum then converted: a box at (100,
        // 200) gives the page point (108, 212).
        return web.View.ToScreen(new((float)box["x"]! + 8, (float)box["y"]! + 12));
    }

    static WebUser ToFeedback(Headless use)
    {
        var hub = LabPages.OpenWithHub(use);
        hub.LoadWebPageWithType(WebPageType.FeedbackPage, 0, 0, 0, 0, hub.Node);
        use.Run();
        var web = new WebUser(use);
        web.Find("textarea");
        return web;
    }

    static Page Web(string name, Func<Headless, WebUser> reach) => new(name, use => reach(use).Settle()) { Walk = Walk.Never };
}
