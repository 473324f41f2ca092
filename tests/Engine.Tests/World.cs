namespace Engine.Tests;

/// <summary>A scene for a test: failures in it fail the test.</summary>
public sealed class World
{
    public World(string pieces = "")
    {
        var templates = new Templates(typeof(World).Assembly);
        if (pieces.Length > 0) templates.Load($"<Templates>{pieces}</Templates>", "Pieces.xml");
        Scene = new(new() { Fonts = new EvenFonts(), Templates = templates, Report = Errors.Add });
        Headless = new(Scene);
        Scene.Root.AddChild("Screen").Add<Canvas>();
        Headless.Run();
    }

    public Scene Scene { get; }
    public Headless Headless { get; }
    public List<Exception> Errors { get; } = [];
    public Node Screen => Scene.Root["Screen"];

    /// <summary>Opens a template on the canvas and runs one frame.</summary>
    public Node Open(string template)
    {
        var node = Scene.Open(template, Screen);
        Headless.Run();
        Assert.Empty(Errors);
        return node;
    }
}
