using App.Tests.Connection;
using Engine;
using Wheelhouse.Frame;
using Wheelhouse.Media;
using Wheelhouse.Workbench;

namespace App.Tests.Media;

/// <summary>The application in its menu, in a window where a pixel is a unit, with an album that the test fills before it enters.</summary>
public abstract class LibraryTest : LinkedTest
{
    protected LibraryTest()
    {
        Album = new(Folder);
        Scene.Resize(1920, 1080);
        Toast.ToastAction = (text, _) => Toasts.Add(text);
    }

    protected SampleAlbum Album { get; }
    protected List<string> Toasts { get; } = [];

    protected static MediaDataBase Model => MediaDataBase.Instance;
    protected IEnumerable<MediaSingleCell> Cells => Headless.Find("VerticalScroll").GetAll<MediaSingleCell>(hidden: false);
    protected int Focused => Assert.IsType<MediaSingleCell>(Scene.Focus.Current).IndexAtTotal;

    /// <summary>Which of the sample album's pictures an image shows.</summary>
    protected static int? NumberOf(Node image) =>
        image.Shown && image.Get<Image>()!.Bitmap is { } picture ? (picture.Rgba[0] + 4) / 8 % 32 : null;

    protected bool Shown(string path) => Headless.Find(path).Shown;

    protected void Enter() => MediaPages.EnterLibrary(Headless);

    /// <summary>Each a minute older than the one before, so that an entry's number is its index plus 1.</summary>
    protected void AddPhotos(int count, int daysAgo = 0)
    {
        for (int i = 0; i < count; i++) Album.AddPhoto(SampleAlbum.DaysAgo(daysAgo).AddMinutes(-i));
    }

    /// <summary>The path of an entry's cell, which is given a name of its own for that.</summary>
    protected string Cell(int index)
    {
        foreach (var cell in Cells) cell.Node.Name = $"Entry{cell.IndexAtTotal}";
        return $"Entry{index}";
    }

    protected void Tap(params ReadOnlySpan<Key> keys)
    {
        foreach (var key in keys) Headless.Tap(key);
        Headless.Seconds(0.5f);
    }
}
