using System.Buffers.Binary;
using System.ComponentModel;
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

    /// <summary>Milliseconds for which a closing window waits for the videos.</summary>
    const int MostWait = 1000;

    string folder = "";
    AlbumWriter? album;
    FrameTask? recording;
    readonly List<VideoWriter> films = [];

    /// <summary>Whether the recording that was asked for has broken off.</summary>
    internal bool HasFailed { get; private set; }

    internal override void OnCreate() => OnEvent(LocalAblum, OnCommand);

    void OnCommand(ZylBridgeEvent e, Payload payload)
    {
        switch ((Command)e.SubType)
        {
            case Command.Path: folder = payload.Text!; break;
            case Command.ThumbnailPath: OpenAlbum(payload.Text!); break;
            case Command.StartTakePhoto: TakePhoto(); break;
            case Command.StartRecording when recording is not { Done: false }: recording = AppScene.Tasks.Run(Record()); break;
            case Command.StopRecording: StopRecording(); break;
            // Photos come into the album whole or not at all
            case Command.LoadOriginal: Events.Send(new(LocalAblum, (uint)Command.FetchOriginPhotoFailed), payload.Text!); break;
        }
    }

    /// <summary>
    /// Ends a video that is still being taken. The window waits only for short ones: finishing an hour takes minutes, so that goes on
    /// when the window has closed. What the end of the process cuts short, the next start finishes.
    /// </summary>
    internal override void OnStop()
    {
        StopRecording();
        SpinWait.SpinUntil(() => films.TrueForAll(static film => film.Done), MostWait);
    }

    void OpenAlbum(string thumbnails)
    {
        var opened = album = new(folder, thumbnails);
        AppScene.Work(() => UnfinishedVideo.Rescue(folder, opened), rescue =>
        {
            if (rescue.Error is { } error) Debuger.LogError($"Unfinished videos can't be looked for: {error.Message}");
            else if (rescue.Result > 0) SendSaved(null);
        });
    }

    void TakePhoto()
    {
        if (IsLinked) Get<CameraModule>().ShowShooting();
        if (Get<VideoModule>().Photo() is { } photo) AppScene.Work(() => album!.AddPhoto(photo), saved => SendSaved(saved.Error));
        else Debuger.LogWarning("There is no live picture to take a photo of");
    }

    void StopRecording()
    {
        recording?.Stop();
        HasFailed = false;
    }

    IEnumerator<Wait> Record()
    {
        HasFailed = false;
        VideoWriter? writer = null;
        try
        {
            for (int i = 0; writer?.Error is null; i++)
            {
                if (i % Rate == 0) SendTime(i / Rate);
                if (i % Rate == 0 && !HasRoom()) break;
                if (Get<VideoModule>().VideoFrame() is { } picture) (writer ??= StartFilm()).Add(picture);
                yield return Wait.Seconds(1f / Rate);
            }
            HasFailed = true;
        }
        finally
        {
            if (writer is not null) writer.Close();
            else if (!HasFailed) Debuger.LogWarning("There was no live picture to record");
        }
    }

    VideoWriter StartFilm()
    {
        string file = UnfinishedVideo.PathIn(folder, AppScene.Now);
        var mixer = Application.Current.Part<Sounds>().Mixer;
        films.RemoveAll(static film => film.Done);
        films.Add(new(AppScene, mixer, file, VideoModule.Width, VideoModule.Height, Rate, written => AddToAlbum(written, file)));
        return films[^1];
    }

    /// <summary>Tells the user when there is none.</summary>
    bool HasRoom()
    {
        try
        {
            if (new DriveInfo(Directory.CreateDirectory(folder).FullName).AvailableFreeSpace >= Reserve) return true;
            SendSaved(new IOException("The disk is full: the video ends here"));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            SendSaved(error);
        }
        return false;
    }

    /// <summary>Keeps what there is, even of a film that broke off. Runs on the writer's thread, also as the program ends.</summary>
    void AddToAlbum(VideoWriter written, string file)
    {
        var error = written.Error;
        try
        {
            if (new FileInfo(file) is { Exists: true, Length: > 0 }) UnfinishedVideo.Finish(file, album!);
            else VideoWriter.Delete(file);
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
        if (error is null)
        {
            Events.Send(new(LocalAblum, (uint)Command.FetchThumbnailSuceed), "");
        }
        else
        {
            Debuger.LogError($"The picture can't be saved: {error.Message}");
            bool lacksProgram = error.InnerException is Win32Exception;
            Events.Send(new(NativeFunctions, (uint)ZylNativeFunctionKeys.ShareFile), [lacksProgram ? (byte)4 : (byte)1, 0, 0, 0]);
        }
    }
}
