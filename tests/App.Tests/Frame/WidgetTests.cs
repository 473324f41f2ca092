/*
 * Drives the widgets of one page as a user does and checks what they show and what they tell. The
 * constructor loads markup under the name ViewLogo, opens it below the view root and adds a Page,
 * whose handlers write to Log in the order they are called. Each test then finds widgets through
 * At, sets them from code or presses them through Headless, and compares values, shown texts and
 * Log. Page and markup belong together: the handlers are bound by the method names that stand in
 * the markup.
 */
using System.Globalization;
using System.Numerics;
using Engine;
using Wheelhouse.Frame;
using Wheelhouse.Shell;

namespace App.Tests.Frame;

/// <summary>The widgets of many pages, as a page and its user set them.</summary>
public class WidgetTests : FrameTest
{
    /// <summary>
    /// The methods are named only in the markup (changed, toggleEvent, onPointerUp), so renaming
    /// one means changing both.
    /// </summary>
    sealed class Page : Component
    {
        public List<string> Log { get; } = [];
        void OnMinutes() => Log.Add("minutes");
        void OnGun(int gun) => Log.Add($"gun {gun}");
        void OnSafe(bool on) => Log.Add($"safe {on}");
        /// <summary>
        /// The invariant culture keeps the point, so 0.5 is logged as "volume 0.5" whatever the
        /// language of the machine.
        /// </summary>
        void OnVolume(float volume) => Log.Add(string.Create(CultureInfo.InvariantCulture, $"volume {volume:0.0}"));
    }

    readonly Page page;

    public WidgetTests()
    {
        StartToMenu();
        Scene.Templates.Load("""
            <Node>
              <Use template="Stepper" name="Minutes" nodes="1|2|3" changed="OnMinutes" />
              <Use template="Selector" name="Gun" y="100" changed="OnGun">
                <Use template="SelectorPart" name="Infrared" />
                <Use template="SelectorPart" name="Beads" />
              </Use>
              <Use template="Switch" name="Safe" y="200" add="ButtonSwitch" toggleEvent="OnSafe" />
              <Use template="Slider" name="Volume" y="300" onPointerUp="OnVolume"><Text name="Number" SliderText.type="PERCENT" /></Use>
              <Node name="Avatars" y="400" w="300" h="100" add="ToggleGroupSelect">
                <Use template="CheckBox" name="A" />
                <Use template="CheckBox" name="B" x="100" />
                <Use template="CheckBox" name="C" x="200" />
              </Node>
              <Slider name="Claw" y="500" w="40" h="200" min="-1" direction="BottomToTop" fill="" add="ClawSlider">
                <Image name="Middle" />
                <Image name="Knob" h="40" />
              </Slider>
            </Node>
            """, "ViewLogo.xml");
        page = Scene.Open("ViewLogo", UIViewRoot.Instance!.Node).Add<Page>();
        Headless.Run();
    }

    T At<T>(string path) where T : class => page.Node.Get<T>(path);

    /// <summary>
    /// Presses one after the other. Paths start below the page, as with At; the prefix is there
    /// because Headless counts from the view root.
    /// </summary>
    void Click(params ReadOnlySpan<string> paths)
    {
        foreach (string path in paths) Headless.Click($"ViewLogo/{path}");
    }

    /// <summary>
    /// From "1", Less wraps round to "3", and two times More leads over "1" to "2". Then code picks
    /// index 2, the third node: Select still gives the node "3", while the text comes from
    /// LanguagesNodes. Log holds three entries for three clicks, so neither assignment was told.
    /// </summary>
    [Fact]
    public void A_stepper_goes_round_and_shows_words_by_their_keys()
    {
        var minutes = At<ButtonSelect>("Minutes");
        Click("Minutes/Less");
        Assert.Equal(("3", "3"), (minutes.Select, Headless.Text("ViewLogo/Minutes/Text")));
        Click("Minutes/More", "Minutes/More");
        minutes.LanguagesNodes = ["one", "two", "three"];
        minutes.mCurrSelect = 2;
        Assert.Equal(("3", "three"), (minutes.Select, Headless.Text("ViewLogo/Minutes/Text")));
        Assert.Equal(["minutes", "minutes", "minutes"], page.Log);
    }

    [Fact]
    public void What_a_page_sets_is_not_told_but_what_the_user_does()
    {
        At<TapToggle>("Gun").SetType(1);
        At<UICustomSlider>("Volume").SetValue(0.25f);
        Assert.Equal("25.0%", Headless.Text("ViewLogo/Volume/Number"));
        At<ButtonSwitch>("Safe").SetIsOnImmediately(true);
        Assert.Equal(new Vector2(22, 0), page.Node["Safe/Knob"].Pos);
        Assert.Empty(page.Log);

        // Beads is already chosen by SetType(1), so its click logs nothing and only Infrared gives
        // "gun 0". Safe was switched on above, so a click turns it off. The click on Volume lands
        // in the middle, hence 0.5.
        Click("Gun/Beads", "Gun/Infrared", "Safe", "Volume");
        // There are only two parts, so 5 leaves none chosen and Index is -1. That is why the next
        // click on Infrared counts as a change and logs "gun 0" a second time.
        At<TapToggle>("Gun").SetType(5);
        Assert.Equal(-1, At<TapToggle>("Gun").Index);
        Click("Gun/Infrared");
        // This one tells its page in any case.
        At<ButtonSwitch>("Safe").isOn = false;
        Assert.Equal(["gun 0", "safe False", "volume 0.5", "gun 0", "safe False"], page.Log);
        Assert.Equal("50.0%", Headless.Text("ViewLogo/Volume/Number"));
    }

