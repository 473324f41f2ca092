/*
 * Plays voices through a Mixer and examines the samples it delivers, without a sound device. Hear
 * pulls the mix in blocks, and time passes for the voices only as blocks are pulled, so each call
 * continues where the last one ended. Errors the mixer reports are gathered in a list, which the
 * tests on failure and threading inspect.
 */
namespace Engine.Tests;

public class MixerTests
{
    const int Rate = Mixer.Rate;

    readonly List<Exception> errors = [];
    readonly Mixer mixer;

    public MixerTests() => mixer = new(errors.Add);

    static SoundClip Clip(int length, Func<int, double> sample) => SoundClip.From([.. Enumerable.Range(0, length).Select(sample)]);
    static SoundClip Steady(int length = Rate) => Clip(length, _ => 0.5);

    /// <summary>What comes out of the two loudspeakers, taken in blocks as a device takes them.</summary>
    (float[] Left, float[] Right) Hear(int length, int block = 480)
    {
        // Left and right samples alternate, so lengths and blocks count pairs and the buffer holds
        // twice as many floats. The last block may be shorter: Hear(1) asks for a span of just two
        // floats.
        var heard = new float[2 * length];
        for (int at = 0; at < heard.Length; at += 2 * block) mixer.Fill(heard.AsSpan(at, Math.Min(2 * block, heard.Length - at)));
        return ([.. heard.Where((_, i) => i % 2 == 0)], [.. heard.Where((_, i) => i % 2 == 1)]);
    }

    /// <summary>
    /// A click shows as a large difference between neighbouring samples.
    /// </summary>
    static float LargestStep(float[] samples) => samples.Zip(samples.Skip(1), (a, b) => Math.Abs(a - b)).Max();

    [Theory]
    [InlineData(1, 1000, Rate)]
    [InlineData(2, 2000, Rate / 2)]
    [InlineData(0.5, 500, 2 * Rate)]
    public void Speed_changes_pitch_and_length(float speed, int pitch, int length)
    {
        var voice = mixer.Play(new ClipVoice(Clip(Rate, i => Math.Sin(Math.Tau * 1000 * i / Rate))) { Speed = speed });
        var (left, _) = Hear(length);
        // Each rise through zero is one cycle of the sine. At speed 2 the clip lasts half a second
        // at 2000 Hz, which again makes 1000 cycles; one may be lost at the ends.
        Assert.Equal(pitch * (length / (double)Rate), left.Zip(left.Skip(1)).Count(s => s.First < 0 && s.Second >= 0), 1.0);
        Hear(480);
        Assert.False(voice.Playing);
    }

    [Theory]
    [InlineData(-1, 0.5, 0)]
    [InlineData(0, 0.5, 0.5)]
    [InlineData(0.7, 0.15, 0.5)]
    public void A_voice_stands_between_the_loudspeakers(float pan, double left, double right)
    {
        // The side turned away from gets quieter in proportion: at 0.7 the left keeps 0.5 * (1 -
        // 0.7) = 0.15, while the right stays at 0.5.
        mixer.Play(new ClipVoice(Steady()) { Pan = pan });
        var heard = Hear(1);
        Assert.Equal(left, heard.Left[0], 0.001);
        Assert.Equal(right, heard.Right[0], 0.001);
    }

    [Fact]
    public void Nothing_jumps_when_a_voice_changes_or_is_interrupted()
    {
        var group = new Fader();
        var voice = mixer.Play(new ClipVoice(Steady()) { Fader = group });
        Hear(480);
        voice.Volume = 0.2f;
        voice.Pan = 1;
        // The lower bound proves that the change is heard at all, the upper one that it glides; a
        // sudden change would jump by up to 0.5.
        Assert.InRange(LargestStep(Hear(960).Left), 0.0001f, 0.002f);
        voice.Pan = 0;
        group.Volume = 2;
        Assert.InRange(LargestStep(Hear(960).Left), 0.0001f, 0.002f);

        voice.Stop(0.03f);
        // The voice counts as stopped at once, though it is still heard at 0.02 s and falls silent
        // by 0.03 s.
        Assert.False(voice.Playing);
        var (left, _) = Hear(Rate / 20);
        Assert.InRange(LargestStep(left), 0.0001f, 0.002f);
        Assert.NotEqual(0, left[Rate / 50]);
        Assert.All(left[(Rate * 3 / 100)..], s => Assert.Equal(0, s));
    }

