using System.Runtime.InteropServices;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Bridge;

/// <summary>
/// What the robot's microphone hears, while the cockpit shows its view. It arrives in frames on the library's thread
/// and leaves in blocks on the audio thread; a buffer between them evens out the way through the air.
/// </summary>
public sealed class ZylAudioController : BridgeComponent<ZylAudioController>, ZylEventHandler
{
    /// <summary>Samples that the robot sends at once: 20 ms.</summary>
    const int FrameLength = 960;

    /// <summary>Playing begins with two frames in the buffer, and pauses now and then while there are fewer.</summary>
    const int Enough = 2 * FrameLength;

    /// <summary>With more than five frames the sound lags behind the picture, and a part is left out.</summary>
    const int TooMuch = 5 * FrameLength;

    /// <summary>Blocks that are played between two pauses.</summary>
    const int BlocksBetween = 3;

    readonly Lock gate = new();
    readonly BasicBuffer<float> samples = new(20 * FrameLength);
    bool started;
    int left;
    volatile bool wanted, switchedOn;

    protected override void OnCreate()
    {
        base.OnCreate();
        var setting = SettingManager.GetSettingData("Display", "Audio")!;
        switchedOn = setting.GetValue<bool>();
        setting.StartListener(OnSetting);
        ZylDeviceBridge.Instance.RegisterEventHandler(this, ZylBridgeEventType.AudioDataRecv);
        ZylCommandController.Instance.StartListeningOnKey(ZylKeys.ZylVyrmekSystemConnection, this, OnConnection, fetch: true);
        Application.Current.Part<Sounds>().Mixer.Play(new LiveVoice(Fill));
    }

    public void StartPlayAudio()
    {
        ResetAudioPlay();
        wanted = true;
    }

    public void StopPlayAudio() => wanted = false;

    /// <summary>Forgets what was not heard yet.</summary>
    public void ResetAudioPlay()
    {
        lock (gate)
        {
            samples.Clear();
            started = false;
        }
    }

    void OnSetting(object? value)
    {
        switchedOn = (bool)value!;
        ResetAudioPlay();
    }

    void OnConnection(ZylResult result)
    {
        if (result is { Succeeded: true, Value.BoolValue: false }) ResetAudioPlay();
    }

    public void OnEventCallback(ZylBridgeEvent e, ReadOnlySpan<byte> data, ulong tag)
    {
        if (!wanted || !switchedOn) return;
        var heard = MemoryMarshal.Cast<byte, float>(data)[1..];   // the first one numbers the frame
        Span<float> frame = stackalloc float[FrameLength];
        frame.Clear();
        heard[..Math.Min(heard.Length, FrameLength)].CopyTo(frame);
        lock (gate)
        {
            samples.Write(frame);
            started |= samples.Available >= Enough;
        }
    }

    /// <summary>Writes what comes next, the same into every channel, or leaves the block silent. Runs on the audio thread.</summary>
    void Fill(Span<float> block, int channels)
    {
        var mono = block[..(block.Length / channels)];
        lock (gate)
        {
            if (!wanted || !started || !CanPlay(mono.Length)) return;
            if (samples.Available > TooMuch) samples.Read(mono);
            samples.Read(mono);
        }
        for (int i = block.Length - 1; i > 0; i--) block[i] = block[i / channels];
    }

    bool CanPlay(int length)
    {
        if (samples.Available > Enough)
        {
            left = 0;
            return true;
        }
        if (samples.Available < length) started = false;   // it ran dry, and begins anew
        else if (left-- > 0) return true;
        left = BlocksBetween;
        return false;
    }
}
