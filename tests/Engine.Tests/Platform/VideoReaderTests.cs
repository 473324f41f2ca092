/*
 * Plays films made by ffmpeg through a VideoReader and checks which pictures come when, whether
 * sound is heard and what is reported at the end. The red of each picture tells the tenth of a
 * second it belongs to, so the list of shown numbers is a record of the playback. Open must come
 * before Run, as it creates the reader and its callbacks. Run then advances world, reader and
 * mixer together, a sixtieth of a second at a time.
 */
using System.Diagnostics;

namespace Engine.Tests.Platform;

public sealed class VideoReaderTests : IDisposable
{
    readonly World world = new();
    readonly Mixer mixer = new(static error => throw error);
    readonly string folder = Directory.CreateTempSubdirectory("video-").FullName;
    /// <summary>
    /// Two channels of sound for one frame.
    /// </summary>
    readonly float[] block = new float[2 * Mixer.Rate / 60];
    readonly List<string> told = [];

    /// <summary>The tenth of a second that each picture said it was of.</summary>
    readonly List<int> shown = [];

    VideoReader reader = null!;

    public void Dispose()
    {
        // The reader is closed before its film is deleted, and it is still null if a test failed
        // before Open.
        reader?.Close();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Four seconds whose red grows by 5 each tenth of a second, with a tone from second 2 on.</summary>
    string Film(string size = "32x18", int rate = 10, bool sound = true)
    {
        string path = Path.Combine(folder, "film.mp4");
        // The tone starts at second 2, so silence and sound tell whether the audio keeps time with
        // the pictures.
        string[] tone = sound ? ["-f", "lavfi", "-i", "aevalsrc='gte(t,2)*sin(3000*t)/2':s=22050"] : [];
        using var program = Process.Start("ffmpeg", ["-v", "error", "-nostdin", "-f", "lavfi", "-i",
            $"color=s=32x18:r={rate},format=gbrp,geq=r='floor(T*10+0.01)*5':g=0:b=0,scale={size}", .. tone,
            "-t", "4", "-c:v", "libx264rgb", "-qp", "0", "-g", "5", "-movflags", "+faststart", path]);
        program.WaitForExit();
        return path;
    }

    void Open(VideoFile file)
    {
        // Adding 2 before the division rounds to the nearest step of 5, so reds from 98 to 102 all
        // count as 20.
        reader = new(world.Scene, mixer, file, pixels => shown.Add((pixels[0] + 2) / 5));
        reader.Ended += () => told.Add("ended");
        reader.Failed += _ => told.Add("failed");
        Run(1);
    }

    /// <returns>Whether the last frame was heard.</returns>
    bool Run(int frames, bool device = true)
    {
        for (int i = 0; i < frames; i++)
        {
            world.Headless.Run();
            reader.Step(Scene.FrameSeconds);
            // Without a device nobody asks the mixer for sound, so the reader has to keep time
            // without it and the block stays silent.
            if (device) mixer.Fill(block);
        }
        return block.Any(sample => sample > 0.1f);
    }

    [Theory]
    [InlineData("32x18", 10, true, true), InlineData("33x47", 25, false, true), InlineData("2400x20", 50, true, false)]
    public void Every_picture_comes_at_its_time_and_with_its_sound(string size, int rate, bool sound, bool device)
    {
        Open(VideoFile.Probe(Film(size, rate, sound)));
        Run(30);
        // While it isn't playing, the reader shows the first picture and goes no further.
        Assert.Equal([0], shown);
        reader.Playing = true;
        // 116 frames are 1.93 seconds: picture 19 and no tone yet. Eight more make 2.07, with
        // picture 20 and the tone.
        Assert.False(Run(116, device));
        Assert.Equal(19, shown[^1]);
        Assert.Equal(sound && device, Run(8, device));
        Assert.Equal(20, shown[^1]);
        Run(120, device);
        // At a rate of 25 the count must be 100, so no picture is dropped or shown twice. The end
        // is told once, and silence follows.
        Assert.Equal((4 * rate, "ended", false), (shown.Count, Assert.Single(told), Run(5)));
    }

    [Fact]
    public void Seeks_that_come_too_fast_end_on_the_last_place_and_play_on_from_there()
    {
        Open(VideoFile.Probe(Film()));
        foreach (double place in (double[])[1, 3.5, 0.4, 2.7]) reader.Seek(place);
        Run(3);
        // Picture 0 comes from opening and 10 from the first seek; the two places in between are
        // skipped in favour of the last.
        Assert.Equal([0, 10, 27], shown);
        reader.Playing = true;
        Assert.True(Run(32));
        // 32 frames are 0.53 seconds, and 2.7 + 0.53 = 3.23 lies in the tenth numbered 32.
        Assert.Equal(32, shown[^1]);
        reader.Playing = false;
        Assert.False(Run(5));
    }

    [Theory]
    [InlineData(false, "ended"), InlineData(true, "failed")]
    public void A_file_that_is_cut_plays_what_there_is_and_one_that_has_gone_fails(bool deleted, string outcome)
    {
        // The file is probed while it is whole, so the damage is met by the reader. The film is
        // written with its index at the front, which a cut at 70 percent leaves in place.
        var file = VideoFile.Probe(Film("320x180", sound: false));
        if (deleted) File.Delete(file.Path);
        else File.WriteAllBytes(file.Path, File.ReadAllBytes(file.Path)[..(int)(new FileInfo(file.Path).Length * 0.7)]);
        Open(file);
        if (!deleted) reader.Playing = true;
        // 230 frames are 3.83 seconds, less than the film's four, so the end must come from the
        // data running out.
        Run(230);
        // The deleted film fails without having been set to play and shows no picture, while the
        // cut one shows some and ends normally.
        Assert.Equal((outcome, deleted), (Assert.Single(told), shown.Count == 0));
    }
}
