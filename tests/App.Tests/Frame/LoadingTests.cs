/*
 * Checks the loading page and the waiting page, which lie over the screen while work goes on.
 * Loading takes its progress through SetValue and is opened and closed by Enable, while Waitting
 * blocks input at once and shows itself only after a delay. The constructor brings the application
 * to the menu, and the tests then run frames and read opacity, texts and reachable controls from
 * the scene.
 */
using App.Tests.Control;
using Engine;
using Wheelhouse.Frame;

namespace App.Tests.Frame;

/// <summary>The pages that cover the screen while something goes on.</summary>
public class LoadingTests : FrameTest
{
    public LoadingTests()
    {
        StartToMenu();
    }

    /// <summary>
    /// A page that is not open counts as fully transparent.
    /// </summary>
    static float Alpha => UIViewRoot.Find<ViewLoading>()?.Node.Get<CanvasGroup>()!.Alpha ?? 0;

    [Fact]
    public void The_loading_page_leaves_once_everything_has_loaded()
    {
        // Progress may be set before the page is open.
        Loading.SetValue(0.3f);
        Loading.Enable = true;
        Loading.SetValue(0.5f);
        Headless.Seconds(2);
        Assert.Equal(0.5f, Headless.Find("ViewLoading/Slider").Get<TickScale>()!.Value, 0.01f);
        Loading.SetValue(1);
        // At full progress the page stays opaque for another second and only then fades, so 1.25
        // seconds catch it halfway.
        Headless.Seconds(1);
        Assert.Equal(1, Alpha);
        Headless.Seconds(0.25f);
        Assert.InRange(Alpha, 0.1f, 0.9f);

        // The next state begins before the page has gone.
        Loading.Enable = true;
        Headless.Seconds(2);
        Assert.Equal(1, Alpha);
        // A value above 1 counts as full: the page is gone 1.5 seconds later.
        Loading.SetValue(2);
        Headless.Seconds(1.5f);
        Assert.False(UIViewRoot.ViewIsExist(ModuleType.MT_Loading));
        // Opened and closed within one frame, the page goes at once without fading. Closing it
        // again does no harm.
        Loading.Enable = true;
        Loading.Enable = false;
        Assert.False(UIViewRoot.ViewIsExist(ModuleType.MT_Loading));
        Loading.Enable = false;
        Assert.DoesNotContain(Log, line => line.StartsWith("Error", StringComparison.Ordinal));
    }

    [Fact]
    public void No_picture_of_a_page_that_opens_within_a_frame_shows_blank()
    {
        // The clock fires during the step, so the page opens in the middle of a frame, when its
        // pictures may not be ready to draw.
        ClockMachine.It.CreateClock(0, static () => Loading.Enable = true);
        for (int frame = 0; frame < 2; frame++)
        {
            var card = new Sketch();
            Scene.Step(card);
            Scene.Draw(card);   // as for a window that was covered
            // A covering surface without a texture would show as a blank area.
            Assert.DoesNotContain(card.Window, call => call is { Texture: null, Surface: Surface.Cover });
        }
    }

    [Fact]
    public void Tips_fit_the_module()
    {
        Loading.Enable = true;
        var tips = new HashSet<string>();
        // The tips vary from call to call. If the nine were equally likely, 100 calls would miss
        // one of them in about 7 of 100,000 runs.
        for (int i = 0; i < 100; i++)
        {
            Loading.SetTipInfo(ModuleType.MT_SinglePlayer);
            tips.Add(Headless.Text("ViewLoading/Tip/TipContent"));
        }
        Assert.Equal(Enumerable.Range(1, 9).Select(i => $"loading_tip_single_{i}"), tips.Order());
        Loading.SetTipInfo(ModuleType.MT_Setting);
        Assert.Equal("Warning: ViewLoading: Not Supported ModuleType:MT_Setting", Log[^1]);
    }

    [Fact]
    public void Every_tip_fits_in_every_language()
    {
        Loading.Enable = true;
        var tip = Headless.Find("ViewLoading/Tip/TipContent").Get<Text>()!;
        var keys = File.ReadLines(PathOf("i18n/en.csv")).Select(line => line.Split(',')[0]).Where(key => key.StartsWith("loading_tip_"));
        foreach (var language in Enum.GetValues<ZylLanguageType>())
        {
            Languages.SetCurrentLanguageType(language);
            foreach (string key in keys)
            {
                tip.Key = key;
                // The new text is laid out in this frame; before it, Fits would tell of the
                // previous one.
                Headless.Run();
                Assert.True(tip.Fits, $"{language}: {tip.Value}");
            }
        }
    }

    [Fact]
    public void Waiting_takes_all_input_until_it_is_over_and_is_seen_when_it_lasts()
    {
        // The logo page gets a button, so that there is something to reach. Without one, no
        // control would be reachable even with input free, and IsBlocked could tell nothing.
        Scene.Templates.Load("""<Node><Button name="Go"><Image /></Button></Node>""", "ViewLogo.xml");
        CommonEvents.OpenView(ModuleType.MT_Logo);
        bool IsBlocked()
        {
            Headless.Run();
            return Scene.Focus.Reachable().Count == 0;
        }
        float Visibility() => Headless.Find("ViewWaitting").Get<CanvasGroup>()!.Alpha;
        Assert.False(IsBlocked());
        Waitting.ShowWaitting("Signing in");
        Waitting.ShowWaitting("Sending program");
        Assert.Equal("Sending program", Headless.Text("ViewWaitting/Text"));
        Assert.True(IsBlocked());
        // Input is blocked from the first frame, but the page is still invisible after 0.3 seconds
        // and fully visible after 0.6. Short waits therefore don't flicker.
        Headless.Seconds(0.3f);
        Assert.Equal(0, Visibility());
        Headless.Seconds(0.3f);
        Assert.Equal(1, Visibility());
        // Without a text the wait goes on blocking input but stays invisible.
        Waitting.ShowWaitting();
        Assert.True(IsBlocked());
        Headless.Seconds(1);
        Assert.Equal(0, Visibility());
        // Entering a state ends the wait. One end is enough after three calls to show it, so calls
        // are not counted.
        EventMachine.SendEvent(CommonEventID.Event_Logic_StateEnter, "StateMenu");
        Assert.False(IsBlocked());
        // Closing when nothing waits is allowed.
        Waitting.CloseWitting();
        Waitting.Value = true;
        Assert.True(IsBlocked());
        Waitting.Value = false;
        Assert.False(IsBlocked());
        Assert.DoesNotContain(Log, line => line.StartsWith("Error", StringComparison.Ordinal));
    }
}
