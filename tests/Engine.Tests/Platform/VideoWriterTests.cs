/*
 * Films are written from pictures and from what a mixer plays, then read back and measured. A test
 * hands its pictures to VideoWriter.Add, calls Close and waits until Done is true; where the film
 * itself is examined, VideoWriter.Join then makes an mp4 from the nut file. That order matters,
 * since the writer may still be at work when Close returns. Two of the tests start ffprobe or
 * ffmpeg by name, so both must be installed where the system finds programs. The films lie in a
 * temporary folder that Dispose deletes.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Engine.Tests.Platform;

public sealed class VideoWriterTests : IDisposable
{
    readonly World world = new();
    readonly Mixer mixer = new(static error => throw error);
    readonly string folder = Directory.CreateTempSubdirectory("video-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>
    /// The writers are given this same odd size; the finished film is expected at 320 by 180, one
    /// less each way.
    /// </summary>
    static Bitmap Plain(byte red, byte green, byte blue)
    {
        byte[] pixels = new byte[321 * 181 * 4];
        for (int i = 0; i < pixels.Length; i += 4) (pixels[i], pixels[i + 1], pixels[i + 2], pixels[i + 3]) = (red, green, blue, 255);
        return new(321, 181, pixels);
    }

    static byte[] Run(string program, params string[] arguments)
    {
        using var process = Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true })!;
        using var output = new MemoryStream();
        // Read to the end before waiting, because a program whose output pipe is full would block
        // and not exit.
        process.StandardOutput.BaseStream.CopyTo(output);
        process.WaitForExit();
        return output.ToArray();
    }

    [Fact]
    public void A_film_is_as_long_as_its_pictures_and_shows_their_colours_also_where_some_were_left_out()
    {
        string path = Path.Combine(folder, "film.nut");
        List<string> told = [];
        Bitmap red = Plain(200, 30, 40), blue = Plain(20, 60, 220);
        var writer = new VideoWriter(world.Scene, mixer, path, 321, 181, 30, done => told.Add($"{done.Seconds} {done.Error}"));
        for (int i = 0; i < 60; i++)
        {
            writer.Add(i < 30 ? red : blue);
            if (i is >= 30 and < 50) world.Headless.Run();   // the first and last ones come faster than they can be written
        }
        writer.Close();
        Assert.True(SpinWait.SpinUntil(() => writer.Done, Patience.Milliseconds));
        // 60 pictures at 30 a second make 2 seconds, and an error of null prints as nothing after
        // the space.
        Assert.Equal(["2 "], told);
        // Arguments are evaluated from left to right, so the first is still the nut file when path
        // becomes the mp4.
        VideoWriter.Join(path, path = Path.Combine(folder, "whole.mp4"));
        string[] facts = System.Text.Encoding.ASCII.GetString(Run("ffprobe", "-v", "error", "-select_streams", "v",
            "-show_entries", "stream=codec_name,width,height,duration,nb_frames", "-of", "csv=p=0", path)).Trim().Split(',');
        Assert.Equal(["h264", "320", "180", "2.000000"], facts[..4]);
        Assert.InRange(int.Parse(facts[4]), 22, 50);   // none is written again in place of those that were left out

        byte[] shown = [];
        var reader = new VideoReader(world.Scene, mixer, VideoFile.Probe(path), pixels => shown = pixels[..3]);
        Assert.Equal(30, reader.File.Rate);
        // Red lasts until 1 s and blue until 2 s, so both moments lie near the end of a stretch
        // whose pictures came too fast, where the last one written must still show.
        foreach (var (second, color) in ((double, byte[])[])[(0.9, [200, 30, 40]), (1.9, [20, 60, 220])])
        {
            reader.Seek(second);
            for (int i = 0; i < 3; i++)
            {
                world.Headless.Run();
                reader.Step(Scene.FrameSeconds);
            }
            Assert.All(shown.Zip(color), pair => Assert.InRange(pair.First, pair.Second - 6, pair.Second + 6));
        }
        reader.Close();
    }

    [Theory]
    [InlineData(1), InlineData(1.25f), InlineData(0.8f)]
    public void A_bang_stays_with_its_picture_however_fast_the_sound_device_runs(float speed)
    {
        string film = Path.Combine(folder, "film.nut"), whole = Path.Combine(folder, "whole.mp4");
        var writer = new VideoWriter(world.Scene, mixer, film, 321, 181, 30, _ => { });
        int picture = 0;
        // The voice sounds while picture 93 is current, which is 93 / 30 = 3.1 s into the film.
        mixer.Play(new LiveVoice((block, _) => block.Fill(picture == 93 ? 0.9f : 0)));
        for (; picture < 120; picture++)
        {
            writer.Add(Plain(0, 0, 0));
            // Sound advances at speed times the pace of the pictures. Left uncorrected, the bang
            // would come at 3.1 * 1.25 = 3.875 s or 3.1 * 0.8 = 2.48 s, far outside the 0.05 s
            // allowed below.
            mixer.Skip(speed / 30);
            world.Headless.Run();
        }
        writer.Close();
        Assert.True(SpinWait.SpinUntil(() => writer.Done, Patience.Milliseconds));
        VideoWriter.Join(film, whole);
        byte[] raw = Run("ffmpeg", "-v", "error", "-i", whole, "-f", "f32le", "-ac", "1", "-");
        float[] sound = MemoryMarshal.Cast<byte, float>(raw).ToArray();
        Assert.Equal(3.1, Array.FindIndex(sound, sample => sample > 0.4f) / (double)Mixer.Rate, 0.05);
        Assert.Equal(4, VideoFile.Probe(whole).Seconds, 0.1);
    }

    [Fact]
    public void A_film_that_can_not_be_written_is_told_once_and_holds_nobody_up()
    {
        List<Exception?> told = [];
        // Nobody creates the folder "missing", so the file cannot be opened.
        string path = Path.Combine(folder, "missing", "film.nut");
        var writer = new VideoWriter(world.Scene, mixer, path, 321, 181, 30, done => told.Add(done.Error));
        for (int i = 0; i < 40; i++)
        {
            writer.Add(Plain(0, 0, 0));
            world.Headless.Run();
        }
        writer.Close();
        Assert.True(SpinWait.SpinUntil(() => writer.Done, Patience.Milliseconds));
        // One report for 40 pictures and a Close; derived types such as DirectoryNotFoundException
        // are accepted too.
        Assert.IsType<IOException>(Assert.Single(told), exactMatch: false);
    }
}
