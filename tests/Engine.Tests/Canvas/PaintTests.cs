/*
 * Steps a scene by hand against a fake graphics card and checks which pictures are drawn into and
 * from, how slow first pictures are spread over frames, and that motion costs no memory. xUnit
 * builds the class anew for each test case, so world, card and page start fresh. Scene.Step(card)
 * moves time on and tells whether a picture was shown. Card.Used gathers what was drawn until a
 * test clears it, so a test that asks about one step has to clear it first.
 */
using System.Numerics;

namespace Engine.Tests.Canvases;

/// <summary>What reaches the graphics card, and when.</summary>
public class PaintTests
{
    /// <summary>
    /// Upper is 501 high and Lower starts at 501 with 579, together 1080, so they meet without a
    /// gap. Film comes before Cover and therefore lies beneath it. The Pulse of Dot keeps the page
    /// changing step after step: the allocation test lives on that, while tests that expect a step
    /// without a picture switch Dot off.
    /// </summary>
    const string Pieces = """
        <Template name="Page">
          <Node>
            <Image name="Film" />
            <Node name="Cover" add="CanvasGroup" active="false">
              <Image name="Upper" h="501" anchor="wide top" />
              <Image name="Lower" y="501" h="579" anchor="wide tall" />
            </Node>
            <Image name="Dot" w="50" h="50" radius="9" Animator.auto="Pulse">
              <Clip name="Pulse" seconds="0.2" loops="0" back="true" color="#FFFFFF > #FF0000" bottom="#FFFFFF > #000000" turn="0 > 90" />
              <Text text="1 &lt; 2" rich="true" />
            </Image>
          </Node>
        </Template>
        """;

    readonly World world = new(Pieces);
    readonly Card card = new();
    readonly Node page;

    public PaintTests() => page = world.Open("Page");

    [Fact]
    public void What_a_page_hides_whole_is_neither_drawn_nor_filmed()
    {
        var film = page.Get<Image>("Film");
        // The camera films into the texture of Film, so a step that films leaves ("into",
        // film.Texture) in Card.Used.
        world.Scene.Root.AddChild("Camera").Add<Camera>().Screen = film;
        var cover = page["Cover"];
        page["Dot"].Active = false;
        Assert.Equal((true, true), Filmed());
        cover.Active = true;
        AssertHidden();
        // With Dot switched off and nothing changed since the last step, there is no picture to
        // make.
        Assert.False(world.Scene.Step(card));

        (Action Spoil, Action Mend)[] gaps =
        [
            (() => cover.Get<CanvasGroup>()!.Alpha = 0.9f, () => cover.Get<CanvasGroup>()!.Alpha = 1),
            (() => cover.Pos += new Vector2(9, 0), () => cover.Pos -= new Vector2(9, 0)),
            (() => cover["Upper"].Pos += new Vector2(0, 9), () => cover["Upper"].Pos -= new Vector2(0, 9)),
            (() => cover.Get<Image>("Lower").Bottom = Color.Clear, () => cover.Get<Image>("Lower").Bottom = null),
            (() => cover.Get<Image>("Lower").Enabled = false, () => cover.Get<Image>("Lower").Enabled = true),
            (film.Node.ToFront, film.Node.ToBack),
        ];
        // Each pair spoils one condition for hiding: full alpha, reaching the edge, no gap between
        // the halves, an opaque lower colour, an enabled image, and lying in front. Mend has to
        // undo its spoil exactly, or the next round would test two gaps at once.
        foreach (var (spoil, mend) in gaps)
        {
            spoil();
            Assert.Equal((true, true), Filmed());
            mend();
            AssertHidden();
        }

        // Second shows the same texture from within the cover. The image below is still hidden,
        // but the film has to be taken again because somebody else shows it.
        var second = cover.AddChild("Second").Add<Image>();
        second.Texture = film.Texture;
        second.Node.Size = new(100);
        // The result of this step is thrown away; only the next one is held to both taking and
        // showing the film.
        Filmed();
        Assert.Equal((true, true), Filmed());

        // In the first step after covering, only the showing must have stopped; the filming is not
        // checked yet. Redraw then gives the next step a picture to make, as Filmed insists on
        // one, and by that step the filming must have ended too.
        void AssertHidden()
        {
            Assert.False(Filmed().Shown);
            page.Canvas!.Redraw();
            Assert.Equal((false, false), Filmed());
        }

        (bool Taken, bool Shown) Filmed()
        {
            // Cleared before the step, so that the answer speaks of this step alone. The texture
            // is read after it, since a film has none before its first picture is made.
            card.Used.Clear();
            Assert.True(world.Scene.Step(card));
            return (card.Used.Contains(("into", film.Texture)), card.Used.Contains(("from", film.Texture)));
        }
    }

    [Fact]
    public void First_pictures_that_take_long_come_one_a_frame_and_show_together()
    {
        var films = AddSlowFilms();
        world.Scene.Graphics = card;
        var load = world.Scene.Load("Page", add: true);
        // Step 1 leaves one texture, step 2 two, and both return false. Step 3 makes the last and
        // returns true, yet the load is not done at that moment.
        foreach (int made in (int[])[1, 2, 3])
        {
            bool shown = world.Scene.Step(card);
            Assert.Equal((made, made == 3, false), (films.Count(film => film.Texture is not null), shown, load.Done));
        }
        // The test leaves open in which of these five steps the load finishes.
        for (int i = 0; i < 5; i++) world.Scene.Step(card);
        Assert.True(load.Done);
    }

