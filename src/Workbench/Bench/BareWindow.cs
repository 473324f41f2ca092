using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;

namespace Wheelhouse.Workbench;

/// <summary>
/// A window with nothing of ours in it, as the baseline for this machine: cleared, or showing one moving picture.
/// </summary>
sealed class BareWindow : Game
{
    readonly FrameMeter meter;
    readonly byte[]? pixels;
    SpriteBatch? batch;
    Texture2D? picture;

    public BareWindow(FrameMeter meter, bool withPicture)
    {
        this.meter = meter;
        _ = new GraphicsDeviceManager(this)
        {
            GraphicsProfile = GraphicsProfile.HiDef,
            PreferredBackBufferWidth = 1280,
            PreferredBackBufferHeight = 720,
            SynchronizeWithVerticalRetrace = false,
        };
        IsFixedTimeStep = false;
        if (withPicture) pixels = new byte[1280 * 720 * 4];
    }

    /// <summary>The argument that makes a process show one picture, say so in a line, and end.</summary>
    public const string ChildCommand = "first-picture";

    public static bool ShowOnce()
    {
        using var window = new BareWindow(new(), withPicture: false);
        window.RunOneFrame();
        Console.WriteLine("shown");
        return true;
    }

    protected override void Draw(GameTime time)
    {
        if (!meter.Next()) Exit();
        GraphicsDevice.Clear(Color.Black);
        if (pixels is null) return;
        batch ??= new(GraphicsDevice);
        picture ??= new(GraphicsDevice, 1280, 720);
        pixels.AsSpan().Fill((byte)meter.Frames);
        picture.SetData(pixels);
        batch.Begin();
        batch.Draw(picture, Vector2.Zero, Color.White);
        batch.End();
    }
}
