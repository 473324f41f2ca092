/*
 * Builds the workbench pages for the capture panel and the media library. Each page holds a
 * delegate that drives a Headless program into one state by keys, clicks and stepped time. The
 * capture pages start from CockpitPages.ToCockpit. The filled library pages go to the menu, write
 * sample entries into the application's folder and only then call EnterLibrary, so that the
 * entries are there when the library loads.
 */
using Engine;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Workbench;

/// <summary>The capture panel in its states, and the media library.</summary>
public sealed class MediaPages : IPageList
{
    public IEnumerable<Page> Pages =>
    [
        new("CapturePhoto", use =>
        {
            CockpitPages.ToCockpit(use);
            use.Tap(Key.M);
            use.Tap(Key.C);
            use.Seconds(0.7f);
        }) { Walk = Walk.Once },
        new("CaptureRecording", use =>
        {
            CockpitPages.ToCockpit(use);
            CockpitPages.Circle(use);
            use.Tap(Key.V);
            use.Seconds(2.5f);
        }),
        new("CaptureNoCamera", use =>
        {
            CockpitPages.ToCockpit(use);
            Steps.Robot.Push(ZylCameraConnection, """{"value":false}""");
            use.Seconds(0.5f);
        }) { Walk = Walk.Once },
        new("MediaEmpty", use =>
        {
            use.ToMenu();
            EnterLibrary(use);
        }),
        new("MediaLibrary", ToFullLibrary),
        new("MediaSelect", Select),
        new("MediaDelete", use =>
        {
            Select(use);
            use.Choose("DelButton");
        }),
        // Alone in the album, or the walk's arrows would turn the page that it checks
        new("MediaPhoto", use => OpenOnly(use, album => album.AddPhoto(SampleAlbum.DaysAgo(0), SampleAlbum.Picture(3, 1280)))),
        new("MediaVideo", use =>
        {
            const string source = "gradients=s=320x180:r=5:seed=1:c0=navy:c1=teal";
            // AddVideo leaves an empty file of 18 stated seconds, and Film then overwrites it with
            // that length of real video, all before the library is entered.
            OpenOnly(use, album => SampleAlbum.Film(album.AddVideo(SampleAlbum.DaysAgo(0), 18), source));
            use.Press("Video0/Bar/Slider");
            use.Move(0, new(-160, 0));
            use.Seconds(0.5f);
        }),
    ];

    /// <summary>Enters the library from the menu, and waits until the loading page has gone.</summary>
    public static void EnterLibrary(Headless use)
    {
        use.Click("More/MediaLibrary");
        use.Seconds(2.5f);
    }

    static void ToFullLibrary(Headless use)
    {
        use.ToMenu();
        var album = new SampleAlbum(Application.Current.Folder);
        for (int i = 0; i < 20; i++)
        {
            // The first 8 entries share one day and the other 12 lie a week earlier, which gives
            // two dates. Each is a further minute back, so no two times are equal.
            var (taken, picture) = (SampleAlbum.DaysAgo(i < 8 ? 0 : 7).AddMinutes(-i), SampleAlbum.Picture(i * 5, 320));
            // True where i % 7 is 0 or 4, so 0, 4, 7, 11, 14 and 18 become videos, of 42 to 186
            // seconds, and the other 14 photos.
            if (i % 7 % 4 == 0) album.AddVideo(taken, 42 + i * 8, picture);
            else album.AddPhoto(taken, picture);
        }
        EnterLibrary(use);
    }

    static void Select(Headless use)
    {
        ToFullLibrary(use);
        use.Choose("SelectButton");
        // Takes only cells that are not hidden, so at least eight must be showing for index 7 to
        // exist.
        var cells = use.Find("VerticalScroll").GetAll<Media.MediaSingleCell>(hidden: false).ToArray();
        foreach (int index in (int[])[0, 2, 7]) use.InFrame(cells[index].Press);
    }

    static void OpenOnly(Headless use, Action<SampleAlbum> add)
    {
        use.ToMenu();
        add(new(Application.Current.Folder));
        EnterLibrary(use);
        use.Tap(Key.Return);
        use.Seconds(0.5f);
    }
}
