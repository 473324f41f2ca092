using System.Buffers.Binary;
using Wheelhouse.Frame;
using AlbumKey = Wheelhouse.Bridge.ZylLocalAblumKeys;

namespace Wheelhouse.Bridge;

/// <summary>
/// The album of photos and videos from the live picture. The device library takes them and writes the files;
/// what is in the album is seen, deleted and handed on here.
/// </summary>
public sealed class ZylLocalAlbumController : ZylEventHandler
{
    readonly ZylDeviceBridge bridge = ZylDeviceBridge.Instance;
    readonly string folder = Path.Combine(Common.GetPersistentDataPath, "Media") + Path.DirectorySeparatorChar;
    readonly string thumbnails;
    readonly Dictionary<string, Action<bool, string>> loading = [];

    public ZylLocalAlbumController()
    {
        thumbnails = Path.Combine(folder, "Thumb") + Path.DirectorySeparatorChar;
        bridge.SendEvent(Event(AlbumKey.Path), folder, 0);
        bridge.SendEvent(Event(AlbumKey.ThumbnailPath), thumbnails, 0);
        bridge.RegisterEventHandler(this, ZylBridgeEventType.NativeFunctions);
        bridge.RegisterEventHandler(this, ZylBridgeEventType.LocalAblum);
    }

    public void StartTakePhoto() => bridge.SendEvent(Event(AlbumKey.StartTakePhoto));

    /// <summary>Records until it is stopped, or the link to the robot is lost.</summary>
    public void StartRecording()
    {
        bridge.SendEvent(Event(AlbumKey.StartRecording));
        ZylCommandController.Instance.StartListeningOnKey(ZylKeys.ZylVyrmekSystemConnection, this, OnConnection, fetch: true);
    }

    public void StopRecording()
    {
        ZylCommandController.Instance.StopListening(ZylKeys.ZylVyrmekSystemConnection, this);
        bridge.SendEvent(Event(AlbumKey.StopRecording));
    }

    /// <summary>All photos and videos. Files that others put into the folder are left alone.</summary>
    public List<AlbumFileEntity> LoadAlbumFiles()
    {
        List<AlbumFileEntity> entries = [];
        if (!Directory.Exists(thumbnails)) return entries;
        foreach (string thumbnail in Directory.EnumerateFiles(thumbnails, "*.jpg"))
        {
            string name = Path.GetFileNameWithoutExtension(thumbnail);
            if (ZylLocalAlbumFile.Read(name) is not { } file) continue;
            bool isPhoto = file.Type == ZylLocalAlbumFile.Photo;
            var entry = new AlbumFileEntity(isPhoto, name, $"{folder}{name}{(isPhoto ? ".jpg" : ".mp4")}", thumbnail, file.Duration);
            if (isPhoto || File.Exists(entry.filePath) && file.Duration > 0) entries.Add(entry);
            else if (File.Exists(entry.filePath)) DeleteFiles([entry]);   // nothing was recorded
        }
        return entries;
    }

    /// <returns>The entries that could not be deleted.</returns>
    public List<AlbumFileEntity> DeleteFiles(IEnumerable<AlbumFileEntity> entries)
    {
        List<AlbumFileEntity> remaining = [];
        foreach (var entry in entries)
        {
            try
            {
                if (entry.filePath != "") File.Delete(entry.filePath);
                if (entry.thumbnailPath != "") File.Delete(entry.thumbnailPath);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                Debuger.LogError($"{entry.fileName} can't be deleted: {error.Message}");
                remaining.Add(entry);
            }
        }
        return remaining;
    }

    /// <summary>Fetches a photo of which there is only the small picture, and tells whether it came.</summary>
    public void LoadOrignalFile(AlbumFileEntity entry, Action<bool, string>? callback)
    {
        if (entry.fileName == "" || File.Exists(entry.filePath)) return;
        if (callback is not null) loading[entry.fileName] = callback;
        bridge.SendEvent(Event(AlbumKey.LoadOriginal), entry.fileName, 0);
    }

    /// <summary>Copies a file to where the user keeps pictures; a toast tells what became of it.</summary>
    public void SaveToLocalAlbum(AlbumFileEntity entry)
    {
        if (File.Exists(entry.filePath))
            bridge.SendEvent(new(ZylBridgeEventType.NativeFunctions, (uint)ZylNativeFunctionKeys.SaveToLocalAlbum), entry.filePath, 0);
        else OnShared(1);
    }

    public void OnEventCallback(ZylBridgeEvent e, ReadOnlySpan<byte> data, ulong tag)
    {
        if (e.Type == ZylBridgeEventType.NativeFunctions)
        {
            if (e.SubType != (uint)ZylNativeFunctionKeys.ShareFile) return;
            int result = BinaryPrimitives.ReadInt32LittleEndian(data);
            ZylThreading.DispatchOnMainThread(() => OnShared(result));
            return;
        }
        switch ((AlbumKey)e.SubType)
        {
            case AlbumKey.RecordTime when BinaryPrimitives.ReadInt64LittleEndian(data) is >= 0 and var time:
                ZylThreading.DispatchOnMainThread(() => EventMachine.SendEvent(CommonEventID.Event_RecordVideoTimeUpdate, (ulong)time));
                break;
            case AlbumKey.FetchThumbnailSuceed:
                ZylThreading.DispatchOnMainThread(() => EventMachine.SendEvent(CommonEventID.Event_FetchThumbnailSuceed));
                break;
            case AlbumKey.FetchOriginPhotoSucceed or AlbumKey.FetchOriginPhotoFailed:
                string name = data.Text();
                bool came = (AlbumKey)e.SubType == AlbumKey.FetchOriginPhotoSucceed;
                ZylThreading.DispatchOnMainThread(() => loading.GetValueOrDefault(name)?.Invoke(came, name));
                break;
        }
    }

    void OnConnection(ZylResult result)
    {
        if (result is { Succeeded: true, Value.BoolValue: false }) StopRecording();
    }

    static void OnShared(int result)
    {
        (string key, var sheme) = result switch
        {
            0 => ("media_toast_share_no_permission", ToastSheme.Error),
            1 => ("common_save_file_failed", ToastSheme.Error),
            2 => ("common_save_file_sucess", ToastSheme.Sucess),
            3 => ("media_save_sucess", ToastSheme.Sucess),
            _ => ("", ToastSheme.Normal),
        };
        if (key != "") Toast.MakeMessage(Languages.GetTextByKey(key), sheme);
    }

    static ZylBridgeEvent Event(AlbumKey key) => new(ZylBridgeEventType.LocalAblum, (uint)key);
}
