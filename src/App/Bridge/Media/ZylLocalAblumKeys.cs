namespace Wheelhouse.Bridge;

/// <summary>What is said about the album: the first six to the device library, the others by it.</summary>
public enum ZylLocalAblumKeys
{
    Path, ThumbnailPath, StartRecording, StopRecording, StartTakePhoto, LoadOriginal,
    FileUpdates, RecordTime, FetchThumbnailSuceed, FetchOriginPhotoSucceed, FetchOriginPhotoFailed,
}
