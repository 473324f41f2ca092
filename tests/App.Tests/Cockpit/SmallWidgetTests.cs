/*
 * Builds small pages from markup over the menu and tries one widget at a time: key shortcuts, a
 * skill button with a countdown, Tab navigation, and placeholders that fill themselves. Open turns
 * the markup into a page and runs one frame, so that the widgets have started before a test
 * touches them. After that the tests act through keys, presses and time, and read nodes, texts and
 * the log.
 */
using System.Numerics;
using App.Tests.Frame;
using Engine;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;

namespace App.Tests.Cockpit;

public sealed class SmallWidgetTests : FrameTest
{
    public SmallWidgetTests() => StartToMenu();

    Node Open(string inside)
    {
        // The file name gives the template its name, Page, under which the next line opens it.
        // Several parts may stand inside, since the Image is the single root.
        Scene.Templates.Load($"<Image>{inside}</Image>", "Page.xml");
        var page = Scene.Open("Page", UIViewRoot.Instance!.Node);
        Headless.Run();
        return page;
    }

    [Fact]
    public void A_shortcut_presses_only_what_a_pointer_could_press()
    {
        var page = Open("""<Use template="CockpitButton" add="WinButtonClick" keyCode="Return" /><Image name="Cover" active="false" />""");
        var button = page.Get<Button>("CockpitButton");
        var shortcut = button.Node.Get<WinButtonClick>()!;
        int clicks = 0;
        button.Click += () => clicks++;
        // Starts from zero each time and wants exactly one click, so a double press fails as well
        // as none.
        bool Presses(Key key)
        {
            clicks = 0;
            Headless.Tap(key);
            return clicks == 1;
        }
        // The shortcut is set to Return, and the Enter key of the keypad must count as the same.
        Assert.True(Presses(Key.KeypadEnter));
        Scene.Focus.Set(button);
        Assert.True(Presses(Key.Return));   // once, though the focus hears it too

        // Cover comes after the button in the markup and so lies on top of it. That blocks the
        // shortcut as well as a direct ButtonInvoke.
        page["Cover"].Active = true;
        Assert.False(Presses(Key.Return));
        WinButtonClick.ButtonInvoke(button);
        Assert.Equal(0, clicks);
        page["Cover"].Active = false;

        shortcut.KeyCode = Key.MouseRight;
        Assert.True(Presses(Key.MouseRight));
        // The pointer is now held down on the page and not released, and meanwhile the shortcut
        // must do nothing.
        Headless.Press("Page");
        Assert.False(Presses(Key.MouseRight));

        foreach (var (key, text) in ((Key, string)[])[(Key.Alpha1, "1"), (Key.Escape, "ESC"), (Key.None, ""), (Key.F, "F")])
        {
            shortcut.KeyCode = key;
            Assert.Equal(text, shortcut.GetKeyCodeText());
        }
    }

    [Fact]
    public void A_skill_counts_down_and_takes_no_presses_meanwhile()
    {
        var node = Open("""<Use template="SkillButton" type="Clock" />""")["SkillButton"];
        var skill = node.Get<ButtonSkill>()!;
        string After(float seconds)
        {
            Headless.Seconds(seconds);
            return node.Get<Text>("Text").Value;
        }
        skill.Clock = 3;
        // The click itself fails because the button takes no presses while it waits.
        Assert.Throws<HeadlessException>(() => Headless.Click("SkillButton"));
        // Seconds are rounded up: 2.8 left reads 3s and 1.4 left reads 2s.
        Assert.Equal(["3s", "2s"], [After(0.2f), After(1.4f)]);
        Assert.Equal(0.5f, node.Get<Arc>("Fill").Value, 0.02f);
        // A new time replaces the one still running.
        skill.Clock = 5.5f;
        Assert.Equal(["6s", "1s", ""], [After(0.1f), After(5.4f), After(0.1f)]);
        Headless.Click("SkillButton");

        foreach (var type in (ButtonSkill.SkillButtonType[])[ButtonSkill.SkillButtonType.Clock, ButtonSkill.SkillButtonType.Switch])
        {
            skill.Type = type;
            skill.Clock = 3;
            After(1);
            node.Active = false;
            node.Active = true;
            // Five seconds after it was set to 3, the Clock is done although it was off and on in
            // between. The Switch doesn't count down: it still reads 3s and waits.
            Assert.Equal(type == ButtonSkill.SkillButtonType.Clock ? ("", false) : ("3s", true), (After(4), skill.IsWait));
        }
        // The type is still Switch here, and a clock of 0 is what ends its wait.
        skill.Clock = 0;
        Assert.Equal(("", false), (After(0), skill.IsWait));
    }

    [Fact]
    public void Tab_goes_round_its_list_past_what_is_hidden()
    {
        // The order comes from selectables and not from the markup, which lists the fields the
        // other way round. Other is a field outside the list and must never get the focus.
        Open("""
            <Node add="SelectNavigator" selectables="A, B, C">
              <Use template="Field" name="C" />
              <Use template="Field" name="B" y="100" active="false" />
              <Use template="Field" name="A" y="200" />
              <Use template="Field" name="Other" y="300" />
            </Node>
            """);
        // A has the focus before the first Tab; then B is skipped because it is hidden, and after
        // C it begins again at A.
        foreach (string name in (string[])["A", "C", "A"])
        {
            Assert.Equal(name, Scene.Focus.Current?.Node.Name);
            Headless.Tap(Key.Tab);
        }
    }

    [Fact]
    public void Placeholders_fill_themselves_or_say_why_not_and_a_panel_tells_where_it_is_pressed()
    {
        // Both errors are announced first because the page is meant to cause them.
        ExpectErrors("PathAndName can not be empty", "UIs/Nothing can not be found");
        var page = Open("""
            <PanelNodeSpawner name="Good" pathAndName="UIs/Common/KeyCap" isActiveAfterSpawn="false" />
            <PanelNodeSpawner />
            <PanelNodeSpawner pathAndName="UIs/Nothing" />
            <Image name="Tip" add="WinTipShow" />
            <Image name="Area" add="TouchPanel" />
            """);
        // The good placeholder creates its node but leaves it off, as its attribute says, and the
        // tip starts hidden.
        Assert.False(page["Good/KeyCap"].Active || page["Tip"].Active);
        Assert.Equal(["Error: PathAndName can not be empty", "Error: UIs/Nothing can not be found"], Log);
        Vector2? place = null;
        page.Get<TouchPanel>("Area").OnTouch += at => place = at;
        Headless.Press("Page/Area");
        // The press lands in the middle of the area, which is the middle of the screen.
        Assert.Equal(Scene.Screen / 2, place);
    }
}