    [Fact]
    public void A_slider_takes_a_finger_on_its_whole_height()
    {
        var slider = At<UICustomSlider>("Volume");
        var (low, high) = slider.Node.ScreenBounds;
        // Two units inside the lower and the upper edge, at half the width. The value goes back to
        // 0 before each touch, so 0.5 can't be left over from the touch before.
        foreach (float y in (float[])[low.Y + 2, high.Y - 2])
        {
            slider.SetValue(0);
            Scene.Input.Pointer(0, PointerPhase.Down, new((low.X + high.X) / 2, y));
            Scene.Input.Pointer(0, PointerPhase.Up, new((low.X + high.X) / 2, y));
            Headless.Run();
            Assert.Equal(0.5f, slider.Value, 0.01f);
        }
    }

    [Fact]
    public void New_limits_and_whole_numbers_move_a_slider_and_that_is_told()
    {
        var slider = At<UICustomSlider>("Volume");
        slider.SetValue(0.75f);
        List<float> told = [];
        slider.Changed += told.Add;
        // With 0.75 set, a maximum of 10 changes nothing and isn't told. Whole numbers round it to
        // 1, and the minimum of 3 lifts it to 3: two changes, two reports.
        slider.Max = 10;
        slider.Whole = true;
        slider.Min = 3;
        Assert.Equal([1, 3], told);
    }

    [Fact]
    public void One_of_a_group_is_chosen_by_its_number()
    {
        var avatars = At<ToggleGroupSelect>("Avatars");
        List<bool> told = [];
        // The same action is set twice, yet the list below has one entry per change: setting it
        // must not add up.
        for (int i = 0; i < 2; i++) avatars.SetSelectAction(told.Add);
        // Choosing B tells true; 3 is past the last box and is ignored. The click on C tells false
        // for B and then true for C, and -1 clears the choice with a last false.
        avatars.selectID = 1;
        avatars.selectID = 3;
        Assert.Equal(1, avatars.selectID);
        Click("Avatars/C");
        Assert.Equal(2, avatars.selectID);
        avatars.selectID = -1;
        Assert.Equal(-1, avatars.selectID);
        Assert.Equal([true, false, true, false], told);

        // Inactive boxes aren't counted: without A, C is number 1 instead of 2. That the group
        // itself is inactive makes no difference.
        page.Node["Avatars/A"].Active = avatars.Node.Active = false;
        avatars.selectID = 1;
        avatars.selectID = 2;
        Assert.Equal((1, true), (avatars.selectID, At<Toggle>("Avatars/C").IsOn));
    }

    [Fact]
    public void A_composed_text_follows_the_language()
    {
        var text = At<Text>("Minutes/Text");
        var languages = text.Node.Add<TextLanguages>();
        languages.Key = "common_cancel";
        Languages.SetCurrentLanguageType(ZylLanguageType.de);
        Assert.Equal("Abbrechen", text.Value);
        // The callback takes the place of the key. It runs at once, as the next line shows before
        // any change of language, and again when the language changes, so it must compose the
        // whole text anew.
        languages.SetChangeCallback(() => text.Value = $"{Languages.GetTextByKey("common_cancel")} 1/3");
        Assert.Equal("Abbrechen 1/3", text.Value);
        Languages.SetCurrentLanguageType(ZylLanguageType.en);
        Assert.Equal("Cancel 1/3", text.Value);
    }

    [Fact]
    public void A_claw_slider_springs_back()
    {
        Headless.Press("ViewLogo/Claw/Knob");
        // The knob of 40 has 200 - 40 = 160 to travel, so 40 is a quarter of the range and moves
        // it from the middle, 0.5, to 0.75. Middle spans from the centre to the knob; on release
        // the value returns to 0 and both of its anchors meet at 0.5.
        Headless.Move(0, new(0, 40));
        Headless.Run();
        var fill = page.Node["Claw/Middle"];
        Assert.Equal((0.5f, 0.75f), (fill.AnchorMin.Y, MathF.Round(fill.AnchorMax.Y, 3)));
        Headless.Release();
        Headless.Run();
        Assert.Equal((0, 0.5f, 0.5f), (At<Slider>("Claw").Value, fill.AnchorMin.Y, fill.AnchorMax.Y));
    }
}
