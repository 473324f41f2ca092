using System.Numerics;
using System.Text.RegularExpressions;
using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Wheelhouse.Frame;

namespace Wheelhouse.Workbench;

/// <summary>
/// Uses the web page on the screen as a person would. Elements are found by CSS selectors, "@new" for the one of that data-name,
/// and are reached with the real pointer. A browser runs in real time, so frames are paced while this waits for it.
/// </summary>
public sealed class WebUser(Headless use)
{
    static readonly TimeSpan patience = TimeSpan.FromSeconds(60);

    /// <summary>Whether the page has loaded and drawn itself, and moves no more. What moves without end doesn't count.</summary>
    const string Rests = """
        document.readyState == "complete" && document.body.childElementCount > 0 && document.fonts.status == "loaded"
          && document.getAnimations().every(one => one.playState != "running" || one.effect.getComputedTiming().endTime == Infinity)
        """;

    /// <summary>Never set: waiting for it is a pause.</summary>
    static readonly ManualResetEventSlim never = new();

    public WebView View =>
        use.Scene.All<WebView>().FirstOrDefault(view => view.IsOnScreen) ?? throw new HeadlessException("no web page is shown");

    /// <summary>Steps frames in real time until something is so.</summary>
    public void Await(Func<bool> condition, string what)
    {
        long start = TimeProvider.System.GetTimestamp();
        while (!condition())
        {
            if (TimeProvider.System.GetElapsedTime(start) > patience) throw new HeadlessException($"waited in vain for {what}");
            Step();
        }
    }

    public void Seconds(float seconds)
    {
        for (int i = 0; i < seconds * 60; i++) Step();
    }

    /// <summary>The value of a script; null when it has none, or fails.</summary>
    public JToken? Ask(string script) => Ask(View, script);

    JToken? Ask(WebView view, string script)
    {
        bool answered = false;
        string? json = null;
        view.Evaluate(script, value =>
        {
            answered = true;
            json = value;
        });
        Await(() => answered || view.Loss is not null, "the page's answer");
        if (view.Loss is { } loss) throw new HeadlessException(loss);
        return json is null or "null" ? null : JToken.Parse(json);
    }

    public void AwaitTrue(string script) => Await(() => (bool?)Ask($"!!({script})") == true, script);

    /// <summary>Waits until an element shows and has come to rest, and gives its middle on the screen.</summary>
    /// <param name="text">Part of its text, to choose among several.</param>
    public Vector2 Find(string selector, string text = "")
    {
        string script = $$"""
            (element => {
              element.scrollIntoView({ block: "nearest" });
              const box = element.getBoundingClientRect();
              return [box.x + box.width / 2, box.y + box.height / 2, innerWidth];
            })({{Element(selector, text)}})
            """;
        JToken? place = null;
        Await(() =>
        {
            var before = place;
            place = Ask(script);
            return place is not null && JToken.DeepEquals(before, place) && HasSettledAt((int)place[2]!);
        }, $"\"{selector}\" {text}");
        return View.ToScreen(new((float)place![0]!, (float)place[1]!));
    }

    public bool Shows(string selector, string text = "") => (bool)Ask($"!!{Element(selector, text)}")!;

    public string Text(string selector)
    {
        Find(selector);
        return $"{Ask($"{Element(selector, "")}.innerText")}";
    }

    public void Click(string selector, string text = "") => Click(Find(selector, text));

    public void Click(Vector2 place)
    {
        foreach (var phase in (PointerPhase[])[PointerPhase.Move, PointerPhase.Down, PointerPhase.Up]) Mouse(phase, place);
        Seconds(0.1f);
    }

    /// <summary>The page has had the time to answer the first click when the second comes.</summary>
    public void DoubleClick(string selector, Func<bool> answered)
    {
        var place = Find(selector);
        Click(place);
        Await(answered, "the answer to the first click");
        foreach (var phase in (PointerPhase[])[PointerPhase.Down, PointerPhase.Up]) Mouse(phase, place, clicks: 2);
        Seconds(0.5f);
    }

    public void Drag(Vector2 from, Vector2 to, int frames = 12)
    {
        Mouse(PointerPhase.Move, from);
        Mouse(PointerPhase.Down, from);
        for (int i = 1; i <= frames; i++) Mouse(PointerPhase.Move, Vector2.Lerp(from, to, (float)i / frames));
        Mouse(PointerPhase.Up, to);
        Seconds(0.1f);
    }

    /// <summary>Waits until the page rests in its size, and for a picture of that.</summary>
    public void Settle()
    {
        Await(() => (bool?)Ask($"!!({Rests})") == true && HasSettledAt((int)Ask("innerWidth")!), "the page to rest");
        Ask("globalThis.drawn = false; requestAnimationFrame(() => requestAnimationFrame(() => drawn = true))");
        AwaitTrue("drawn");

        // Pictures of the way there may still come. The first after a pause shows the page as it is now.
        var view = View;
        view.Enabled = false;
        Ask(view, "0");
        int before = view.Pictures;
        view.Enabled = true;
        Await(() => view.Pictures > before, "a picture of the page");
    }

    /// <summary>No change of layout is under way, and the page knows its width.</summary>
    bool HasSettledAt(int pageWidth) =>
        !UIViewRoot.ViewIsExist(ModuleType.MT_Waitting) && pageWidth == (int)use.Scene.Screen.X - View.Margins.Left - View.Margins.Right;

    static string Element(string selector, string text) =>
        $"[...document.querySelectorAll({JsonConvert.ToString(Regex.Replace(selector, @"@([\w-]+)", "[data-name='$1']"))})]"
        + ".find(one => one.checkVisibility() && one.getBoundingClientRect().width > 0"
        + $" && one.textContent.includes({JsonConvert.ToString(text)}))";

    void Mouse(PointerPhase phase, Vector2 place, int clicks = 1)
    {
        use.Scene.Input.Pointer(InputState.Mouse, phase, place, clicks: clicks);
        Step();
    }

    void Step()
    {
        var took = Measure.Time(() => use.Run());
        if (took < Headless.FrameTime) never.Wait(Headless.FrameTime - took);
    }
}
