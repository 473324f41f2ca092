/*
 * Drives toast messages frame by frame through Headless and compares what can be read under
 * UIViewRoot. Passing messages queue up and fade, while one resident message stays until it is
 * cleared and gives way as long as a passing one shows. Shown reads the screen and the sounds list
 * records what was played or handed to ToastAction, so a test sees both where a message went and
 * whether it was heard.
 */
using System.Numerics;
using Engine;
using Wheelhouse.Frame;

namespace App.Tests.Frame;

public class ToastTests : FrameTest
{
    readonly List<string> sounds = [];

    public ToastTests()
    {
        StartToMenu();
        // Set after the start, so sounds played on the way to the menu are not in the list.
        Scene.PlaySound = sounds.Add;
    }

    /// <summary>What can be read now, the lower one first.</summary>
    string Shown() => string.Join(' ', UIViewRoot.Instance!.Node.Children
        .Where(node => node.Get<ToastMessage>() is not null && node.Get<CanvasGroup>()!.Alpha > 0.01f)
        .Select(node => node.Get<Text>("Pill/Text").Value));

    [Fact]
    public void Toasts_follow_each_other_and_the_same_one_is_not_repeated()
    {
        // Of these five and the direct one below, one A and one B get through; the repeats, the
        // blank text and null are dropped without a sound.
        foreach (string? text in new[] { "A", "A", "   ", null, "B" }) Toast.MakeMessage(text, ToastSheme.Sucess);
        Toast.MakeDirectMessage("B", ToastSheme.Error);
        List<string> seen = [];
        for (int frame = 1; frame <= 6.6f * 60; frame++)
        {
            Headless.Run();
            // Notes the time only when the readable text changes. The ": " in the comparison keeps
            // "3.1: A B" from passing for "B", with which it also ends.
            if (seen.Count == 0 || !seen[^1].EndsWith($": {Shown()}", StringComparison.Ordinal)) seen.Add($"{frame / 60f:0.0}: {Shown()}");
        }
        // A stands alone until 3.1 seconds, both can be read until 3.4 while one fades into the
        // other, and B is gone at 6.5.
        Assert.Equal(["0.0: A", "3.1: A B", "3.4: B", "6.5: "], seen);
        Assert.Equal(["toast", "toast"], sounds);
        Assert.Throws<ArgumentOutOfRangeException>(() => Toast.MakeMessage("C", (ToastSheme)4));
    }

    [Fact]
    public void One_message_stays_and_gives_way_to_others_and_to_pages_that_hide_it()
    {
        Toast.MakeResidentMessage("Fault");
        // Ignored while Fault is held. Only after ClearCurrentResidentMessage does a new text,
        // "Next" below, take the place.
        Toast.MakeResidentMessage("Other");
        string After(float seconds, Action? action = null)
        {
            action?.Invoke();
            Headless.Seconds(seconds);
            return Shown();
        }
        Assert.Equal("Fault", After(0.1f));
        Assert.Equal("A", After(1, () => Toast.MakeMessage("A", ToastSheme.Normal)));
        Assert.Equal("Fault", After(3));
        Assert.Equal("", After(0.1f, () => Toast.HideResidentMessage(true)));
        // Two things now keep Fault away: the hiding above and ToastAction. Ending the hiding
        // alone does not bring it back; it returns once ToastAction is null as well.
        Assert.Equal("", After(0.1f, () => Toast.ToastAction = (text, sheme) => sounds.Add($"{text} {sheme}")));
        // Reaches ToastAction as "web Warning" instead of the screen, and without the toast sound.
        Toast.MakeMessage("web", ToastSheme.Warning);
        Assert.Equal("", After(0.1f, () => Toast.HideResidentMessage(false)));
        Assert.Equal("Fault", After(0.1f, () => Toast.ToastAction = null));
        Assert.Equal("Fault", After(0.1f, () => Toast.ToastAction = null));
        Assert.Equal("", After(0.1f, () => Toast.HideResidentMessage(true)));
        Assert.Equal("Fault", After(0.1f, () => Toast.HideResidentMessage(false)));
        Assert.Equal("", After(0.1f, Toast.ClearCurrentResidentMessage));
        Assert.Equal("Next", After(0.1f, () => Toast.MakeResidentMessage("Next")));
        Assert.Equal(["toast", "web Warning"], sounds);
    }

    [Fact]
    public void Messages_lie_over_views_and_let_presses_through()
    {
        Scene.Templates.Load(
            """<Node><Button name="Under" y="138" w="80" h="80" anchor="center top"><Image /></Button></Node>""", "ViewLogo.xml");
        Toast.MakeResidentMessage("Fault");
        Toast.MakeMessage("A", ToastSheme.Normal);
        CommonEvents.OpenView(ModuleType.MT_Logo);
        Headless.Seconds(0.5f);
        Headless.Click("ViewLogo/Under");
        Loading.Enable = true;
        // Lists the children from the lowest to the topmost, with "-" for one without a message
        // text. A view placed over the messages would make the result end in "-".
        string Order() => string.Join(' ',
            UIViewRoot.Instance!.Node.Children.Select(node => node.Find("Pill/Text")?.Get<Text>()?.Value ?? "-"));
        Assert.EndsWith("Fault - A", Order());
        CommonEvents.CloseView(ModuleType.MT_Logo);
        CommonEvents.OpenView(ModuleType.MT_Logo);   // the next page, which loads behind
        Assert.EndsWith("Fault - A", Order());
    }

    [Fact]
    public void Toasts_wait_for_the_first_page_and_make_room_for_cards()
    {
        Start(Wired.Screens);
        Headless.Run(10);
        Toast.MakeMessage("Robot connected", ToastSheme.Sucess);
        // Stops after 600 frames, ten seconds, so a toast that never comes fails the assert below
        // instead of hanging the test.
        for (int frame = 0; frame < 600 && Shown() == ""; frame++) Headless.Run();
        Assert.Equal("Robot connected", Shown());
        Assert.False(IsViewOpen(ModuleType.MT_Logo) || IsViewOpen(ModuleType.MT_Loading));

        InfoShow.ShowPrompt(string.Join('\n', Enumerable.Range(1, 14)));
        Headless.Seconds(0.5f);
        Node toast = UIViewRoot.Instance!.Node["ToastMessageObj/Pill"], card = InfoShow.Layer!.Children[0]["Card"];
        Assert.True(Edge(toast, 0) >= Edge(card, 1));
        Assert.True(Edge(toast, 1) <= Edge(UIViewRoot.Instance.Node, 1));

        // Part 0 gives the corner of a node and part 1 the opposite one, both in world space, so
        // that nodes below different parents can be compared.
        static float Edge(Node node, int part) => Vector2.Transform(node.Corner + part * node.Size, node.World).Y;
    }

    [Fact]
    public void The_first_unexpected_failure_is_told_once()
    {
        ExpectErrors("on another thread", "again");
        var thread = new Thread(() => Debuger.LogException(new InvalidOperationException("on another thread")));
        thread.Start();
        // Waiting here makes the failure of the other thread the first one, logged before the next
        // is made.
        thread.Join();
        Debuger.LogException(new InvalidOperationException("again"));
        Headless.Run(2);
        Assert.Equal("APP_Exception_Info", Shown());
        Toast.ClearCurrentResidentMessage();
        // Clearing the message does not arm it again, so a later failure shows nothing.
        Debuger.LogException(new InvalidOperationException("and again"));
        Headless.Run(2);
        Assert.Equal("", Shown());
    }
}