    [Fact]
    public void A_loop_has_no_seam_and_waits_while_it_is_faded_out()
    {
        var voice = mixer.Play(new ClipVoice(Clip(1000, i => Math.Sin(Math.Tau * i / 1000))) { Loop = true, Speed = 1.5f });
        // At speed 1.5 neighbouring samples of this sine differ by at most Tau * 1.5 / 1000, about
        // 0.0094, so a seam has almost no room to hide. 4800 samples pass the end of the clip
        // seven times.
        Assert.InRange(LargestStep(Hear(4800).Left), 0, 0.01f);

        voice.Stop();
        Hear(Rate / 10);

        // The clip rises steadily, so a sample tells the position: 0.1 after one second. Had the
        // voice run on during the five silent seconds, it would be near 0.6 at the end.
        voice = mixer.Play(new ClipVoice(Clip(10 * Rate, i => i / (10.0 * Rate))) { Loop = true });
        Hear(Rate);
        voice.Fade(0, 0.01f);
        Hear(5 * Rate);
        voice.Fade(1, 0.01f);
        Assert.Equal(0.1, Hear(960).Left[^1], 0.01);
    }

    [Fact]
    public void A_live_source_fills_blocks_itself_and_its_failure_stays_its_own()
    {
        int calls = 0;
        var live = mixer.Play(new LiveVoice((block, channels) =>
        {
            if (++calls == 3) throw new InvalidOperationException("no more");
            if (calls == 2) for (int i = 0; i < block.Length; i += channels) block[i] = 1;
        }));
        // The first call writes nothing and silence is expected, so the block must reach the
        // source cleared.
        Assert.All(Hear(480).Left, s => Assert.Equal(0, s));
        var (left, right) = Hear(480);
        Assert.All(left, s => Assert.Equal(1, s, 0.001));
        Assert.All(right, s => Assert.Equal(0, s));

        mixer.Play(new ClipVoice(Steady()));
        // The third call throws within this same block, yet the clip beside it is heard in full
        // and the error is reported once.
        Assert.All(Hear(480).Left, s => Assert.Equal(0.5, s, 0.001));
        Assert.Equal("no more", Assert.Single(errors).Message);
        Assert.False(live.Playing);
    }

    [Fact]
    public void Voices_come_and_go_while_the_mix_is_played_without_garbage()
    {
        var clip = Steady(500);
        var voices = new List<Voice>();
        var player = new Thread(() =>
        {
            for (int i = 0; i < 2000; i++) voices.Add(mixer.Play(new ClipVoice(clip)));
        });
        var block = new float[960];
        // A first fill before counting keeps one-time allocations out of the measurement. The
        // count is for this thread alone, so what the player thread allocates does not matter.
        mixer.Fill(block);
        long before = GC.GetAllocatedBytesForCurrentThread();
        player.Start();
        while (player.IsAlive) mixer.Fill(block);
        // Three blocks are 1440 samples a side, enough for the last clips of 500 to end.
        for (int i = 0; i < 3; i++) mixer.Fill(block);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
        Assert.All(voices, v => Assert.False(v.Playing));
        Assert.Empty(errors);
    }

    [Fact]
    public void Clips_keep_their_samples_in_files_and_refuse_others()
    {
        string path = Path.Combine(Path.GetTempPath(), Path.GetRandomFileName());
        try
        {
            Clip(300, i => i / 300.0 - 0.5).Write(path);
            mixer.Play(new ClipVoice(SoundClip.Read(path)));
            Assert.Equal(Enumerable.Range(0, 300).Select(i => i / 300f - 0.5f), Hear(300).Left, (a, b) => Math.Abs(a - b) < 0.0001f);

            // Without its last 10 bytes the file holds less than was written, which must be
            // refused rather than played short.
            byte[] cut = File.ReadAllBytes(path)[..^10];
            File.WriteAllBytes(path, cut);
            Assert.Throws<InvalidDataException>(() => SoundClip.Read(path));
        }
        finally
        {
            File.Delete(path);
        }
    }
}
