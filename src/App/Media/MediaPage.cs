using Engine;
using Wheelhouse.Cockpit;

namespace Wheelhouse.Media;

/// <summary>A page of the pager. It is loaded as a neighbour, and may then come to the middle and leave it again.</summary>
public abstract class MediaPage : Component
{
    /// <summary>The key of the text about a failure that the user hasn't been told yet.</summary>
    string? failure;

    protected MediaEntity Entry { get; set; } = null!;

    /// <summary>How often the page has gone back to its pool. What was asked for before the last time is not wanted any more.</summary>
    protected int Returns { get; private set; }

    /// <summary>The strip has come to rest with this page in the middle, perhaps not for the first time.</summary>
    public virtual void Enter()
    {
        if (failure is not null) MediaTexts.Fail(failure);
        failure = null;
    }

    public virtual void Leave() { }

    /// <summary>The page goes back to its pool, and keeps nothing of its entry.</summary>
    public virtual void ScrollCellReturn()
    {
        Returns++;
        failure = null;
    }

    /// <summary>Tells the user now if this is the open entry, or else once it is.</summary>
    protected void Fail(string key)
    {
        if (MediaDataBase.Instance.currentMedia == Entry) MediaTexts.Fail(key);
        else failure = key;
    }

    /// <summary>Decodes a picture beside the main thread, unless the page has gone by the time a thread is free.</summary>
    protected void ReadPicture(string path, Action<Work<Bitmap>> done)
    {
        int asked = Returns;
        RunWork(() => Destroyed || asked != Returns ? throw new OperationCanceledException() : Bitmap.Read(File.ReadAllBytes(path)),
            read => { if (asked == Returns) done(read); });
    }
}
