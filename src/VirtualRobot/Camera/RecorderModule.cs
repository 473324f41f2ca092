using System.Buffers.Binary;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylBridgeEventType;
using Command = Wheelhouse.Bridge.ZylLocalAblumKeys;

namespace Wheelhouse.Virtual;

/// <summary>Takes photos and videos of the live picture into the album, whose files it writes beside the main thread.</summary>
public sealed class RecorderModule : RobotModule
{
    /// <summary>Pictures a second.</summary>
    const int Rate = 30;

    /// <summary>Bytes that a video leaves free on the disk: finishing the file needs some.</summary>
    const long Reserve = 100 << 20;

    string folder = "";
    AlbumWriter? album;
    FrameTask? recording;
    VideoWriter? film;

    internal override void OnCreate() => OnEvent(LocalAblum, OnCommand);

    void OnCommand(ZylBridgeEvent e, Payload payload)
    {
        switch ((Command)e.SubType)
        {
            case Command.Path: folder = payload.Text!; break;
            case Command.ThumbnailPath: album = new(folder, payload.Text!); break;
            case Command.StartTakePhoto: TakePhoto(); break;
            case Command.StartRecording when recording is not { Done: false }: recording = AppScene.Tasks.Run(Record()); break;
            case Command.StopRecording: recording?.Stop(); break;
            // Photos come into the album whole or not at all
            case Command.LoadOriginal: Events.Send(new(LocalAblum, (uint)Command.FetchOriginPhotoFailed), payload.Text!); break;
        }
    }

    /// <summary>Ends a video that is still being taken, and blocks until its file is finished.</summary>
    internal override void OnStop()
    {
        recording?.Stop();
        film?.Wait();
    }

    void TakePhoto()
    {
        if (Get<VideoModule>().Photo() is { } photo) AppScene.Work(() => album!.AddPhoto(photo), saved => SendSaved(saved.Error));
        else Debuger.LogWarning("There is no live picture to take a photo of");
    }

    IEnumerator<Wait> Record()
    {
        string file = Path.Combine(Directory.CreateDirectory(folder).FullName, $"recording {AppScene.Frame}.mp4");
        Bitmap? first = null;
        var writer = film = new(AppScene, file, VideoModule.Width, VideoModule.Height, Rate,
            written => AddToAlbum(written, file, first));
        try
        {
            for (int i = 0; writer.Error is null; i++)
            {
                if (i % Rate == 0) SendTime(i / Rate);
                if (i % Rate == 0 && IsFull()) break;
                if (Get<VideoModule>().VideoFrame() is { } picture)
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
    void AddToAlbum(VideoWriter written, string file, Bitmap? first)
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
        AppScene.Post(() => SendSaved(error));
    }

    void SendTime(int seconds)
    {
        Span<byte> milliseconds = stackalloc byte[sizeof(long)];
        BinaryPrimitives.WriteInt64LittleEndian(milliseconds, seconds * 1000L);
        Events.Send(new(LocalAblum, (uint)Command.RecordTime), milliseconds);
    }

    void SendSaved(Exception? error)
    {
        if (error is null) Events.Send(new(LocalAblum, (uint)Command.FetchThumbnailSuceed), "");
        else
        {
            Debuger.LogError($"The picture can't be saved: {error.Message}");
            Events.Send(new(NativeFunctions, (uint)ZylNativeFunctionKeys.ShareFile), [1, 0, 0, 0]);
        }
    }
}
