/*
 * Loads small templates and themes from strings or a temporary folder and checks the nodes that
 * come out, or the faults that are reported. Themed is the usual way in: it loads a theme, then
 * the given pieces under the name Pieces.xml, with which the expected messages start. Page is the
 * component in the View template, tied to it by node paths for its fields and by method names for
 * click and changed.
 */
using System.Reflection;
using System.Reflection.Emit;

namespace Engine.Tests.Widgets;

/// <summary>What templates can say, and how they say that something is wrong.</summary>
public class TemplateTests
{
    public sealed class Page : Component
    {
        /// <summary>
        /// Filled from the node at this path when the template is opened; null! only quiets the
        /// compiler.
        /// </summary>
        [At("Title")] public readonly Text Title = null!;
        [At("Camera")] public readonly Node Camera = null!;
        public List<object> Log = [];

        /// <summary>
        /// Called by name from the template: click hands over the 1 in its brackets, changed the
        /// slider's new value. Log holds objects, so a test also sees that they arrive as int and
        /// float.
        /// </summary>
        void SetCameraType(int type) => Log.Add(type);
        void SetVolume(float volume) => Log.Add(volume);
        void Leave() => Log.Add("leave");
    }

    const string Pieces = """
        <Template name="Row">
          <Button w="400" h="80">
            <When state="disabled" Face.color="grey" Title.color="#FF0000" />
            <Image name="Face" color="accent" />
            <Text name="Title" style="title" text="Row" />
          </Button>
        </Template>
        <Template name="View">
          <Page>
            <Text name="Title" text="@menu_quit" />
            <Use template="Row" name="Camera" x="0" y="0" Title.text="Camera" click="SetCameraType(1)" />
            <Use template="Row" name="Leave" x="0" y="100" h="90" click="Leave" />
            <Slider name="Volume" x="0" y="200" w="400" h="50" changed="SetVolume"><Image /></Slider>
          </Page>
        </Template>
        """;

    static World Themed(string pieces = Pieces)
    {
        var world = new World();
        world.Scene.Templates.Load("""
            <Theme>
              <Color name="accent" value="#19C8B9" />
              <Color name="grey" value="#808080" />
              <Style name="title" fontSize="44" color="accent 50%" />
            </Theme>
            """, "Theme.xml");
        world.Scene.Templates.Load($"<Templates>\n{pieces}</Templates>", "Pieces.xml");
        return world;
    }

    [Fact]
    public void A_view_of_used_templates_is_bound_to_its_class_and_so_are_its_copies()
    {
        var world = Themed();
        world.Scene.SetLanguage("de", key => key == "menu_quit" ? "Beenden" : "?");
        var page = world.Open("View").Get<Page>()!;
        Assert.Equal(("Beenden", 44f), (page.Title.Value, page.Node.Get<Text>("Leave/Title").FontSize));
        // The width comes from Row, while the Use overrides the height and the title's text.
        Assert.Equal((400f, 90f, "Camera"),
            (page.Node["Leave"].Width, page.Node["Leave"].Height, page.Node.Get<Text>("Camera/Title").Value));
        Assert.Equal(new Color(0x19, 0xC8, 0xB9, 0x80), page.Node.Get<Text>("Camera/Title").Color);

        var copy = page.Camera.Clone();
        copy.Name = "Copy";
        copy.Place(800, 0, 400, 80);
        world.Headless.Run();
        // Camera and its copy each log a 1, so the copy's click reaches the same page. It was
        // moved to 800 so that the two don't cover each other.
        foreach (string path in (string[])["View/Camera", "View/Copy", "View/Leave"]) world.Headless.Click(path);
        page.Node.Get<Slider>("Volume").Value = 0.5f;
        Assert.Equal([1, 1, "leave", 0.5f], page.Log);
        world.Scene.SetLanguage("en", key => "Quit");
        Assert.Equal("Quit", page.Title.Value);
        // A text set by hand lets go of its key, so the next change of language leaves it alone.
        page.Title.Value = "Ann";
        world.Scene.SetLanguage("de", key => "Beenden");
        Assert.Equal("Ann", page.Title.Value);
    }

    [Fact]
    public void States_hold_while_they_last_and_copies_start_from_the_usual_look()
    {
        var world = Themed();
        var row = world.Open("Row");
        var face = row.Get<Image>("Face");
        var usual = face.Color;
        row.Get<Button>()!.Interactable = false;
        Assert.Equal(new Color(128, 128, 128), face.Color);
        // Cloned while Face is grey. The copy must still know the accent as its usual colour, or
        // enabling it would leave it grey.
        var copy = row.Clone();
        copy.Get<Button>()!.Interactable = true;
        Assert.Equal(usual, copy.Get<Image>("Face").Color);
        row.Get<Button>()!.Interactable = true;
        Assert.Equal(usual, face.Color);
    }

    [Theory]
    [InlineData("")]
    [InlineData("x='100' y='50'")]
    [InlineData("w='800' anchor='wide'")]
    [InlineData("x='100' y='50' w='800' h='600'")]
    public void Children_that_a_Use_adds_lie_where_the_template_s_own_would(string root)
    {
        // Both children get the same attributes, one inside Sheet and one through the Use, so a
        // difference in position can only come from how the root's own place and size are applied
        // to them.
        const string place = "x='500' y='400' w='200' h='100' anchor='right middle'";
        var page = Themed($"""
            <Template name="Sheet"><Node {root}><Node name="Own" {place} /></Node></Template>
            <Template name="Host"><Node><Use template="Sheet"><Node name="Added" {place} /></Use></Node></Template>
            """).Open("Host");
        Assert.Equal(page["Sheet/Own"].WorldPosition, page["Sheet/Added"].WorldPosition);
    }

