namespace Engine;

/// <summary>
/// Plays a video through the program "ffmpeg". It begins paused on the first picture. Its time is that of the frames,
/// kept in step with the sound where some is heard.
/// </summary>
public sealed class VideoReader : IDisposable
{
    const int PicturesAhead = 3;

    /// <summary>Seconds by which picture and sound may part before the picture follows.</summary>
    const double Drift = 0.04;

    readonly Scene scene;
    readonly Mixer mixer;
    readonly Action<byte[]> show;
    readonly byte[][] buffers;
    FfmpegBlocks pictures = null!;
    VideoSound? sound;

    /// <summary>The time of the first of <see cref="pictures"/>, and that of the sound in the frame before.</summary>
    double from, heard;

    /// <summary>Whether another place was asked for while the one before had no picture yet.</summary>
    bool seekWaits;

    /// <param name="show">Is given each picture when its time has come, four bytes a pixel. The buffer is filled anew afterwards.</param>
    public VideoReader(Scene scene, Mixer mixer, VideoFile file, Action<byte[]> show)
    {
        (this.scene, this.mixer, File, this.show) = (scene, mixer, file, show);
        buffers = [.. Enumerable.Range(0, PicturesAhead).Select(_ => GC.AllocateUninitializedArray<byte>(file.Width * file.Height * 4))];
        ReadFromPosition();
    }

    /// <summary>The last picture has been shown for its time; it is paused now.</summary>
    public event Action? Ended;

    /// <summary>Raised when not one picture could be read.</summary>
    public event Action<Exception>? Failed;

    public VideoFile File { get; }

    /// <summary>Where the video is, in seconds.</summary>
    public double Position { get; private set; }

    /// <summary>Whether the picture of the place that was asked for is still to come.</summary>
    public bool Seeking { get; private set; }

    public bool Playing
    {
        get;
        set
        {
            field = value;
            if (!value) Silence();
        }
    }

    /// <summary>Goes to a time. Asked faster than pictures come, it leaves out the places between and ends on the last.</summary>
    public void Seek(double seconds)
    {
        Silence();
        Position = Math.Max(0, Math.Min(seconds, File.Seconds - 2 / File.Rate));
        if (Seeking) seekWaits = Position != from;
        else ReadFromPosition();
    }

    /// <summary>Lets a frame's time pass.</summary>
    public void Step(float seconds)
    {
        if (Seeking) FinishSeek();
        else if (Playing) Play(seconds);
    }

    public void Dispose()
    {
        Silence();
        pictures.Dispose();
    }

    /// <summary>Ends it, and holds the calling thread for the moment until the file is no longer open.</summary>
    public void Close()
    {
        var last = sound;
        Dispose();
        last?.Wait();
        pictures.Wait();
    }

    void ReadFromPosition()
    {
        pictures?.Dispose();
        pictures = new(scene, [.. File.Pictures(Position), "pipe:1"], buffers, before: pictures);
        from = Position;
        Seeking = true;
        seekWaits = false;
    }

    void FinishSeek()
    {
        bool nothing = pictures.Exhausted;
        if (!nothing && pictures.Ready == 0) return;
        Seeking = false;
        if (!nothing) ShowNext();
        if (seekWaits)
        {
            ReadFromPosition();
        }
        // Past the end of a file that was cut off there is nothing either, but what comes before still plays
        else if (nothing && (from == 0 || pictures.Error is not null))
        {
            Playing = false;
            Failed?.Invoke(pictures.Error ?? new IOException($"{File.Path} holds no pictures"));
        }
    }

    void Play(float seconds)
    {
        if (File.HasSound && sound is null)
        {
            sound = new(scene, mixer, File, Position);
            heard = Position;
        }
        sound?.Step();
        if (sound is { Started: false }) return;
        Position += seconds;
        if (sound?.Position is { } now && now != heard)
        {
            heard = now;
            if (Math.Abs(now - Position) > Drift) Position = now;
        }
        int due = (int)((Position - from) * File.Rate + 0.01) + 1 - pictures.Taken;
        // Pictures that come too late are left out
        for (; due > 1 && pictures.Ready > 1; due--) pictures.Take();
        if (due > 0 && pictures.Ready > 0)
        {
            ShowNext();
        }
        else if (due > 0 && pictures.Exhausted)
        {
            Playing = false;
            Ended?.Invoke();
        }
    }

    void ShowNext()
    {
        show(pictures.Next);
        pictures.Take();
    }

    void Silence()
    {
        sound?.Dispose();
        sound = null;
    }
}
