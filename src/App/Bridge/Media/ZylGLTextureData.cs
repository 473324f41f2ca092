namespace Wheelhouse.Bridge;

/// <summary>What the device library tells of the texture that shows the camera.</summary>
sealed record ZylGLTextureData(long Texture, int FrameWidth, int FrameHeight);