    [Theory]
    [InlineData("<Imag />", "there is no component \"Imag\"")]
    [InlineData("<Image colr=\"accent\" />", "Image has nothing called \"colr\"")]
    [InlineData("<Image color=\"acent\" />", "\"acent\" is no value for color")]
    [InlineData("<Image x=\"1O\" />", "1O")]
    [InlineData("<Image anchor=\"upper\" />", "\"upper\" is no edge")]
    [InlineData("<Text style=\"titel\" />", "there is no style \"titel\"")]
    [InlineData("<Use template=\"Rwo\" />", "there is no template \"Rwo\"")]
    [InlineData("<Use template=\"Row\" Titel.text=\"x\" />", "there is no node \"Titel\" below")]
    [InlineData("<Use template=\"Wrong\" />", "uses itself")]
    [InlineData("<Image shadow=\"4 8\" />", "too few parts")]
    [InlineData("<When state=\"on\" seconds=\"soon\" />", "\"soon\" is no number")]
    public void A_mistake_is_reported_with_file_and_line(string element, string message)
    {
        var world = Themed($"""{Pieces}<Template name="Wrong"><Node>{"\n\n"}{element}</Node></Template>""");
        // Loading raises nothing; the mistake comes out when Wrong is opened.
        var error = Assert.Throws<TemplateException>(() => world.Scene.Open("Wrong", world.Screen));
        int line = Pieces.Count(c => c == '\n') + 4;
        Assert.StartsWith($"Pieces.xml:{line}: ", error.Message);
        Assert.Contains(message, error.Message);
    }

    /// <summary>
    /// A template gets its name from an attribute or, when it is the root of a file, from the file
    /// name: Row.xml defines Row, and A/Page.xml and B/Page.xml both define Page. The message must
    /// start with the second file and name the first.
    /// </summary>
    [Theory]
    [InlineData("APieces.xml", "<Templates><Template name='Row'><Node /></Template></Templates>", "BPieces.xml", null)]
    [InlineData("APieces.xml", "<Templates><Template name='Row'><Node /></Template></Templates>", "Row.xml", "<Node />")]
    [InlineData("A/Page.xml", "<Node />", "B/Page.xml", null)]
    [InlineData("APieces.xml", "<Theme><Color name='ink' value='#000000' /></Theme>", "Theme.xml", null)]
    [InlineData("APieces.xml", "<Theme><Style name='title' /></Theme>", "Theme.xml", null)]
    public void A_name_defined_twice_is_reported_with_both_files(string first, string xml, string second, string? otherXml)
    {
        var folder = Directory.CreateTempSubdirectory();
        Files.Replace(Path.Combine(folder.FullName, first), xml);
        Files.Replace(Path.Combine(folder.FullName, second), otherXml ?? xml);
        // Record keeps the exception, so the folder is deleted before anything is asserted.
        var error = Record.Exception(() => new Templates().LoadFolder(folder.FullName));
        folder.Delete(recursive: true);
        Assert.Matches($"^{second}.* is already defined in {first}", Assert.IsType<TemplateException>(error).Message.Replace('\\', '/'));
    }

    [Fact]
    public void So_are_two_component_classes_of_one_name()
    {
        var assembly = AssemblyBuilder.DefineDynamicAssembly(new("Other"), AssemblyBuilderAccess.Run);
        // Only the short name has to match: Other.Text collides with Engine.Text although the
        // namespaces differ.
        assembly.DefineDynamicModule("Other").DefineType("Other.Text", TypeAttributes.Public, typeof(Component)).CreateType();
        Assert.Matches("^Other.Text: .*Engine.Text", Assert.Throws<TemplateException>(() => new Templates(assembly)).Message);
    }

    [Fact]
    public void Mistakes_in_states_and_clips_are_found_before_their_time_comes()
    {
        var world = Themed("""
            <Template name="Late">
              <Image><When state="lost" colr="grey" /><Clip name="End" seconds="1" color="grey > acent" /></Image>
            </Template>
            """);
        Assert.Collection(PageCheck.Parts(world.Open("Late")),
            fault => Assert.Matches("^Pieces.xml:3: .*colr", fault), fault => Assert.Matches("^Pieces.xml:3: .*acent", fault));
    }

    [Fact]
    public void A_clip_plays_to_its_end_and_says_so()
    {
        var world = Themed("""
            <Template name="Box">
              <Node>
                <Image name="Face" w="100" h="100" />
                <Clip name="Start" seconds="0.5" ease="Linear" Face.pos="0 0 > 100 0">
                  <Part after="0.25" Face.color="#000000 > #FFFFFF" />
                </Clip>
              </Node>
            </Template>
            """);
        var box = world.Open("Box");
        string? ended = null;
        box.Get<Animator>()!.Ended += name => ended = name;
        box.Get<Animator>()!.Play("Start");
        // Half way, the position is at 50, but the Part only starts now, so Face is still black.
        // It has the remaining 0.25 seconds to reach white. The middle is rounded, the end has to
        // be exact.
        world.Headless.Seconds(0.25f);
        Assert.Equal((50f, Color.Black, null), (MathF.Round(box["Face"].Pos.X), box.Get<Image>("Face").Color, ended));
        world.Headless.Seconds(0.25f);
        Assert.Equal((100f, Color.White, "Start"), (box["Face"].Pos.X, box.Get<Image>("Face").Color, ended));
    }
}
