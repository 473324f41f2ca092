using System.Runtime.InteropServices;
using Wheelhouse;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;

namespace App.Tests.Bridge;

public sealed class AudioControllerTests : BridgeTest
{
    const int Frame = 960;
    readonly ZylAudioController audio;
    int sent;

    public AudioControllerTests()
    {
        Root.Add<ZylDeviceBridge>();
        Root.Add<ZylCommandController>();
        audio = Root.Add<ZylAudioController>();
        Play();   // nothing is taken before the audio thread has come by
    }

    /// <summary>Sends samples that count up from 1.</summary>
    void Send(int frames, int length = Frame)
    {
        for (; frames > 0; frames--)
        {
            float[] data = [0, .. Enumerable.Range(0, length).Select(_ => (float)++sent)];
            Library.Tell(new(ZylBridgeEventType.AudioDataRecv), MemoryMarshal.AsBytes(data.AsSpan()).ToArray());
        }
        Library.Settle();
    }

    /// <summary>The first and the last sample of the next block; 0 and 0 for silence.</summary>
    static (float, float) Play(int length = 480)
    {
        float[] block = new float[length * 2];
        Application.Current.Part<Sounds>().Mixer.Fill(block);
        Assert.Equal((block[0], block[^1]), (block[1], block[^2]));   // left and right
        return (MathF.Round(block[0]), MathF.Round(block[^1]));
    }

    [Fact]
    public void Playing_begins_with_two_frames_and_follows_what_arrives()
    {
        Send(3);
        audio.StartPlayAudio();
        Assert.Equal((0, 0), Play());
        sent = 0;
        Send(1);
        Assert.Equal((0, 0), Play());
        Send(2);
        Assert.Equal((1, 480), Play());
        Assert.Equal((481, 960), Play());

        // Fewer than two frames are left: a pause, three blocks, a pause.
        Assert.Equal((0, 0), Play());
        Assert.Equal([(961, 1440), (1441, 1920), (1921, 2400)], new[] { Play(), Play(), Play() });
        Assert.Equal((0, 0), Play());

        // What is left is less than a block: nothing old is heard in its place, and it begins anew.
        Assert.Equal((2401, 2880), Play());
        Assert.Equal((0, 0), Play());
        Send(1);
        Assert.Equal((0, 0), Play());
        Send(2);
        Assert.Equal((2881, 3360), Play());
    }

    [Fact]
    public void What_lags_behind_is_left_out()
    {
        audio.StartPlayAudio();
        Send(6);
        Assert.Equal((481, 960), Play());
        Assert.Equal((961, 1440), Play());
    }

    [Fact]
    public void It_ends_with_the_cockpit_the_setting_and_the_link()
    {
        void Begin()
        {
            audio.StartPlayAudio();
            Send(4);
            Assert.NotEqual((0, 0), Play());
        }

        Begin();
        audio.StopPlayAudio();
        Assert.Equal((0, 0), Play());
        Begin();
        UserSettings.Audio.Value = false;
        Send(4);
        Assert.Equal((0, 0), Play());
        UserSettings.Audio.Value = true;
        Begin();
        Library.Tell(new(ZylBridgeEventType.StartListening), ResultTests.Reply(0x05000001, """{"value":false}"""));
        Arrive();
        Assert.Equal((0, 0), Play());
    }

    [Fact]
    public void A_minute_is_heard_almost_without_a_pause()
    {
        audio.StartPlayAudio();
        int silent = 0, arrived = 0;
        for (int block = 0; block * 512 < 60 * 48000; block++)
        {
            // Frames come every 20 ms, now and then one that is late by as much.
            for (; (arrived + (arrived % 50 == 49 ? 1 : 0)) * Frame <= block * 512; arrived++) Send(1);
            if (Play(512) == (0, 0) && block * 512 > 48000) silent++;
        }
        Assert.InRange(silent, 0, 3);
    }
}
