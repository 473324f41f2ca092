using System.Buffers.Binary;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylBridgeEventType;
using Word = Wheelhouse.Bridge.ZylLocalAblumKeys;

namespace Wheelhouse.Virtual;

/// <summary>Takes photos and videos of the live picture into the album, whose files it writes beside the main thread.</summary>
sealed class Recorder(Scene application, Delivery delivery, Video video)
{
    /// <summary>Pictures a second.</summary>
    const int Rate = 30;

    /// <summary>Bytes that a video leaves free on the disk: it needs some to become whole.</summary>
    const long Reserve = 100 << 20;

    string folder = "";
    AlbumWriter? album;
    FrameTask? recording;
    VideoWriter? film;

    public void Take(Word word, Payload payload)
    {
        switch (word)
        {
            case Word.Path: folder = payload.Text!; break;
            case Word.ThumbnailPath: album = new(folder, payload.Text!); break;
            case Word.StartTakePhoto: TakePhoto(); break;
            case Word.StartRecording when recording is not { Done: false }: recording = application.Tasks.Run(Record()); break;
            case Word.StopRecording: recording?.Stop(); break;
            // Photos come into the album whole or not at all
            case Word.LoadOriginal: delivery.Tell(new(LocalAblum, (uint)Word.FetchOriginPhotoFailed), payload.Text!); break;
        }
    }

    /// <summary>Ends a video that is still being taken, and holds the calling thread until it is whole.</summary>
    public void Finish()
    {
        recording?.Stop();
        film?.Wait();
    }

    void TakePhoto()
    {
        if (video.Shoot() is { } photo) application.Work(() => album!.AddPhoto(photo), saved => TellSaved(saved.Error));
        else Debuger.LogWarning("There is no live picture to take a photo of");
    }

    IEnumerator<Wait> Record()
    {
        string file = Path.Combine(Directory.CreateDirectory(folder).FullName, $"recording {application.Frame}.mp4");
        Bitmap? first = null;
        var writer = film = new(application, file, Video.Width, Video.Height, Rate, written => Keep(written, file, first));
        try
        {
            for (int i = 0; writer.Error is null; i++)
            {
                if (i % Rate == 0) TellTime(i / Rate);
                if (i % Rate == 0 && IsFull()) break;
                if (video.Film() is { } picture)
                {
                    first ??= Bitmap.Of(picture);
                    writer.Add(picture);
                }
                yield return Wait.Seconds(1f / Rate);
            }
        }
        finally
        {
            writer.Close();
        }
    }

    bool IsFull()
    {
        if (new DriveInfo(folder).AvailableFreeSpace >= Reserve) return false;
        Debuger.LogError("The disk is full: the video ends here");
        return true;
    }

    /// <summary>Runs on the writer's thread, and at the end of the program, too.</summary>
    void Keep(VideoWriter written, string file, Bitmap? first)
    {
        var error = first is null ? new IOException("There was nothing to record") : written.Error;
        try
        {
            if (error is null) album!.AddVideo(file, first!, Math.Max(1, (int)Math.Round(written.Seconds)));
            else File.Delete(file);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            error ??= problem;
        }
        application.Post(() => TellSaved(error));
    }

    void TellTime(int seconds)
    {
        Span<byte> milliseconds = stackalloc byte[sizeof(long)];
        BinaryPrimitives.WriteInt64LittleEndian(milliseconds, seconds * 1000L);
        delivery.Tell(new(LocalAblum, (uint)Word.RecordTime), milliseconds);
    }

    void TellSaved(Exception? error)
    {
        if (error is null) delivery.Tell(new(LocalAblum, (uint)Word.FetchThumbnailSuceed), "");
        else
        {
            Debuger.LogError($"The picture can't be saved: {error.Message}");
            delivery.Tell(new(NativeFunctions, (uint)ZylNativeFunctionKeys.ShareFile), [1, 0, 0, 0]);
        }
    }
}
