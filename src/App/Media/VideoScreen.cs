using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Media;

/// <summary>Shows a video file in its child "Image". The child "FG" covers it while there is no picture.</summary>
public sealed class VideoScreen : Component
{
    [At("Image")] readonly Image image = null!;
    [At("FG")] readonly Node cover = null!;
    Work? probing;

    /// <summary>The player is there, and paused at the beginning.</summary>
    public event Action<VideoReader>? Opened;

    /// <summary>The file can't be played; it is closed again.</summary>
    public event Action<Exception>? Failed;

    public VideoReader? Player { get; private set; }

    /// <summary>Does nothing while a file is open or being opened.</summary>
    public void Open(string path)
    {
        if (probing is not null) return;
        probing = RunWork(() => File.Exists(path) ? VideoFile.Probe(path) : throw new FileNotFoundException(null, path), OnProbed);
    }

    public void Close()
    {
        Player?.Dispose();
        image.Texture?.Dispose();
        Player = null;
        probing = null;
        image.Texture = null;
        cover.Active = true;
    }

    protected override void OnUpdate(float seconds) => Player?.Step(seconds);

    /// <summary>Waits for the player to let go of the file, which may be deleted next.</summary>
    protected override void OnDestroy()
    {
        Player?.Close();
        Close();
    }

    void OnProbed(Work<VideoFile> probe)
    {
        if (probe != probing) return;
        if (probe.Error is { } error)
        {
            Fail(error);
            return;
        }
        Player = new(Scene, Application.Current.Part<Sounds>().Mixer, probe.Result, ShowPicture);
        Player.Failed += Fail;
        Opened?.Invoke(Player);
    }

    void ShowPicture(byte[] pixels)
    {
        image.Texture ??= Scene.Graphics?.CreateTexture(Player!.File.Width, Player.File.Height);
        image.Texture?.Update(pixels);
        cover.Active = false;
        Node.Canvas!.Redraw();
    }

    void Fail(Exception error)
    {
        Close();
        Failed?.Invoke(error);
    }
}
