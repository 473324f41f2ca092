using Engine;
using Wheelhouse.Frame;

namespace App.Tests.Battle.Screens;

/// <summary>A battle test that looks at the screens, mostly at those of P0.</summary>
public abstract class ScreenTest : BattleTest
{
    protected Headless Use => P[0].App.Headless;

    protected bool Shown(string path) => Use.Find(path).Shown;

    protected bool IsOpen(ModuleType view) => P[0].In(() => UIViewRoot.ViewIsExist(view));

    /// <summary>Clicks, and waits until the next click counts.</summary>
    protected void Choose(string path)
    {
        Use.Click(path);
        Seconds(0.6f);
    }

    /// <summary>Into a room, with everybody's guide closed.</summary>
    protected void ToRoomPage(int count)
    {
        ToRoom(count);
        foreach (var player in P) player.App.Headless.Tap(Key.Escape);
    }

    /// <summary>Into a match, with the controls shown.</summary>
    protected void ToCockpit(int count = 1)
    {
        ToRoomPage(count);
        ToPlay();
        Until(() => P.TrueForAll(player => player.App.Headless.Find("QuitButton").Shown), seconds: 6);
        Seconds(1);
    }

    /// <summary>The texts that show in each shown child of a node.</summary>
    protected static string[] Rows(Headless use, string path) =>
    [
        .. use.Find(path).Children.Where(row => row.Shown)
            .Select(row => string.Join(' ', row.GetAll<Text>(hidden: false).Select(text => text.Value))),
    ];

    protected string[] Rows(string path) => Rows(Use, path);
}
