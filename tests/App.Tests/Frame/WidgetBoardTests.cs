/*
 * Opens the board over the menu and works its widgets with presses, clicks and time that passes
 * frame by frame through Headless. Each test then reads positions, colours, icons or sizes
 * straight from the nodes, so renaming a node in the board's template breaks the paths used here.
 */
using Engine;
using Wheelhouse.Frame;

namespace App.Tests.Frame;

/// <summary>The widgets on the second sheet of the board, used by hand.</summary>
public class WidgetBoardTests : FrameTest
{
    readonly Node board;

    public WidgetBoardTests()
    {
        StartToMenu();
        board = Scene.Open("WidgetBoard", UIViewRoot.Instance!.Node);
        Headless.Run();
    }

    /// <summary>
    /// A page 1920 wide turns somewhere between 380 and 390 of travel, a picture 850 wide between
    /// 18 and 30. Swiping back from the first page stays on 0, and three swipes on end on page 2.
    /// The pictures go one on, one more and one back, which leaves 1.
    /// </summary>
    [Theory]
    [InlineData("Pages", 1920, new[] { -380 }, 0)]
    [InlineData("Pages", 1920, new[] { -390 }, 1)]
    [InlineData("Pages", 1920, new[] { 500 }, 0)]
    [InlineData("Pages", 1920, new[] { -500, -500, -500 }, 2)]
    [InlineData("Pictures", 850, new[] { -18 }, 0)]
    [InlineData("Pictures", 850, new[] { -30, -900, 30 }, 1)]
    public void Swipes_turn_a_carousel_however_quickly_they_follow(string name, int step, int[] swipes, int page)
    {
        foreach (int way in swipes)
        {
            Headless.Press($"WidgetBoard/{name}");
            Headless.Move(0, new(way, 0));
            Headless.Release();
        }
        // Time for the slide to end; before this the swipes follow each other without a pause.
        // Page 2 of 1920 then rests at -3840.
        Headless.Seconds(0.6f);
        Assert.Equal(-page * step, board[name]["Contents"].Pos.X, 0.01f);
        Assert.Equal(0, board[name]["Contents"].Children[page].WorldPosition.X - Scene.Screen.X / 2, 0.1f);
        var lit = board[name]["Dots"].Children.Where(dot => dot.Get<Image>()!.Color == Color.White);
        Assert.Equal([page], lit.Select(dot => dot.SiblingIndex));
    }

    [Fact]
    public void Looks_follow_their_toggles_also_when_those_are_set_silently()
    {
        string Icons() => string.Join(' ', board["Cards/Tabs"].GetAll<Icon>().Select(icon => icon.Symbol));
        Assert.Equal("heart star-outline", Icons());
        // Read before the click, while Fast is still the chosen row; afterwards this colour marks
        // the row that was clicked.
        var chosen = board.Get<Text>("Cards/Rows/Fast/Text").Color;
        board.Get<TapToggle>("Cards/Tabs").SetType(1);
        Headless.Click("Cards/Rows/Slow");
        Assert.Equal("heart-outline star", Icons());
        Assert.Equal([true, false], board["Cards/Rows"].GetAll<Text>().Skip(1).Select(text => text.Color == chosen));
    }

    [Fact]
    public void Busy_signs_go_round_and_on_after_they_were_hidden()
    {
        var light = board["Cards/Steps/Progress/Light"];
        board.Active = false;
        board.Active = true;
        List<float> places = [];
        for (int i = 0; i < 7; i++)
        {
            Headless.Seconds(0.2f);
            places.Add(light.LocalPosition.X);
        }
        // The light moves 26 every 0.2 seconds through six places and jumps from 52 back to -78,
        // so the seventh reading equals the first.
        Assert.Equal([-52, -26, 0, 26, 52, -78, -52], places);
        var ring = board["Cards/Spin/Ring"];
        ring.Turn = 0;
        Headless.Seconds(0.5f);
        // Half a second at 250 per second, turning backwards.
        Assert.Equal(-125, ring.Turn, 0.1f);
    }

    [Fact]
    public void A_box_is_fitted_once_each_time_it_is_shown()
    {
        var box = board["Cards/Fitted/Box"];
        float high = box.Height;
        box.Get<Text>("Text").Value = "Short";
        Headless.Run(2);
        // A new text alone does not change the height; only hiding and showing the box fits it
        // again, here to at least 30 less.
        Assert.Equal(high, box.Height);
        box.Active = false;
        box.Active = true;
        Headless.Run(2);
        Assert.InRange(box.Height, 60, high - 30);
    }
}
