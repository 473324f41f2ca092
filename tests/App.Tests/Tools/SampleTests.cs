/*
 * Builds a small page around a sample component, gives it frames and input, and checks the log or
 * the geometry that comes of it. Open does the building for most tests; the last one goes to the
 * real lobby and adds its component to the scene's root instead.
 */
using System.Numerics;
using App.Tests.Frame;
using Engine;
using Wheelhouse.Battle;
using Wheelhouse.Frame;
using Wheelhouse.Tools.Samples;

namespace App.Tests.Tools;

/// <summary>No page carries the sample components, so here each is put on one.</summary>
public class SampleTests : FrameTest
{
    /// <summary>
    /// Returns the first child of an 800 by 800 box, the size on which expected values rest, so the
    /// xml should hold one element. Each call goes through the start to the menu again.
    /// </summary>
    Node Open(string xml)
    {
        StartToMenu();
        Scene.Templates.Load($"""<Node><Node name="Box" w="800" h="800">{xml}</Node></Node>""", "Sample.xml");
        var sample = Scene.Open("Sample", UIViewRoot.Instance!.Node)["Box"].Children[0];
        Headless.Run(2);
        return sample;
    }

    /// <summary>
    /// For CrossArea, the second square at (30, 20) overlaps the first by 10 times 20, which gives
    /// 200; at (50, 60) the gaps of 10 and 20 give -200.
    /// </summary>
    [Theory]
    [InlineData("""<JSONTest />""", "(0.5, 0.25)|(0.2, 0.1)|(255, 128, 0, 255)")]
    [InlineData("""<ButtonTest />""", "OnPress!|OnUp!|OnClick!")]
    [InlineData("""<SettingTest1 />""", "Data : [MoveLRSensitivity2]\tValue : 100")]
    [InlineData("""<CrossArea><Node name="First" w="40" h="40" /><Node name="Second" x="30" y="20" w="40" h="40" /></CrossArea>""", "200")]
    [InlineData("""<CrossArea><Node name="First" w="40" h="40" /><Node name="Second" x="50" y="60" w="40" h="40" /></CrossArea>""", "-200")]
    public void They_log_what_they_find(string xml, string expected)
    {
        Open(xml).Add<Image>();
        Headless.Tap(Key.Keypad2);
        Headless.Tap(Key.Alpha2);
        Headless.Click("Sample/Box");
        // Each line is cut after its first space. One without a space stays whole, as IndexOf then
        // gives -1.
        Assert.EndsWith(expected, string.Join('|', Log.Select(line => line[(line.IndexOf(' ') + 1)..])));
    }

    [Fact]
    public void They_draw_what_they_compute()
    {
        Assert.Equal(new Vector2(800, 450), Open("<ImageTest />").Size);

        var curve = Open("""<Polyline add="EXPTest" />""");
        curve.Get<EXPTest>()!.OnChangeOffset(1);
        curve.Get<EXPTest>()!.OnChangeSlope(2);
        var points = curve.Get<Polyline>()!.Points;
        Assert.Equal((200, new Vector2(400, 0), new Vector2(600, 200)), (points.Length, points[100], points[150]));

        var edges = Open("""<DrawLineTest points="0 0, 30 0, 30 40"><Image /><Image /><Image /></DrawLineTest>""").Children;
        // The third edge closes the 3-4-5 triangle. Angles count with Y upwards, so the edge going
        // down has -90.
        Assert.Equal([(30, 0), (40, -90), (50, 127)], edges.Select(edge => (MathF.Round(edge.Width), MathF.Round(edge.Turn))));
    }

    [Fact]
    public void The_dummy_room_is_no_trouble_for_the_lobby()
    {
        StartToMenu();
        EventMachine.SendEvent(CommonEventID.Event_Logic_EnterModule, ModuleType.MT_Battle);
        Headless.Seconds(4);
        List<string> heard = [];
        Assert.NotEmpty(Scene.All<ViewBattleLobby>());
        EventMachine.Register(BattleEventID.EventID_UpdateRoomInfo, (string text) => heard.Add(text));
        Scene.Root.Add<DiscoverTest>();
        Headless.Tap(Key.Space);
        Assert.Equal("IAMTEST", Assert.Single(heard).Split(RoomInfo.Separator)[1]);
    }
}
