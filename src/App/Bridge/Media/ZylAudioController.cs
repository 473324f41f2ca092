using System.Runtime.InteropServices;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Bridge;

/// <summary>
/// What the robot's microphone hears, while the cockpit shows its view. It arrives in frames on the library's thread
/// and leaves in blocks on the audio thread; a buffer between them evens out the way through the air.
/// </summary>
public sealed partial class ZylAudioController : BridgeComponent<ZylAudioController>, ZylEventHandler
{
    /// <summary>Samples that the robot sends at once: 20 ms.</summary>
    const int FrameLength = 960;

    /// <summary>Playing begins with two frames in the buffer, and pauses now and then while there are fewer.</summary>
    const int mStartBufferSize = 2 * FrameLength, mMinBufferSize = 2 * FrameLength;

    /// <summary>The most frames that wait to be heard. With more the sound would lag behind the picture, so a part is left out.</summary>
    const int mMaxBufferSize = 5 * FrameLength;

    /// <summary>Blocks that are played between two pauses.</summary>
    const int FILL_MAX_FREQ = 3;

    const int mOutBufferSize = 20 * FrameLength;

    readonly Lock @lock = new();
    readonly BasicBuffer<float> outputAudioSamples = new(mOutBufferSize);
    bool mStartPlayAudio;

    /// <summary>The buffer runs low, and so many blocks have been played since the last pause.</summary>
    bool fillCustomDataFlag;
    int playIndex;

    /// <summary>The audio thread has come by: before that, frames would only grow old.</summary>
    volatile bool mStartReceivData;
    volatile bool mFPVStartPlayAudio, mSetingAudioSwitch;

    protected override void OnCreate()
    {
        base.OnCreate();
        Debuger.Log($"Audio output: {Mixer.Rate} Hz, stereo");
        mSetingAudioSwitch = UserSettings.Audio.Value;
        this.Watch(UserSettings.Audio, OnSetting);
        ZylDeviceBridge.Instance.RegisterEventHandler(this, ZylBridgeEventType.AudioDataRecv);
        ZylCommandController.Instance.StartListeningOnKey(ZylKeys.ZylVyrmekSystemConnection, this, OnConnection, fetch: true);
        Application.Current.Part<Sounds>().Mixer.Play(new LiveVoice(Fill));
    }

    protected override void OnDestroy() => ZylDeviceBridge.Instance.UnregisterEventHandler(this);

    public void StartPlayAudio()
    {
        ResetAudioPlay();
        mFPVStartPlayAudio = true;
    }

    public void StopPlayAudio() => mFPVStartPlayAudio = false;

    /// <summary>Forgets what was not heard yet.</summary>
    public void ResetAudioPlay()
    {
        lock (@lock)
        {
            outputAudioSamples.Clear();
            mStartPlayAudio = false;
        }
    }

    void OnSetting(bool on)
    {
        mSetingAudioSwitch = on;
        ResetAudioPlay();
    }

    void OnConnection(ZylResult result)
    {
        if (result is { Succeeded: true, Value.BoolValue: false }) ResetAudioPlay();
    }

    public void OnEventCallback(ZylBridgeEvent e, ReadOnlySpan<byte> data, ulong tag)
    {
        if (!mStartReceivData || !mFPVStartPlayAudio || !mSetingAudioSwitch) return;
        var heard = MemoryMarshal.Cast<byte, float>(data)[1..];   // the first one numbers the frame
        Span<float> frame = stackalloc float[FrameLength];
        frame.Clear();
        heard[..Math.Min(heard.Length, FrameLength)].CopyTo(frame);
        lock (@lock)
        {
            outputAudioSamples.Write(frame);
            mStartPlayAudio |= outputAudioSamples.Available >= mStartBufferSize;
        }
    }

    /// <summary>Writes what comes next, the same into every channel, or leaves the block silent. Runs on the audio thread.</summary>
    void Fill(Span<float> block, int channels)
    {
        mStartReceivData = true;
        var mono = block[..(block.Length / channels)];
        lock (@lock)
        {
            if (!mFPVStartPlayAudio || !mStartPlayAudio || !CanPlay(mono.Length)) return;
            if (outputAudioSamples.Available > mMaxBufferSize) outputAudioSamples.Read(mono);
            outputAudioSamples.Read(mono);
        }
        for (int i = block.Length - 1; i > 0; i--) block[i] = block[i / channels];
    }

    bool CanPlay(int length)
    {
        if (outputAudioSamples.Available > mMinBufferSize)
        {
            fillCustomDataFlag = false;
            return true;
        }
        if (outputAudioSamples.Available < length)
        {
            mStartPlayAudio = false;   // it ran dry, and begins anew
        }
        else if (fillCustomDataFlag)
        {
            fillCustomDataFlag = ++playIndex < FILL_MAX_FREQ;
            return true;
        }
        fillCustomDataFlag = true;
        playIndex = 0;
        return false;
    }
}
