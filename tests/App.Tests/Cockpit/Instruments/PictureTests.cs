/*
 * Draws the cockpit onto a sketch of a graphics card and checks the one draw call that carries the
 * live picture: its texture, size, shader and shift. Most tests change a setting, send an event or
 * push a report, then ask Look for the shader after some time or Drawn for the call itself. The
 * camera's picture comes from the robot, or from the simulator after UseSimulator has left and
 * entered the cockpit again. Hits, shots and lost health are also followed into sound, vibration
 * and flashing edges.
 */
using System.Numerics;
using App.Tests.Control;
using Engine;
using Wheelhouse.Cockpit;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;
using static Wheelhouse.Frame.CommonEventID;

namespace App.Tests.Cockpit;

/// <summary>The live picture as it reaches the graphics card.</summary>
public sealed class PictureTests : CockpitTest
{
    readonly Sketch card = new();

    public PictureTests() => Drawn();

    Image Picture => Headless.Find($"{Page}/FPVScreen/Screen").Get<Image>()!;
    EffectScreen Effects => Picture.Node.Get<EffectScreen>()!;

    /// <summary>The shader that the picture is drawn with after some time, and how strong it is.</summary>
    (string? Shader, double Strength) Look(float seconds = 1.5f)
    {
        Headless.Seconds(seconds);
        // A call without a look counts as no shader with strength 0. The strength is rounded to
        // one decimal, so that a fade that is all but finished compares equal to 1.
        return Drawn().Look is Sketch.PlainLook look ? (look.Shader, Math.Round(look.Value.Z, 1)) : (null, 0);
    }

    /// <summary>
    /// Draws twice with a frame between, so that what the first drawing changes is in the call
    /// returned. Single throws if the picture is missing from the window or drawn more than once.
    /// The counter is left at the number of the second drawing.
    /// </summary>
    DrawCall Drawn()
    {
        Scene.Draw(card);
        Headless.Run();
        card.Pictures = 0;
        Scene.Draw(card);
        return card.Window.Single(call => call.Texture is Sketch.Paper paper && ReferenceEquals(paper, Picture.Texture));
    }

