using System.Runtime.InteropServices;
using Wheelhouse.Bridge;

namespace Wheelhouse.Virtual;

/// <summary>What the robot's microphone hears: the gimbal, humming softly while it holds its place.</summary>
sealed class Microphone(EventQueue events)
{
    const int Rate = 48_000;

    /// <summary>Samples that are sent at once: 20 ms.</summary>
    const int FrameLength = 960;

    /// <summary>A number, then the samples. Whole waves fit into it, so the next frame goes on where this one ends.</summary>
    readonly float[] frame = [0, .. Enumerable.Range(0, FrameLength).Select(i => Hum((float)i / FrameLength))];
    int due;

    /// <summary>Lets a frame of the scene pass, which is a little shorter than one of these.</summary>
    public void Step()
    {
        due += Rate / 60;
        if (due < FrameLength) return;
        due -= FrameLength;
        frame[0]++;
        events.Send(new(ZylBridgeEventType.AudioDataRecv), MemoryMarshal.AsBytes<float>(frame));
    }

    /// <summary>Three and nine waves in a frame: 150 Hz and 450 Hz.</summary>
    static float Hum(float part) => 0.02f * MathF.Sin(3 * MathF.Tau * part) + 0.005f * MathF.Sin(9 * MathF.Tau * part);
}
