using System.Numerics;
using System.Runtime.CompilerServices;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Workbench;

/// <summary>What a pupil does and sees. After each click, key or news it takes a moment, in which the others may act.</summary>
sealed partial class Pupil
{
    /// <summary>The buttons of a prompt.</summary>
    public const string Yes = Steps.Confirm, No = Steps.Cancel;

    public const string PromptText = "InfoShowNode/Card/Short/ContentText";

    /// <summary>Seconds of the engine's time.</summary>
    const float Patience = 15;

    double readyAt;

    /// <summary>Clicks each node as soon as that is possible, turning the wheel to bring it into view.</summary>
    public void Click(params ReadOnlySpan<string> paths)
    {
        foreach (string path in paths)
        {
            Do(() =>
            {
                string? obstacle = null;
                bool clicked = Wait(() =>
                {
                    obstacle = TryClick(path);
                    return obstacle is null;
                }, Patience);
                if (!clicked) throw new HeadlessException(obstacle!);
            });
        }
    }

    public void Tap(Key key) => Do(() => Use.Tap(key));

    /// <summary>Replaces the text of a field.</summary>
    public void Fill(string field, string text)
    {
        Click(field);
        Use.Tap(Key.LeftControl, Key.A);
        Use.Type(text);
    }

    public void Hold(float seconds, params Key[] keys) => Do(() =>
    {
        foreach (var key in keys) Use.Scene.Input.Press(key);
        Use.Seconds(seconds);
        foreach (var key in keys) Use.Scene.Input.Release(key);
    });

    public bool Sees(string path) => Use.Shows(path);

    /// <summary>The open views, tips and prompt, for the report of a failure.</summary>
    public string Screen => application is null ? "nothing" : string.Join(", ", Use.Scene.All<UIView>()
        .SelectMany(static view => view is Maintenance.ViewTutorial ? view.Node.Children.Where(static tip => tip.Shown) : [view.Node])
        .Select(static node => node.Name).Concat(Sees(PromptText) ? [$"\"{use.Text(PromptText)}\""] : []));

    public void Until(Func<bool> happened, float seconds = Patience, [CallerArgumentExpression(nameof(happened))] string what = "")
    {
        double began = room.Time;
        if (!Wait(happened, seconds)) throw new HeadlessException($"waited {seconds} s for {what}");
        if (room.Time > began) TakeAMoment();
    }

    public void Check(bool holds, [CallerArgumentExpression(nameof(holds))] string what = "")
    {
        if (!holds) throw new HeadlessException($"not true: {what}");
    }

    public void CheckNear(float value, float expected, float tolerance, [CallerArgumentExpression(nameof(value))] string what = "") =>
        Check(Math.Abs(value - expected) <= tolerance, $"{what} is {expected}; it is {value}");

    bool Wait(Func<bool> happened, float seconds)
    {
        application!.Enter();
        for (double end = room.Time + seconds; !happened(); use.Run())
            if (room.Time > end) return false;
        return true;
    }

    void Do(Action input)
    {
        while (room.Time < readyAt) Use.Run();
        input();
        TakeAMoment();
    }

    void TakeAMoment() => readyAt = room.Time + 0.6 + room.Random.NextDouble() * 0.5;

    /// <returns>What is in the way; null after a click.</returns>
    string? TryClick(string path)
    {
        try
        {
            var node = use.Find(path);
            if (node.Shown && node.Get<Widget>() is { Usable: false }) return $"\"{path}\" is disabled";
            if (node.Shown && ScrollTowards(node)) return $"\"{path}\" can't be scrolled into view";
            use.Click(path);
            return null;
        }
        catch (HeadlessException obstacle) { return obstacle.Message; }
    }

    /// <returns>Whether the node is out of its list's view, so that the wheel was turned.</returns>
    bool ScrollTowards(Node node)
    {
        if (node.GetInParents<ScrollRect>()?.Node is not { } view || view.Contains(Headless.MiddleOf(node))) return false;
        var middle = Headless.MiddleOf(view);
        use.Scene.Input.Pointer(InputState.Mouse, PointerPhase.Move, middle);
        use.Scene.Input.Scroll(new Vector2(0, Math.Sign(Headless.MiddleOf(node).Y - middle.Y)));
        use.Seconds(0.3f);
        return true;
    }
}
