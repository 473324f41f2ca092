using System.Buffers.Binary;
using Wheelhouse.Frame;
using static System.Environment;
using AlbumKey = Wheelhouse.Bridge.ZylLocalAblumKeys;

namespace Wheelhouse.Bridge;

/// <summary>
/// The album of photos and videos from the live picture. The device library takes them and writes the files;
/// what is in the album is seen, deleted and handed on here.
/// </summary>
public sealed class ZylLocalAlbumController : ZylEventHandler
{
    readonly ZylDeviceBridge mBridge = ZylDeviceBridge.Instance;
    readonly string mBaseFile = Path.Combine(Common.GetPersistentDataPath, "Media") + Path.DirectorySeparatorChar;
    readonly string mThumbnailFile;
    readonly Dictionary<string, Action<bool, string>> mFetchOriginPhotoCallbackDictionary = [];

    public ZylLocalAlbumController()
    {
        mThumbnailFile = Path.Combine(mBaseFile, "Thumb") + Path.DirectorySeparatorChar;
        mBridge.SendEvent(Event(AlbumKey.Path), mBaseFile, 0);
        mBridge.SendEvent(Event(AlbumKey.ThumbnailPath), mThumbnailFile, 0);
        mBridge.RegisterEventHandler(this, ZylBridgeEventType.NativeFunctions);
        mBridge.RegisterEventHandler(this, ZylBridgeEventType.LocalAblum);
    }

    public void StartTakePhoto() => mBridge.SendEvent(Event(AlbumKey.StartTakePhoto));

    /// <summary>Records until it is stopped, or the link to the robot is lost.</summary>
    public void StartRecording()
    {
        mBridge.SendEvent(Event(AlbumKey.StartRecording));
        ZylCommandController.Instance.StartListeningOnKey(ZylKeys.ZylVyrmekSystemConnection, this, OnConnection, fetch: true);
    }

    public void StopRecording()
    {
        ZylCommandController.Instance.StopListening(ZylKeys.ZylVyrmekSystemConnection, this);
        mBridge.SendEvent(Event(AlbumKey.StopRecording));
    }

    /// <summary>All photos and videos. Files that others put into the folder are left alone.</summary>
    public List<AlbumFileEntity> LoadAlbumFiles()
    {
        List<AlbumFileEntity> entries = [];
        if (!Directory.Exists(mThumbnailFile)) return entries;
        foreach (string thumbnail in Directory.EnumerateFiles(mThumbnailFile, "*.jpg"))
        {
            if (ZylLocalAlbumFile.Read(Path.GetFileNameWithoutExtension(thumbnail)) is not { } file) continue;
            bool isPhoto = file.Type == ZylLocalAlbumFile.Photo;
            string original = $"{mBaseFile}{file.FileName}{(isPhoto ? ".jpg" : ".mp4")}";
            var entry = new AlbumFileEntity(isPhoto, file.FileName, original, thumbnail, file.Duration);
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
                if (Path.Exists(entry.filePath)) File.Delete(entry.filePath);
                if (Path.Exists(entry.thumbnailPath)) File.Delete(entry.thumbnailPath);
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
        if (callback is not null) mFetchOriginPhotoCallbackDictionary[entry.fileName] = callback;
        mBridge.SendEvent(Event(AlbumKey.LoadOriginal), entry.fileName, 0);
    }

    /// <summary>Copies a file to where the user keeps pictures; a toast tells what became of it.</summary>
    public void SaveToLocalAlbum(AlbumFileEntity entry) => HandOver(entry, ZylNativeFunctionKeys.SaveToLocalAlbum);

    /// <summary>Hands a file to the user to pass on; a toast tells what became of it.</summary>
    public void ShareFile(AlbumFileEntity entry) => HandOver(entry, ZylNativeFunctionKeys.ShareFile);

    /// <summary>Hands a photo or a video over. Without the original it fails: the small picture must not pass for the photo.</summary>
    void HandOver(AlbumFileEntity entry, ZylNativeFunctionKeys function)
    {
        if (File.Exists(entry.filePath)) mBridge.SendEvent(new(ZylBridgeEventType.NativeFunctions, (uint)function), entry.filePath, 0);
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
            case AlbumKey.FileUpdates when !data.IsEmpty:
                Debuger.Log($"download call back fileName: {data.StringFromPtr()}");
                break;
            case AlbumKey.RecordTime when BinaryPrimitives.ReadInt64LittleEndian(data) is >= 0 and var time:
                Report($"ZylLocalAblumKeys.RecordTime:{time}",
                    () => EventMachine.SendEvent(CommonEventID.Event_RecordVideoTimeUpdate, (ulong)time));
                break;
            case AlbumKey.FetchThumbnailSuceed:
                Report("FetchThumbnailSuceed: true", static () => EventMachine.SendEvent(CommonEventID.Event_FetchThumbnailSuceed));
                break;
            case AlbumKey.FetchOriginPhotoSucceed or AlbumKey.FetchOriginPhotoFailed when !data.IsEmpty:
                string name = data.StringFromPtr();
                bool came = (AlbumKey)e.SubType == AlbumKey.FetchOriginPhotoSucceed;
                Report($"FetchOriginPhoto result: {came}",
                    () => mFetchOriginPhotoCallbackDictionary.GetValueOrDefault(name)?.Invoke(came, name));
                break;
        }
    }

    static void Report(string line, Action then) => ZylThreading.DispatchOnMainThread(() =>
    {
        Debuger.Log(line);
        then();
    });

    void OnConnection(ZylResult result)
    {
        if (result is { Succeeded: true, Value.BoolValue: false }) StopRecording();
    }

    static void OnShared(int result)
    {
        switch (result)
        {
            case 0: Toast.Tell("media_toast_share_no_permission", ToastSheme.Error); break;
            case 1: Toast.MakeDirectMessage(Languages.GetTextByKey("common_save_file_failed"), ToastSheme.Error); break;
            case 2: Toast.MakeDirectMessage(Saved("common_save_file_sucess", SpecialFolder.MyDocuments), ToastSheme.Sucess); break;
            case 3: Toast.MakeMessage(Saved("media_save_sucess", SpecialFolder.MyPictures), ToastSheme.Sucess); break;
            case 4: Toast.Tell("media_no_ffmpeg_toast", ToastSheme.Error); break;
        }
    }

    /// <summary>Names the user's folder as it is called on this computer.</summary>
    static string Saved(string key, SpecialFolder folder) =>
        Languages.GetTextByKey(key).Replace("{0}", Path.GetFileName(GetFolderPath(folder, SpecialFolderOption.DoNotVerify)));

    static ZylBridgeEvent Event(AlbumKey key) => new(ZylBridgeEventType.LocalAblum, (uint)key);
}
