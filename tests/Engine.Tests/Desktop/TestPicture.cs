/*
 * Draws one fixed picture through IGraphics and lists in Marks the colours it must show, so that a
 * caller can compare a window or a target with them. Draw first fills the small target space with
 * bodies that have depth, then draws flat shapes into the given target, with space as the texture
 * of one of them. Marks count y from the top, but Draw counts it from the bottom: y = 20 in a mark
 * is 460 in Draw. Whoever moves or recolours a shape must change its mark too.
 */
using System.Numerics;

namespace Engine.Tests.Desktop;

/// <summary>A picture in which every way of drawing leaves its mark at a known place.</summary>
sealed class TestPicture(IGraphics graphics) : IDisposable
{
    public const int Width = 640, Height = 480;

    static readonly Color ground = new(60, 60, 60), red = new(255, 0, 0), green = new(0, 255, 0), blue = new(0, 0, 255);

    /// <summary>What must be seen at places counted from the upper left corner.</summary>
    public static readonly (string What, int X, int Y, Color Color)[] Marks =
    [
        ("a shape in the upper left", 20, 20, red),
        ("nothing in the lower left", 20, 460, ground),
        ("a shape inside its clip", 630, 470, green),
        ("a shape outside its clip", 590, 470, ground),
        ("a shape that lets half through", 120, 20, new(158, 30, 30)),
        ("a texture's upper left", 210, 10, blue),
        ("a texture's lower right, changed later", 290, 90, Color.White),
        ("a texture as it is, whatever colour its corners have", 510, 10, blue),
        ("a look of its own", 320, 20, new(0, 51, 102)),
        ("a shape drawn again after another changed", 420, 20, green),
        ("a body's front", 110, 110, red),
        ("a body's back, which is not seen", 190, 110, ground),
        ("a body behind another", 110, 190, red),
        ("light before a body", 140, 150, new(255, 102, 0)),
        ("a body half in the fog", 190, 190, new(128, 128, 255)),
    ];

    /// <summary>
    /// The corners in triangles are replaced before each draw that uses them, while kept is filled
    /// once per picture and drawn after triangles has changed.
    /// </summary>
    readonly IGeometry triangles = graphics.CreateGeometry(), kept = graphics.CreateGeometry();
    readonly ITexture texture = graphics.CreateTexture(2, 2);
    readonly ITarget space = graphics.CreateTarget(100, 100, samples: 4);
    /// <summary>
    /// The shader passes strength on as green and blue: 0.2 and 0.4 give 51 and 102, the colour in
    /// Marks.
    /// </summary>
    readonly ILook look = graphics.CreateLook("gl_FragColor = vec4(0.0, strength.xy, 1.0);", "strength");

    public void Draw(ITarget? target)
    {
        // Places in space run from -1 to 1 here; the eye looks along z.
        graphics.Begin(space, ground);
        var body = new DrawCall(triangles, 0, 6) { Surface = Surface.Solid };
        Draw(body, new(-1, -1), new(0, 1), red, 0.5f);
        Draw(body, new(1, 0), new(0, 1), green, 0.5f); // from right to left: turned away
        // Drawn after the red body but deeper, 0.7 against 0.5, so red must stay in front where
        // they overlap.
        Draw(body, new(-1, -1), new(-0.5f, 0), blue, 0.7f);
        // Glow adds its light to what is there: 0.4 of green is 102, which turns red into (255,
        // 102, 0).
        Draw(body with { Surface = Surface.Glow }, new(-0.4f, -0.2f), new(0, 0.2f), Color.Light(new(0, 0.4f, 0)), 0.4f);
        // The fog runs from 0 to 1, so at depth 0.5 white is mixed half with blue: (128, 128,
        // 255).
        Draw(body with { Fog = new(blue, 0, 1) }, new(0, -1), new(1, 0), Color.White, 0.5f);

        graphics.Begin(target, ground);
        var flat = new DrawCall(triangles, 0, 6) { Projection = Matrix4x4.CreateOrthographicOffCenter(0, Width, 0, Height, -1, 1) };
        // Filled before the next draw replaces the corners in triangles, so a mix-up of the two
        // geometries would show at its mark.
        Fill(kept, new(400, 400), new(500, 480), green.Premultiplied, 0);
        Draw(flat, new(0, 400), new(100, 480), red);
        graphics.Draw(flat with { Geometry = kept });
        // The shape fills the whole picture, and only the clip from x = 600 and up to y = 50 holds
        // it back. The clip also reaches beyond the edges.
        Draw(flat with { Clip = new(600, -50, 100, 100) }, default, new(Width, Height), green);
        // Alpha 128 is about half: 255 × 0.5 + 60 × 0.5 gives about 158 for red and 30 for the
        // others.
        Draw(flat, new(100, 400), new(200, 480), red with { A = 128 });
        Draw(flat with { Texture = space }, new(100, 280), new(200, 380), Color.White);

        texture.Update([.. Pixel(blue), .. Pixel(green), .. Pixel(green), .. Pixel(red)]);
        // Replaces only the last of the four pixels, the lower right one, which was red.
        texture.Update(1, 1, 1, 1, Pixel(Color.White));
        Draw(flat with { Texture = texture }, new(200, 380), new(300, 480), Color.White);
        Draw(flat with { Texture = texture, Surface = Surface.Cover }, new(500, 380), new(600, 480), red);
        look.Set("strength", new(0.2f, 0.4f, 0, 0));
        Draw(flat with { Look = look }, new(300, 400), new(400, 480), Color.White);
    }

    public void Dispose()
    {
        foreach (IDisposable part in (IDisposable[])[triangles, kept, texture, space, look]) part.Dispose();
    }

    void Draw(in DrawCall call, Vector2 low, Vector2 high, Color color, float depth = 0) =>
        Draw(call, low, high, color.Premultiplied, depth);

    /// <summary>
    /// The geometry is refilled for each draw, so the marks of earlier shapes also prove that a
    /// draw keeps the corners it was given.
    /// </summary>
    void Draw(in DrawCall call, Vector2 low, Vector2 high, uint color, float depth)
    {
        Fill(triangles, low, high, color, depth);
        graphics.Draw(call);
    }

    /// <summary>
    /// The corners go clockwise from the lower left, with the texture's top at high.Y. If low.X is
    /// greater than high.X, the order turns round and a solid body shows its back.
    /// </summary>
    static void Fill(IGeometry triangles, Vector2 low, Vector2 high, uint color, float depth) => triangles.Update(
        [
            new(new(low, depth), color, new(0, 1)),
            new(new(low.X, high.Y, depth), color, new(0, 0)),
            new(new(high, depth), color, new(1, 0)),
            new(new(high.X, low.Y, depth), color, new(1, 1)),
        ],
        [0, 1, 2, 0, 2, 3]);

    static byte[] Pixel(Color color) => [color.R, color.G, color.B, color.A];
}