    /// <summary>
    /// The flag is set in the menu, before the cockpit is entered again, because entering is what
    /// picks the camera.
    /// </summary>
    void UseSimulator()
    {
        EventMachine.SendEvent(Event_Logic_EnterMenu);
        Headless.Seconds(3);
        GlobeValue.IsSimulator = true;
        Enter();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void It_is_sharp_and_covers_any_window_without_a_shader_or_shows_all_if_wanted(bool simulator)
    {
        if (simulator) UseSimulator();
        // The windows are of the picture's own shape, narrower, wider and upright, so each side is
        // the tight one at least once.
        foreach (var (width, height) in ((int, int)[])[(1280, 720), (1024, 768), (2560, 1080), (900, 1200)])
        {
            Scene.Resize(width, height);
            Headless.Run();
            var call = Drawn();
            Assert.Equal((null, Surface.Cover), (call.Look, call.Surface));
            // A texture smaller than the window either way would have to be stretched.
            Assert.True(call.Texture!.Width >= width && call.Texture.Height >= height, $"blurred at {width} x {height}");
            Assert.True(Vector2.Distance(Common.ScreenZize, Picture.Node.Size) < 0.01f);

            UserSettings.FPVFullDisplay.Value = true;
            Assert.True(Vector2.Distance(new(1920, 1080), Picture.Node.Size) < 0.01f);
            // Set back, so that the next window starts with a covering picture again.
            UserSettings.FPVFullDisplay.Value = false;
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Two_pictures_share_one_drawing_of_the_world_and_closing_either_freezes_nothing(bool simulator)
    {
        if (simulator) UseSimulator();
        var second = Scene.Open("FPVToolScreen", Headless.Find("UIViewRoot"));
        // The steps run in order: both open, the first hidden, the first back, the second
        // destroyed. After each, the world must still be drawn once and not once per picture.
        foreach (var step in (Action[])[() => { }, () => Picture.Node.Active = false, () => Picture.Node.Active = true, second.DestroyNow])
        {
            step();
            Headless.Seconds(1);
            card.Pictures = 0;
            Scene.Draw(card);
            Assert.Equal(1, card.Pictures);
        }
        Assert.Null(Drawn().Look);

        // The second is destroyed by now, so nobody shows the world and it must not be drawn.
        Picture.Node.Active = false;
        card.Pictures = 0;
        Scene.Draw(card);
        Assert.Equal(0, card.Pictures);
    }

    [Fact]
    public void A_raw_frame_shows_only_if_it_is_whole()
    {
        Scene.Resize(1920, 1080);
        var (live, video) = (Picture.Node.Get<LivePicture>()!, Drawn().Texture);
        // A whole frame is 1280 * 720 * 3 = 2764800 bytes. Nothing, one byte less and four bytes
        // per pixel (3686400) must all leave the old picture in place.
        foreach (int length in (int[])[0, 1280 * 720 * 3 - 1, 1280 * 720 * 4]) live.onUpdateTextureData(new byte[length], length);
        Assert.Same(video, Picture.Texture);
        live.onUpdateTextureData(new byte[1280 * 720 * 3], 1280 * 720 * 3);
        // The window is 1080 high, so a height of 720 can only be that of the raw frame.
        Assert.Equal(720, Picture.Texture!.Height);
    }

    [Fact]
    public void Noise_lasts_as_long_as_the_link_is_gone_or_the_picture_is_jammed_even_for_a_robot_that_was_out()
    {
        Push(ZylVyrmekSystemCurrentHP, "0");
        Assert.Equal((ScreenShaders.Grey, 1), Look());
        Robot.Drop();
        Assert.Equal((ScreenShaders.Noise, 1), Look());
        Robot.Restore();
        // The noise fades after the link returns instead of stopping at once, so a tenth of a
        // second later some of it is left.
        Assert.InRange(Look(0.1f).Strength, 0.1, 0.6);
        // The grey from before the loss must not return with the link.
        Assert.Equal((null, 0), Look());

        EventMachine.SendEvent(Event_RobotInterference, true);
        Assert.Equal((ScreenShaders.Noise, 1), Look());
        EventMachine.SendEvent(Event_RobotInterference, false);
        Assert.Equal((null, 0), Look());
    }

    [Fact]
    public void A_waiting_picture_is_frosted_on_request_and_stays_so_while_it_is_locked()
    {
        // Asked for before the waiting begins, the frost is not kept for later; the same request
        // during the wait takes effect.
        EventMachine.SendEvent(Event_Effect_FPVFnuzzy, true);
        Effects.SetStateWait();
        Assert.Equal((null, 0), Look());
        EventMachine.SendEvent(Event_Effect_FPVFnuzzy, true);
        Effects.IsEffectLock = true;
        // Losing all health and getting some back would change the look, but the lock must hold
        // the frost through both.
        Push(ZylVyrmekSystemCurrentHP, "0");
        Push(ZylVyrmekSystemCurrentHP, "50");
        Assert.Equal((ScreenShaders.Frosted, 1), Look());

        Effects.IsEffectLock = false;
        Effects.SetStateNormal();
        Assert.Equal((null, 0), Look(0));
        Effects.SetStateWait();
        // No new request is sent: the one made during the last wait still holds, and the frost
        // fades in again.
        Assert.InRange(Look(0.1f).Strength, 0.2, 0.7);
    }

    [Fact]
    public void A_hit_flashes_and_sounds_on_its_side_and_knocks_the_picture_away_from_it()
    {
        // The shift points away from the hit, with y upwards: one from the front (t) pushes the
        // picture down. Plates 5 and 6 act like 3 and 4. Plate 7 has neither flash nor sound, yet
        // still shakes the picture.
        foreach (var (armor, side, sound, away) in ((int, string, string, Vector2)[])
        [
            (1, "b", "hit_back", new(0, 1)), (2, "t", "hit_front", new(0, -1)), (3, "l", "hit_left", new(1, 0)),
            (4, "r", "hit_right", new(-1, 0)), (5, "l", "hit_left", new(1, 0)), (6, "r", "hit_right", new(-1, 0)), (7, "", "", new(-1, 0)),
        ])
        {
            string heard = "";
            // Names are strung together, so a sound played twice would not match.
            Scene.PlaySound = name => heard += name;
            Push(ZylArmorUnderAttack, $$"""{"index":{{armor}},"damage":10}""");
            Assert.Equal(ScreenShaders.Noise, Look(0).Shader);
            // Normalizing leaves the direction alone, so the strength of the knock doesn't matter
            // here.
            Assert.Equal((side, sound, away), (Flashing(), heard, Vector2.Normalize(Picture.Shift)));
            Assert.Equal((null, 0), Look());
            Assert.Equal(("", default), (Flashing(), Picture.Shift));
        }

        string Flashing() => string.Concat("tblr".Where(side => Picture.Node.Get<CanvasGroup>($"hited_{side}").Alpha > 0));
    }

    [Fact]
    public void A_size_that_a_page_asks_for_holds_until_the_user_chooses()
    {
        Scene.Resize(1024, 768);
        var tool = Scene.Open(nameof(ViewFPVTool), Headless.Find("UIViewRoot"));
        Node[] pictures = [Picture.Node, tool["FPVScreen/Screen"]];
        Effects.SetFPVSize(true);
        // Updating the mask must not undo the size just asked for.
        Effects.UpdateMaskImage(true);
        tool.Get<ViewFPVTool>()!.SetFPVSize(true);
        Headless.Run(3);
        Assert.All(pictures, picture => Assert.Equal(1080, picture.Height, 0.01));
        UserSettings.FPVFullDisplay.Value = false;
        // In units of a screen 1920 wide, a window of 1024 x 768 is 1920 * 768 / 1024 = 1440 high.
        // The covering picture has that height; the one shown whole has 1080.
        Assert.All(pictures, picture => Assert.Equal(1440, picture.Height, 0.01));
    }

    [Fact]
    public void A_knock_throws_the_picture_its_way_and_lets_it_come_back()
    {
        Effects.Knock(new(0.03f, -0.04f, 1));
        Headless.Run(3);
        // (0.03, -0.04) is 0.05 long, which gives the direction (0.6, -0.8).
        Assert.True(Vector2.Distance(new(0.6f, -0.8f), Vector2.Normalize(Picture.Shift)) < 0.001f);
        Headless.Seconds(0.2f);
        Assert.Equal(default, Picture.Shift);
    }

    [Fact]
    public void The_plain_picture_shows_the_reticle_asked_for_where_it_is_asked_for()
    {
        var node = Scene.Open("FPVToolScreen", Headless.Find("UIViewRoot"));
        var screen = node.Get<FPVToolScreen>()!;
        screen.SetReticleXOffset(0.5f);
        screen.SetReticleYOffset(-1);
        // Type 7 has no reticle: at first nothing shows, and later the last one chosen stays.
        foreach (var (type, shown) in ((int, string)[])[(7, ""), (0, "reticleA"), (1, "reticleB"), (7, "reticleB")])
        {
            screen.SetReticleType(type);
            var marks = node["Screen"].Children.Where(mark => mark.Shown).ToList();
            Assert.Equal(shown, string.Concat(marks.Select(mark => mark.Name)));
            // Offsets are parts of half the picture: 0.5 * 960 = 480 and -1 * 540 = -540. They
            // were set before a reticle was chosen and must still hold.
            Assert.All(marks, mark => Assert.Equal(new(480, -540), mark.Pos));
        }
    }

    [Fact]
    public void The_simulated_camera_gives_its_picture_back_and_draws_a_new_one()
    {
        UseSimulator();
        var first = Drawn().Texture;
        VirtualCamera.Instance!.IsRenderToTexture = false;
        // Drawn can't be used here: without a texture no call would match, and its Single would
        // throw.
        Scene.Draw(card);
        Assert.Null(Picture.Texture);
        VirtualCamera.Instance.IsRenderToTexture = true;
        Assert.NotSame(first, Drawn().Texture);
    }

    [Fact]
    public void Shots_kick_at_most_five_times_a_second_and_lost_health_is_felt()
    {
        List<float> felt = [];
        UserSettings.HandheldVibrate.Value = true;
        Scene.Vibrate = felt.Add;
        // The shots come 0, 0.1 and 0.25 seconds after the first. The second falls within the 0.2
        // seconds that a kick blocks, and the first kick must be over by then, too.
        foreach (var (pause, kicks) in ((float, bool)[])[(0, true), (0.1f, false), (0.15f, true)])
        {
            Headless.Seconds(pause);
            Push(ZylVyrmekWaterGunShootFrequency, "1");
            Assert.Equal(kicks, Picture.Shift != default);
        }
        Assert.Equal([0.25f, 0.25f], felt);

        // Each row is compared with the health of the row before: 100 to 99 is felt at 0.5, the
        // falls to 0.5 and to 0 at 1. Half a point still counts as alive. The last row loses
        // nothing and is silent, and its most of 0 must do no harm.
        foreach (var (health, most, strength, dead) in ((float, float, float, bool)[])
            [(100, 100, 0, false), (99, 100, 0.5f, false), (0.5f, 100, 1, false), (0, 100, 1, true), (0, 0, 0, true)])
        {
            felt.Clear();
            EventMachine.SendEvent(Event_RobotHPChange, health, most);
            Assert.Equal((strength, dead), (felt.Sum(), Look().Shader == ScreenShaders.Grey));
        }
    }
}
