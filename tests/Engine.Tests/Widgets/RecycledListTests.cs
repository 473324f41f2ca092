/*
 * Checks a list of 10,000 rows that keeps nodes only for the stretch around the view. The
 * constructor opens the template and shows Rows; the tests then move the offset or the focus and
 * read from the Tag that Bind wrote which row a node stands for. Ten rows take 40 + 9 * 100 = 940.
 */
using System.Numerics;

namespace Engine.Tests.Widgets;

/// <summary>Long lists of which only what is in view exists.</summary>
public class RecycledListTests
{
    const string Pieces = """
        <Template name="Page">
          <ScrollRect name="List" x="0" y="0" w="400" h="500" add="Mask RecycledList">
            <Image name="Back" />
            <Node name="Content" h="10" anchor="wide top">
              <Node name="Heading" h="40" active="false" />
              <Button name="Line" h="100" active="false"><Image /></Button>
            </Node>
          </ScrollRect>
        </Template>
        """;

    /// <summary>Every tenth row is a heading. A node is tagged with the row that it shows.</summary>
    sealed class Rows(int count) : IRows
    {
        public int Count => count;
        public string TemplateOf(int row) => row % 10 == 0 ? "Heading" : "Line";
        public float HeightOf(int row) => row % 10 == 0 ? 40 : 100;
        public void Bind(int row, Node node) => node.Tag = $"{row}";
    }

    readonly World world = new(Pieces);
    readonly RecycledList list;
    readonly ScrollRect scroll;

    public RecycledListTests()
    {
        var node = world.Open("Page");
        (list, scroll) = (node.Get<RecycledList>()!, node.Get<ScrollRect>()!);
        list.Show(new Rows(10_000));
    }

    /// <summary>
    /// Single fails on a gap and on two overlapping lines. A heading is no Button, so y must not
    /// fall on one.
    /// </summary>
    string RowAt(float y) =>
        list.Node["Content"].GetAll<Button>(hidden: false).Single(line => line.Node.Contains(ScreenPoint(y))).Node.Tag;

    Vector2 ScreenPoint(float y) => Vector2.Transform(list.Node.Corner + new Vector2(200, 500 - y), list.Node.World);

    [Fact]
    public void A_few_nodes_show_the_right_rows_wherever_the_list_stands_and_after_it_has_shrunk()
    {
        foreach (int tens in (int[])[0, 700, 3, 998])
        {
            // Puts a heading at the top edge. It fills 0 to 40, so 50 falls on the next row and
            // 490 on the fifth after the heading, which spans 440 to 540.
            scroll.Offset = new(0, tens * 940);
            Assert.Equal([$"{tens * 10 + 1}", $"{tens * 10 + 5}"], [RowAt(50), RowAt(490)]);
        }
        Assert.InRange(list.Node["Content"].Children.Count, 0, 14);
        // The offset is far beyond the 1880 that 20 rows take, so the list has to come back to
        // their end.
        list.Show(new Rows(20));
        Assert.Equal("19", RowAt(490));
        list.Show(new Rows(0));
        Assert.Empty(list.Node.GetAll<Button>(hidden: false));
        Assert.Empty(world.Errors);
    }

    [Fact]
    public void Arrows_reach_rows_that_were_not_built_and_a_row_that_leaves_gives_up_the_focus()
    {
        var focus = world.Scene.Focus;
        focus.Set(list.Reveal(501).Get<Button>());
        // Eight steps lead from 501 to 509. Headings 510 and 520 are passed over, so the 18th step
        // ends on 521, not 519.
        for (int i = 0; i < 18; i++) world.Headless.Tap(Key.Down);
        Assert.Equal("521", focus.Current!.Node.Tag);
        scroll.Offset = default;
        Assert.Null(focus.Current);
    }
}
