using System.Buffers.Binary;
using Engine;
using Wheelhouse.Bridge;

namespace Wheelhouse.Virtual;

/// <summary>The live picture of the robot's camera, with its sound. Both come only while someone watches.</summary>
sealed class Video(Scene application, Delivery delivery, Link link, World world)
{
    const int Width = 1280, Height = 720;

    /// <summary>A second of such video, in bytes.</summary>
    const long Rate = 500_000;

    readonly Microphone microphone = new(delivery);
    bool watched;
    int frames;
    ITarget? picture;
    long number;

    bool Runs => watched && link.IsUp;

    public void Take(ZylBridgeEventType word)
    {
        if (word == ZylBridgeEventType.GetNativeTexture) TellTexture();
        else watched = word == ZylBridgeEventType.StartVideo;
    }

    /// <summary>Draws what the camera sees now.</summary>
    public void Draw()
    {
        if (!Runs || application.Graphics is not { } graphics) return;
        if (picture is null) TellTexture();
        world.Draw(graphics, picture!);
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

    /// <summary>Without a window there is none; its number is told once one has shown itself.</summary>
    void TellTexture()
    {
        if (picture is null && application.Graphics is { } graphics)
        {
            picture = graphics.CreateTarget(Width, Height);
            number = ZylTextures.Add(picture);
        }
        delivery.Tell(new(ZylBridgeEventType.GetNativeTexture),
            $$"""{"Texture":{{number}},"FrameWidth":{{Width}},"FrameHeight":{{Height}}}""");
    }
}
