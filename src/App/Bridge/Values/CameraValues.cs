namespace Wheelhouse.Bridge;

/// <summary>What the robot's camera is ready for.</summary>
public enum ZylCameraMode { TakePhoto, RecordVideo }

/// <summary>The sizes of photos, in pixels.</summary>
public enum ZylCameraPhotoSize { PhotoSize1920x1080, PhotoSize1280x720, PhotoSize2560x1440 }

/// <summary>Size and pictures a second of the robot's video.</summary>
public enum ZylCameraVideoFormat { VideoFormat1280x720_30fps, VideoFormat1920x1080_30fps }
