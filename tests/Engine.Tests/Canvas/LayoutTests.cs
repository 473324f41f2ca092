/*
 * Tests the layout of stacks, grids, anchors and wrapped text by comparing positions in canvas
 * units. Each test has a World of its own that starts with the Row template; others are loaded
 * under a file name and opened by that name without its ending. Box turns a node's place into a
 * short string, so one comparison covers position and size. After a change to an open page a frame
 * has to run before Box is asked again.
 */
using System.Numerics;

namespace Engine.Tests.Canvases;

/// <summary>Where things end up on the canvas.</summary>
public class LayoutTests
{
    const string Row = """
        <Template name="Row">
          <Stack x="72" y="100" h="120" padding="40 20" spacing="24" cross="Middle">
            <Image name="Picture" w="60" h="60" />
            <Stack name="Texts" vertical="true" stretch="true" flex="1" Fit.height="true">
              <Text name="Title" text="Motors" fontSize="40" line="1" Fit.height="true" />
              <Text name="Line" text="They turn the wheels of the robot" wrap="true" fontSize="40" line="1" Fit.height="true" />
            </Stack>
            <Button name="Test" w="200" h="80" />
          </Stack>
        </Template>
        """;

    readonly World world = new(Row);

    /// <summary>The rectangle of a node, from the upper left corner of the canvas, in units.</summary>
    string Box(string path)
    {
        var node = world.Headless.Find(path);
        float unit = node.Canvas!.Unit;
        // World y grows upwards from the bottom, so Box takes this corner and the height off the
        // canvas height to count from the top. Adding 0 to the rounded x turns a negative zero
        // into plain 0, which would otherwise print as "-0".
        var low = Vector2.Transform(node.Corner, node.World) / unit;
        return FormattableString.Invariant(
            $"{MathF.Round(low.X, 1) + 0:0.#} {world.Scene.Screen.Y / unit - low.Y - node.Height:0.#} {node.Width:0.#} {node.Height:0.#}");
    }

    [Fact]
    public void A_row_shares_its_width_and_follows_its_texts()
    {
        world.Open("Row");
        // 1776 wide; the texts take what picture, button, spacing and padding leave.
        Assert.Equal("72 100 1776 120", Box("Row"));
        Assert.Equal("112 130 60 60", Box("Row/Picture"));
        // Left edge: 72 + 40 padding + 60 picture + 24 spacing = 196. Width: 1776 - 80 - 60 - 200
        // - 48 = 1388. Two lines of 40 are centred in the 120 of the row, hence 120 from the top.
        Assert.Equal("196 120 1388 80", Box("Row/Texts"));
        Assert.Equal("1608 120 200 80", Box("Row/Test"));

        // A narrow row, shrunk around its middle: 33 characters of 20 units need three lines in 280.
        world.Headless.Find("Row").SizeDelta += new Vector2(-1108, 0);
        world.Headless.Run();
        // The row is now 668 wide and begins at 72 + 554 = 626. One title line and three more make
        // 160, which is higher than the row and sticks out evenly above and below it.
        Assert.Equal("750 80 280 160", Box("Row/Texts"));
        Assert.Equal("750 120 280 120", Box("Row/Texts/Line"));

        // An inactive child gives up its width and one spacing, 60 + 24, so the texts grow from
        // 280 to 364 and begin at 626 + 40 = 666.
        world.Headless.Find("Row/Picture").Active = false;
        world.Headless.Run();
        Assert.Equal("666 80 364 160", Box("Row/Texts"));
    }

    /// <summary>
    /// The canvas is never smaller than 1920 by 1080 units in these cases. 1024 x 768 gives 1920 by
    /// 1440, so a button 40 above the bottom begins at 1440 - 40 - 80 = 1320; 2560 x 1080 gives
    /// 2560 across, so the right margin of 72 puts the status at 2416.
    /// </summary>
    [Theory]
    [InlineData(1280, 720, "1776 48 72 72", "72 960 400 80")]
    [InlineData(1024, 768, "1776 48 72 72", "72 1320 400 80")]
    [InlineData(2560, 1080, "2416 48 72 72", "72 960 400 80")]
    public void Elements_hang_on_the_edges_they_name(int width, int height, string status, string start)
    {
        var template = """
            <Node>
              <Image name="Status" x="1776" y="48" w="72" h="72" anchor="right" />
              <Image name="Start" x="72" y="960" w="400" h="80" anchor="bottom" />
            </Node>
            """;
        world.Scene.Templates.Load(template, "Page.xml");
        world.Scene.Resize(width, height);
        world.Open("Page");
        Assert.Equal((status, start), (Box("Page/Status"), Box("Page/Start")));
    }

