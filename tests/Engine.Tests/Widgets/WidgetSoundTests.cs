/*
 * Records what the controls play as text in heard and compares it with the expected list. The
 * constructor opens the page before it hooks up PlaySound, PlayStep and MovedByGamepad, so nothing
 * from the opening is recorded. Steps are written with one decimal.
 */
using System.Numerics;

namespace Engine.Tests.Widgets;

/// <summary>What is heard when controls are used.</summary>
public class WidgetSoundTests
{
    const string Pieces = """
        <Template name="Page">
          <Node>
            <Toggle name="Switch" w="100" h="100" sound="on" offSound="off"><Image /></Toggle>
            <Stack name="Row" x="200" w="300" h="100" add="ToggleGroup">
              <Toggle name="A" w="100" steps="true"><Image /></Toggle>
              <Toggle name="B" w="100" steps="true"><Image /></Toggle>
              <Toggle name="C" w="100" steps="true"><Image /></Toggle>
            </Stack>
            <Slider name="Slider" x="600" w="640" h="40"><Image /><Image name="Knob" w="40" /></Slider>
          </Node>
        </Template>
        """;

    readonly World world = new(Pieces);
    readonly List<string> heard = [];

    public WidgetSoundTests()
    {
        world.Open("Page");
        world.Scene.PlaySound = heard.Add;
        world.Scene.PlayStep = part => heard.Add($"{part:0.0}");
        world.Scene.Focus.MovedByGamepad += () => heard.Add("moved");
    }

    [Fact]
    public void A_switch_says_what_it_becomes_and_a_choice_its_place_in_the_row()
    {
        foreach (string name in (string[])["Switch", "Switch", "Row/B", "Row/C", "Row/A"]) world.Headless.Click($"Page/{name}");
        // A choice sounds by its place among the three: B is 1 / 2, C is 2 / 2 and A is 0 / 2.
        Assert.Equal(["on", "off", "0.5", "1.0", "0.0"], heard);
    }

    [Fact]
    public void A_slider_is_heard_at_each_sixth_where_the_user_moves_it()
    {
        var slider = world.Headless.Find("Page/Slider").Get<Slider>()!;
        // Both jumps pass sixths, but code sets them, so they stay silent.
        slider.Value = 1;
        slider.Value = 0.01f;
        Assert.Empty(heard);
        world.Headless.Press("Page/Slider");
        heard.Clear();
        // The knob has 640 - 40 = 600 of travel, so 30 moves of 10 take the value from the middle
        // to 1. Between them lie 4/6 and 5/6, and two steps are expected.
        for (int i = 0; i < 30; i++) world.Headless.Move(0, new Vector2(10, 0));
        Assert.Equal(["0.8", "0.9"], heard);
    }

    [Fact]
    public void Only_a_gamepad_is_heard_moving_the_focus()
    {
        world.Headless.Tap(Key.Tab);
        world.Headless.Tap(Key.Tab);
        Assert.Empty(heard);
        world.Scene.Input.GamepadFound(7, "Pad");
        world.Scene.Input.Gamepad(7, PadButton.Right, true);
        world.Headless.Run();
        world.Scene.Input.Gamepad(7, PadButton.Right, false);
        world.Headless.Run();
        Assert.Equal(["moved"], heard);
    }
}
