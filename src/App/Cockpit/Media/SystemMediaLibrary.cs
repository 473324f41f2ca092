/*
 * Runs the album while its module is active: start saves and changes the frame rate and
 * multi-touch, registers the bus handlers and lists the files, and stop undoes this. Listing and
 * deleting go through scene.Work, whose callbacks may arrive after stop, so they check the stopped
 * flag before touching the page. The page never calls this class directly; its requests arrive as
 * events with untyped arguments, and those of the wrong shape are ignored.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Cockpit.MediaLibraryEvent;

namespace Wheelhouse.Cockpit;

/// <summary>The module that shows the album. The page asks, and this alone touches the album's files.</summary>
public sealed class SystemMediaLibrary : ISystem
{
    const int FrameRate = 60;

    readonly Scene scene = Application.Current.Scene;
    readonly ZylLocalAlbumController album = ZylControllerManager.Instance.GetLocalAlbumController();
    int originFrameRate;
    bool multiTouchEnabledValue, stopped;

    public static bool isDateTimeEqual(DateTime one, DateTime other) => one.Date == other.Date;

    public void start()
    {
        // The loading display set up here is completed by OpenPage, once the listing has come
        // back.
        Loading.SetTipInfo(ModuleType.MT_MediaLibrary);
        (originFrameRate, multiTouchEnabledValue) = (scene.Platform.Window?.FrameRate ?? 0, scene.Input.MultiTouch);
        scene.Platform.Window?.FrameRate = FrameRate;
        scene.Input.MultiTouch = false;
        EventMachine.Register(Event_DeleteMedia, OnDeleteMedia);
        EventMachine.Register(Event_ShareMedia, OnShareMedia);
        EventMachine.Register(Event_LoadMedia, OnLoadMedia);
        LoadMediaDataToDataBase();
    }

    public void stop()
    {
        // Set first, so that a listing still under way can't open the page again after this.
        stopped = true;
        if (UIViewRoot.ViewIsExist(ModuleType.MT_MediaLibrary)) CommonEvents.CloseView(ModuleType.MT_MediaLibrary);
        EventMachine.Unregister(Event_DeleteMedia, OnDeleteMedia);
        EventMachine.Unregister(Event_ShareMedia, OnShareMedia);
        EventMachine.Unregister(Event_LoadMedia, OnLoadMedia);
        scene.Platform.Window?.FrameRate = originFrameRate;
        scene.Input.MultiTouch = multiTouchEnabledValue;
        MediaDataBase.Instance.Release();
    }

    void LoadMediaDataToDataBase()
    {
        // Read before the work starts, so that the work itself needs nothing from the scene's
        // platform.
        var zone = scene.Platform.Clock.LocalTimeZone;
        scene.Work(() => MediaDataBase.ByDay(album.LoadAlbumFiles().Select(record => MediaEntity.Of(record, zone))), OpenPage);
    }

    void OpenPage(Work<List<MediaDayList>> listing)
    {
        if (stopped) return;
        if (listing.Error is { } error)
        {
            Debuger.LogError($"The album can't be listed: {error.Message}");
            MediaTexts.Fail("media_library_toast_list_failed");
        }
        // A failed listing loads an empty album, so the page still opens and the loading display
        // still ends.
        MediaDataBase.Instance.Load(listing.Error is null ? listing.Result : []);
        CommonEvents.OpenView(ModuleType.MT_MediaLibrary);
        Loading.SetValue(1);
    }

    void OnDeleteMedia(object?[] args)
    {
        if (args is not [List<MediaEntity> asked]) return;
        // The list belongs to the sender, who may change it while the deletion runs; the copy
        // keeps the answer matched to the request.
        List<MediaEntity> entries = [.. asked];
        scene.Work(() => album.DeleteFiles(entries.Select(entry => entry.Record)).ToHashSet(), deleting =>
        {
            var remaining = deleting.Result;
            if (remaining.Count > 0) MediaTexts.Fail("media_library_toast_delete_failed");
            // DeleteFiles returns the records that are left, so the page hears only of those gone:
            // 5 asked and 2 left means 3 are sent.
            if (!stopped) EventMachine.SendEvent(Event_DeleteMediaUI, entries.FindAll(entry => !remaining.Contains(entry.Record)));
        });
    }

    void OnShareMedia(object?[] args)
    {
        if (args is [MediaEntity entry]) album.SaveToLocalAlbum(entry.Record);
    }

    void OnLoadMedia(object?[] args)
    {
        // A callback of another type becomes null here, and the file is still asked for.
        if (args is [MediaEntity entry, var callback]) album.LoadOrignalFile(entry.Record, callback as Action<bool, string>);
    }
}
