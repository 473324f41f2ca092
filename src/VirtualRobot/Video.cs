using System.Buffers.Binary;
using Engine;
using Wheelhouse.Bridge;

namespace Wheelhouse.Virtual;

/// <summary>The live picture of the robot's camera, with its sound. Both come only while someone watches.</summary>
sealed class Video(Scene application, Delivery delivery, Link link, World world)
{
    /// <summary>The size of its photos and films.</summary>
    public const int Width = 1280, Height = 720;

    /// <summary>The live picture has the first of these heights that is sharp in the window.</summary>
    static readonly int[] heights = [Height, 900, 1080, 1440];

    /// <summary>A second of such video, in bytes.</summary>
    const long Rate = 500_000;

    readonly Microphone microphone = new(delivery);

    /// <summary>By height. All are kept: the application shows the last one until it has heard of the next.</summary>
    readonly Dictionary<int, (ITarget Target, long Number)> pictures = [];

    bool watched, asked;
    int frames;
    (ITarget? Target, long Number) live;

    bool Runs => watched && link.IsUp;

    int LiveHeight
    {
        get
        {
            float needed = Math.Max(application.Screen.Y, application.Screen.X * Height / Width);
            foreach (int height in heights)
                if (height >= needed) return height;
            return heights[^1];
        }
    }

    public void Take(ZylBridgeEventType word)
    {
        if (word == ZylBridgeEventType.GetNativeTexture) asked = true;
        else watched = word == ZylBridgeEventType.StartVideo;
    }

    /// <summary>Draws what the camera sees now.</summary>
    public void Draw()
    {
        if (!Runs || application.Graphics is not { } graphics) return;
        if (live.Target?.Height != LiveHeight) TellTexture();
        world.Draw(graphics, live.Target!);
    }

    /// <summary>The newest picture in the size of a film; null while nobody watches, and without a window.</summary>
    public ITarget? Film()
    {
        if (!Runs || live.Target is null) return null;
        if (live.Target.Height == Height) return live.Target;
        var graphics = application.Graphics!;
        var picture = Picture(graphics, Height).Target;
        world.Draw(graphics, picture);
        graphics.Begin(null);
        return picture;
    }

    /// <summary>Draws it once more for a photo, with smoother edges; null while there is no picture.</summary>
    public Bitmap? Shoot()
    {
        if (!Runs || live.Target is null || application.Graphics is not { } graphics) return null;
        using var photo = graphics.CreateTarget(Width, Height, samples: 4);
        world.Draw(graphics, photo);
        graphics.Begin(null);
        return Bitmap.Of(photo);
    }

    /// <summary>Lets a frame's time pass.</summary>
    public void Step()
    {
        // Only here is it sure to be the thread that may make textures
        if (asked) TellTexture();
        asked = false;
        if (!Runs) return;
        microphone.Step();
        if (++frames % 60 != 0) return;
        Span<byte> speed = stackalloc byte[sizeof(long)];
        BinaryPrimitives.WriteInt64LittleEndian(speed, Rate);
        delivery.Tell(new(ZylBridgeEventType.VideoTransferSpeed), speed);
    }

    /// <summary>Without a window there is none; its number is told once one has shown itself.</summary>
    void TellTexture()
    {
        if (application.Graphics is { } graphics) live = Picture(graphics, LiveHeight);
        var (width, height) = (live.Target?.Width ?? Width, live.Target?.Height ?? Height);
        delivery.Tell(new(ZylBridgeEventType.GetNativeTexture),
            $$"""{"Texture":{{live.Number}},"FrameWidth":{{width}},"FrameHeight":{{height}}}""");
    }

    (ITarget Target, long Number) Picture(IGraphics graphics, int height)
    {
        if (pictures.TryGetValue(height, out var known)) return known;
        var target = graphics.CreateTarget(height * Width / Height, height);
        return pictures[height] = (target, ZylTextures.Add(target));
    }
}
