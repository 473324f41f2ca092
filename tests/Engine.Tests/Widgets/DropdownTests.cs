/*
 * Drives one dropdown through its whole life on a page: chosen by mouse, chosen by keys,
 * cancelled, and set by code. The log of Changed shows which of these are told.
 */
namespace Engine.Tests.Widgets;

public class DropdownTests
{
    const string Pieces = """
        <Template name="Page"><Node>
          <Dropdown name="Mode" x="100" y="100" w="400" h="80" options="Slow|Fast|Own" first="true">
            <Image /><Text name="Label" />
          </Dropdown>
        </Node></Template>
        <Template name="DropdownList">
          <Button cancels="true">
            <Image />
            <Image name="Card" add="ScrollRect Mask">
              <Stack name="Content" vertical="true" stretch="true" anchor="wide top" Fit.height="true">
                <Toggle name="Row" h="60" active="false"><Image /><Text name="Text" /></Toggle>
              </Stack>
            </Image>
          </Button>
        </Template>
        """;

    [Fact]
    public void A_choice_is_made_by_mouse_or_keys_and_told_once()
    {
        var world = new World(Pieces);
        var mode = world.Open("Page").Get<Dropdown>("Mode");
        var log = new List<int>();
        mode.Changed += log.Add;
        var use = world.Headless;

        use.Click("Page/Mode");
        // The inactive Row of the template stays as child 0, so option 2 is child 3. Its new name
        // gives Click a path to it.
        world.Screen["DropdownList/Card/Content"].Children[3].Name = "Own";
        use.Click("DropdownList/Card/Content/Own");
        Assert.Equal((2, "Own"), (mode.Index, use.Text("Page/Mode/Label")));

        // The list opens at the current choice, so one Up leads from 2 to 1.
        use.Tap(Key.Return);
        use.Tap(Key.Up);
        use.Tap(Key.Return);
        Assert.Null(world.Screen.Find("DropdownList"));
        use.Tap(Key.Return);
        use.Tap(Key.Escape);
        Assert.Equal([2, 1], log);

        // Setting options and index from code renews the label but adds nothing to the log.
        mode.Options = ["Only"];
        mode.Index = 0;
        Assert.Equal((2, "Only"), (log.Count, use.Text("Page/Mode/Label")));
        Assert.Empty(world.Errors);
    }
}