    [Fact]
    public void A_window_that_is_uncovered_before_all_first_pictures_are_made_shows_them_all()
    {
        var films = AddSlowFilms();
        Assert.False(world.Scene.Step(card));
        // Only what Draw itself does may count, not the step before it, which ended with films
        // still missing.
        card.Used.Clear();
        world.Scene.Draw(card);
        Assert.All(films, film => Assert.Contains(("from", film.Texture), card.Used));
    }

    [Fact]
    public void While_the_last_picture_holds_only_what_is_seen_stands_still_and_a_minimised_window_holds_nothing()
    {
        AddSlowFilms();
        float faded = 0;
        bool late = false;
        world.Scene.Tweens.Run(page, 1, part => faded = part);
        // The delay ends after two frames, so it falls due in the second step, while the third
        // film is still missing.
        world.Scene.Tweens.Delay(page, 2 * Scene.FrameSeconds, () => late = true);
        Assert.False(world.Scene.Step(card));
        float before = faded;
        Assert.False(world.Scene.Step(card));
        // The second held step left the tween at its value, but the delay ran out: waiting goes on
        // where visible motion rests.
        Assert.Equal((before, true), (faded, late));

        // Without a card no picture can be waited for, so the tween of one second runs on, to at
        // least 0.8 after 60 steps.
        for (int i = 0; i < 60; i++) world.Scene.Step();
        Assert.InRange(faded, 0.8f, 1);
    }

    Image[] AddSlowFilms()
    {
        // Each CreateTarget now sleeps for 10 ms, which is what makes a first picture slow. Call
        // this before the first step, while the films have no textures.
        card.TargetMilliseconds = 10;
        page["Dot"].Active = page["Film"].Active = false;
        Image[] films = [.. Enumerable.Range(0, 3).Select(_ => page.AddChild("Film").Add<Image>())];
        foreach (var film in films)
        {
            film.Node.Size = new(100);
            world.Scene.Root.AddChild("Camera").Add<Camera>().Screen = film;
        }
        return films;
    }

    [Fact]
    public void A_page_in_motion_allocates_nothing()
    {
        // These steps get first-time work out of the way, such as filling Card.Used. As that is a
        // set, noting the same picture again adds nothing to it.
        for (int i = 0; i < 30; i++) world.Scene.Step(card);
        long before = GC.GetAllocatedBytesForCurrentThread();
        int pictures = 0;
        for (int i = 0; i < 100; i++) pictures += world.Scene.Step(card) ? 1 : 0;
        // Both halves matter: zero bytes would prove little if some of the 100 steps had made no
        // picture.
        Assert.Equal((0, 100), (GC.GetAllocatedBytesForCurrentThread() - before, pictures));
    }

    [Fact]
    public void A_graphic_that_fails_leaves_the_others_their_picture()
    {
        page["Film"].AddChild("Broken").Add<Broken>();
        world.Scene.Step(card);
        Assert.NotEmpty(world.Errors);
        // Any draw with a texture will do, as it shows that the exception from Build did not end
        // the whole picture.
        Assert.Contains(card.Used, used => used is ("from", not null));
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 2)]
    public void Only_below_a_sharp_scale_are_shapes_made_for_the_larger_size(bool sharp, float times)
    {
        var probe = page["Film"].AddChild("Probe").Add<UnitProbe>();
        // The probe is a child of Film and so appears at twice its size. Its shape is still made
        // for 1 × Unit, and for 2 × Unit only once Film has a SharpScale.
        page["Film"].Scale = new(2);
        if (sharp) page["Film"].Add<SharpScale>();
        world.Scene.Step(card);
        Assert.Equal(times * page.Canvas!.Unit, probe.Unit);
    }

    sealed class UnitProbe : Graphic
    {
        public float Unit { get; private set; }

        protected override void Build(Shape shape, Vector2 corner, Vector2 size) => Unit = shape.Unit;
    }

    sealed class Broken : Graphic
    {
        protected override void Build(Shape shape, Vector2 corner, Vector2 size) => throw new InvalidOperationException();
    }

    /// <summary>Notes which pictures are drawn into and from.</summary>
    sealed class Card : IGraphics
    {
        /// <summary>
        /// Things are compared by reference, so two pictures of equal size remain two entries. A
        /// null target or texture is noted as well.
        /// </summary>
        public HashSet<(string How, ITexture? Picture)> Used { get; } = [];
        public int TargetMilliseconds { get; set; }

        public void Begin(ITarget? target, Color? clear = null) => Used.Add(("into", target));
        public void Draw(in DrawCall call) => Used.Add(("from", call.Texture));
        public ITexture CreateTexture(int width, int height) => new Thing(width, height);

        public ITarget CreateTarget(int width, int height, int samples = 0, bool flat = false)
        {
            Thread.Sleep(TargetMilliseconds);
            return new Thing(width, height);
        }

        public IGeometry CreateGeometry() => new Thing(0, 0);
        public ILook CreateLook(string shader, params string[] values) => throw new NotSupportedException();
    }

    sealed class Thing(int width, int height) : ITarget, IGeometry
    {
        public int Width => width;
        public int Height => height;
        public void Update(ReadOnlySpan<byte> rgba) { }
        public void Update(int x, int y, int width, int height, ReadOnlySpan<byte> rgba) { }
        public void Update(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> indices) { }
        public void Read(Span<byte> rgba) { }
        public void Dispose() { }
    }
}
