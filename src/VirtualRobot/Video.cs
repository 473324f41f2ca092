using System.Buffers.Binary;
using Engine;
using Wheelhouse.Bridge;

namespace Wheelhouse.Virtual;

/// <summary>The live picture of the robot's camera, with its sound. Both come only while someone watches.</summary>
sealed class Video(Delivery delivery, Link link, World world)
{
    const int Width = 1280, Height = 720;

    /// <summary>A second of such video, in bytes.</summary>
    const long Rate = 500_000;

    readonly Microphone microphone = new(delivery);
    bool watched;
    int frames;
    long texture;

    bool Runs => watched && link.IsUp;

    public void Take(ZylBridgeEventType word)
    {
        if (word == ZylBridgeEventType.GetNativeTexture) TellTexture();
        else watched = word == ZylBridgeEventType.StartVideo;
    }

    /// <summary>Draws what the camera sees now.</summary>
    public void Draw(IGraphics graphics)
    {
        if (!Runs) return;
        var picture = world.Draw(graphics, Width, Height);
        if (texture != 0) return;
        texture = ZylTextures.Add(picture);
        TellTexture();
    }

    /// <summary>Lets a frame's time pass.</summary>
    public void Step()
    {
        if (!Runs) return;
        microphone.Step();
        if (++frames % 60 != 0) return;
        Span<byte> speed = stackalloc byte[sizeof(long)];
        BinaryPrimitives.WriteInt64LittleEndian(speed, Rate);
        delivery.Tell(new(ZylBridgeEventType.VideoTransferSpeed), speed);
    }

    void TellTexture() => delivery.Tell(new(ZylBridgeEventType.GetNativeTexture),
        $$"""{"Texture":{{texture}},"FrameWidth":{{Width}},"FrameHeight":{{Height}}}""");
}
