/*
 * Runs the album while its page is open: start changes the frame rate and touch settings,
 * subscribes to the page's requests and lists the files in the background. OpenPage then fills
 * MediaDataBase before it opens the view. Deleting and listing run as scene work, and their
 * results go back to the page as events. Work may finish after stop, so its callbacks check the
 * stopped flag before they touch the page.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Cockpit;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Media.MediaLibraryEvent;

namespace Wheelhouse.Media;

/// <summary>The module that shows the album. The page asks, and this alone touches the album's files.</summary>
public sealed class SystemMediaLibrary : ISystem
{
    const int FrameRate = 60;

    readonly Scene scene = Application.Current.Scene;
    readonly ZylLocalAlbumController album = ZylControllerManager.Instance.GetLocalAlbumController();
    readonly Subscriptions subscriptions = new(ControllerFactory.Current);

    /// <summary>The names of the videos that the page has been given, also of those deleted since.</summary>
    readonly HashSet<string> listedVideos = [];

    int originFrameRate;
    bool multiTouchEnabledValue, stopped, isListed, grewWhileListing;

    public static bool isDateTimeEqual(DateTime one, DateTime other) => one.Date == other.Date;

    public void start()
    {
        Loading.SetTipInfo(ModuleType.MT_MediaLibrary);
        // Kept for stop to put back, together with the touch setting, so both must be read before
        // they are overwritten below.
        originFrameRate = scene.Platform.Window?.FrameRate ?? 0;
        multiTouchEnabledValue = scene.Input.MultiTouch;
        scene.Platform.Window?.FrameRate = FrameRate;
        scene.Input.MultiTouch = false;
        subscriptions.Bus(Event_DeleteMedia, OnDeleteMedia);
        subscriptions.Bus(Event_ShareMedia, OnShareMedia);
        subscriptions.Bus(Event_LoadMedia, OnLoadMedia);
        subscriptions.Bus(CommonEventID.Event_FetchThumbnailSuceed, OnAlbumGrew);
        LoadMediaDataToDataBase();
    }

    public void stop()
    {
        // Set first, because a listing or deletion under way still calls back and must not open or
        // update a page that is gone.
        stopped = true;
        if (UIViewRoot.ViewIsExist(ModuleType.MT_MediaLibrary)) CommonEvents.CloseView(ModuleType.MT_MediaLibrary);
        subscriptions.Dispose();
        scene.Platform.Window?.FrameRate = originFrameRate;
        scene.Input.MultiTouch = multiTouchEnabledValue;
        MediaDataBase.Instance.Release();
    }

    void LoadMediaDataToDataBase() => scene.Work(() => MediaDataBase.ByDay(ReadEntries()), OpenPage);

    IEnumerable<MediaEntity> ReadEntries() =>
        album.LoadAlbumFiles().Select(record => MediaEntity.Of(record, scene.Platform.Clock.LocalTimeZone));

    void OpenPage(Work<List<MediaDayList>> listing)
    {
        if (stopped) return;
        if (listing.Error is { } error)
        {
            Debuger.LogError($"The album can't be listed: {error.Message}");
            MediaTexts.Fail("media_library_toast_list_failed");
        }
        // A failed listing loads an empty album, so the page still opens and the loading screen
        // still ends.
        MediaDataBase.Instance.Load(listing.Error is null ? listing.Result : []);
        // Must be filled before the first look for late videos, or else every listed video would
        // count as new.
        listedVideos.UnionWith(MediaDataBase.Instance.MediaEntities.Where(entry => !entry.isPic).Select(entry => entry.fileName));
        CommonEvents.OpenView(ModuleType.MT_MediaLibrary);
        Loading.SetValue(1);
        isListed = true;
        // The listing may have read the folder before the new file was there, so the album is read
        // once more.
        if (grewWhileListing) LookForLateVideos();
    }

    void OnAlbumGrew()
    {
        if (isListed) LookForLateVideos();
        else grewWhileListing = true;
    }

    /// <summary>Finishing a long video takes longer than the way from the cockpit to here, and it must not seem lost.</summary>
    void LookForLateVideos() => scene.Work(() => ReadEntries().Where(entry => !entry.isPic).ToList(), listing =>
    {
        // Add is true only for a name not seen before, so this both filters and remembers. With a
        // listed and a and b found, late holds b; the next look finds nothing new and sends no
        // event.
        if (listing.Error is { } error) Debuger.LogError($"The album can't be listed: {error.Message}");
        else if (!stopped && listing.Result.FindAll(video => listedVideos.Add(video.fileName)) is [_, ..] late)
            EventMachine.SendEvent(Event_AddMediaUI, late);
    });

    void OnDeleteMedia(List<MediaEntity> asked)
    {
        // The list can be the page's own selection, which MulDeleteFiles clears right after
        // sending it, while the deletion still runs.
        List<MediaEntity> entries = [.. asked];
        scene.Work(() => album.DeleteFiles(entries.Select(entry => entry.Record)).ToHashSet(), deleting =>
        {
            var remaining = deleting.Result;
            if (remaining.Count > 0) MediaTexts.Fail("media_library_toast_delete_failed");
            // Only entries whose files went leave the page. Of three asked for with one remaining,
            // two are sent, and the user is told of the failure besides.
            if (!stopped) EventMachine.SendEvent(Event_DeleteMediaUI, entries.FindAll(entry => !remaining.Contains(entry.Record)));
        });
    }

    void OnShareMedia(MediaEntity entry) => album.SaveToLocalAlbum(entry.Record);

    void OnLoadMedia(MediaEntity entry, Action<bool, string>? callback) => album.LoadOrignalFile(entry.Record, callback);
}