    [Fact]
    public void A_grid_fills_line_by_line()
    {
        var cells = string.Concat(Enumerable.Range(0, 5).Select(i => $"""<Image name="Cell{i}" h="{100 + i * 10}" />"""));
        world.Scene.Templates.Load(
            $"""<Stack x="0" y="0" w="620" columns="3" spacing="10" Fit.height="true">{cells}</Stack>""", "Grid.xml");
        world.Open("Grid");
        // Rows are as high as their highest cell: 120 and 140.
        Assert.Equal("0 0 620 270", Box("Grid"));
        // Columns are (620 - 2 * 10) / 3 = 200 wide. The fifth cell is the second of the second
        // row: 200 + 10 across, 120 + 10 down.
        Assert.Equal("210 130 200 140", Box("Grid/Cell4"));
    }

    /// <summary>
    /// Width counts characters of 20 units. "ああっと" would fill two lines of two, but the small kana
    /// may not begin the second, so it becomes あ, あっ, と: three lines of 40.
    /// </summary>
    [Theory]
    [InlineData("가나 다라마 바", 4, 3)]      // Korean only at spaces
    [InlineData("还剩\u00A05\u00A0秒", 3, 3)]   // a no-break space stays with what it follows
    [InlineData("ああっと", 2, 3)]          // no line begins with a small kana
    [InlineData("「ああ」、と", 3, 3)]
    public void Lines_break_as_each_script_wants(string text, int width, int lines) =>
        Assert.Equal(lines * 40, Wrapping(text).WantedHeight(width * 20));

    /// <summary>
    /// The bar marks where a line should end and is taken out before the text is set. The first row
    /// has room for 12 characters but breaks after 10, at the end of a phrase; in the last, "Choose
    /// the Wi-" would just fit in 14, yet Wi-Fi stays whole.
    /// </summary>
    [Theory]
    [InlineData("リストからロボットを|選んでください。", 12)]
    [InlineData("ルーターモードにして|ください。", 12)]
    [InlineData("どのモーターを回すかを|ロボットが覚えます。", 12)]
    [InlineData("回すかをロボッ|トが覚えます。", 7)]          // whole phrases would take a third line
    [InlineData("机器人没有响应请|靠近再试。", 11)]           // no character alone on the last line
    [InlineData("Choose the |Wi-Fi here", 14)]
    public void Lines_end_between_phrases_where_there_is_room(string lines, int width)
    {
        var shown = Wrapping(lines.Replace("|", ""));
        shown.Node.Size = new(width * 20, 200);
        // Characters whose carets share a height form a line. GroupBy keeps the order in which
        // heights first appear, so the lines join in reading order.
        var found = Enumerable.Range(0, shown.Value.Length).GroupBy(i => shown.CaretAt(i).Place.Y, i => shown.Value[i]);
        Assert.Equal(lines, string.Join('|', found.Select(line => string.Concat(line))));
    }

    Text Wrapping(string text)
    {
        world.Scene.Templates.Load("""<Text fontSize="40" line="1" wrap="true" />""", "Lines.xml");
        var shown = world.Open("Lines").Get<Text>()!;
        shown.Value = text;
        return shown;
    }

    [Fact]
    public void Re_parenting_keeps_the_place_on_the_screen()
    {
        world.Open("Row");
        var other = world.Screen.AddChild("Other");
        other.Size = new(300, 200);
        other.Pos = new(77, -33);
        other.Scale = new(0.5f);
        string before = Box("Row/Picture");
        var picture = world.Headless.Find("Row/Picture");
        var place = picture.WorldPosition;
        picture.SetParent(other);
        Assert.Equal(0, Vector3.Distance(place, picture.WorldPosition), 0.01);
        // The new parent is scaled by 0.5, so the picture needs a scale of 2 to look the same as
        // before.
        Assert.Equal(2, picture.Scale.X, 0.001);
        picture.SetParent(world.Headless.Find("Row"), keepPlace: false);
        Assert.NotEqual(before, Box("Row/Picture"));
    }
}
