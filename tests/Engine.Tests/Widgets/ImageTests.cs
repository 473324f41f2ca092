/*
 * Loads pictures by name from a temporary folder, with one good file, one damaged and one absent,
 * and checks which bitmap an Image ends up with. A second test needs no files and checks the
 * corners of a sliced frame directly.
 */
using System.Numerics;

namespace Engine.Tests.Widgets;

public sealed class ImageTests : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory();
    readonly World world = new("""<Template name="Photo"><Image source="wide.png" w="300" h="100" /></Template>""");

    /// <summary>
    /// The folder is made known before a test opens the template, whose source lies in it.
    /// </summary>
    public ImageTests()
    {
        File.WriteAllBytes(Path.Combine(folder.FullName, "wide.png"), new Bitmap(4, 2, new byte[4 * 2 * 4]).ToPng());
        File.WriteAllText(Path.Combine(folder.FullName, "damaged.png"), "no picture");
        world.Scene.Templates.LoadFolder(folder.FullName);
    }

    public void Dispose() => folder.Delete(recursive: true);

    [Theory]
    [InlineData("missing.png")]
    [InlineData("damaged.png")]
    public void A_picture_comes_from_its_file_and_one_that_cannot_be_read_is_reported_once(string bad)
    {
        var image = world.Open("Photo").Get<Image>()!;
        // The bad name comes twice, with a good one between: each time the bitmap must be null
        // rather than the previous picture, yet just one error is reported.
        foreach (var (source, width) in ((string, int?)[])[("wide.png", 4), (bad, null), ("wide.png", 4), (bad, null)])
        {
            image.Source = source;
            world.Headless.Run(2);
            Assert.Equal(width, image.Bitmap?.Width);
        }
        Assert.Contains(bad, Assert.Single(world.Errors).Message);
    }

    [Fact]
    public void The_corners_of_a_sliced_picture_keep_their_size()
    {
        var shape = new Shape();
        shape.Frame(default, new(300, 100), border: 10, pixels: new(40, 20), Color.White);
        // A grid of four by four corners. A border of 10 in a picture of 40 by 20 pixels lies at
        // 10 / 40 = 0.25 across and 10 / 20 = 0.5 down, while on screen it stays 10 units.
        var corners = shape.Vertices.ToArray().Select(vertex => (vertex.Position, vertex.Place)).ToHashSet();
        Assert.Equal(16, corners.Count);
        Assert.Contains((new Vector3(10, 0, 0), new Vector2(0.25f, 1)), corners);
        Assert.Contains((new Vector3(290, 90, 0), new Vector2(0.75f, 0.5f)), corners);
    }
}
