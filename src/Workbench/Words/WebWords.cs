/*
 * Lets a script click, drag, read and query the web page on the screen. One WebUser, made from the
 * script's Use, serves all the words, and answers go to the script's output. Pixels of the page
 * are turned into screen positions by the view before the pointer is moved.
 */
namespace Wheelhouse.Workbench;

/// <summary>Words for the web page on the screen. They take real time.</summary>
sealed class WebWords : IWordList
{
    public IEnumerable<Word> Words(Script script)
    {
        // Positions are converted when a word runs, not here, so they follow the view as it is at
        // that moment.
        var web = new WebUser(script.Use);
        return
        [
            new("web click SELECTOR", "clicks an element of the page, by CSS selector or @data-name", (string selector) =>
                web.Click(selector)),
            new("web choose TEXT", "clicks the button with that text", (string text) => web.Click("button", text)),
            new("web at X Y", "clicks a pixel of the page", (float x, float y) => web.Click(web.View.ToScreen(new(x, y)))),
            new("web drag X Y X Y", "drags from one pixel to another", (float x, float y, float toX, float toY) =>
                web.Drag(web.View.ToScreen(new(x, y)), web.View.ToScreen(new(toX, toY)))),
            new("web text SELECTOR", "prints the text of an element", (string selector) => script.Output.WriteLine(web.Text(selector))),
            new("web ask SCRIPT", "prints the value of a script", (string js) => script.Output.WriteLine(web.Ask(js))),
            new("web wait SECONDS", "lets real time pass", web.Seconds),
            new("web settle", "waits until the page's picture stands still", web.Settle),
        ];
    }
}
