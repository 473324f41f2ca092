namespace Wheelhouse.Bridge;

/// <summary>The kinds of events between the application and the device library.</summary>
public enum ZylBridgeEventType
{
    // Keys of the robot, whose values are the subtypes. Requests are answered by an event of the same type and tag.
    SetValue = 0,
    GetValue = 1,
    /// <summary>Reads, at once, what the library itself remembers.</summary>
    GetAvailableValue = 2,
    PerformAction = 3,
    /// <summary>Asks for a key's new values, each of which then arrives as an event of this type.</summary>
    StartListening = 4,
    StopListening = 5,

    LocalAblum = 7,
    FirmwareUpgrade = 8,

    /// <summary>Where the link goes; subtypes are <see cref="ZylConnectionKeys"/>.</summary>
    Connection = 100,
    /// <summary>Reads a secret; subtypes are <see cref="ZylKeyChainIndex"/>.</summary>
    Security = 101,
    PrintLog = 200,

    StartVideo = 300,
    StopVideo = 301,
    Render = 302,
    /// <summary>
    /// Asks for the texture that shows the camera. It is told then and at every change, by its number in <see cref="ZylTextures"/>:
    /// {"Texture":1,"FrameWidth":1280,"FrameHeight":720}.
    /// </summary>
    GetNativeTexture = 303,
    /// <summary>Tells the bytes of video that arrived in the last second, as a 64-bit number.</summary>
    VideoTransferSpeed = 304,
    /// <summary>Tells what the microphone hears, as 32-bit floats: the number of the frame, then 960 samples at 48 kHz.</summary>
    AudioDataRecv = 305,
    VideoDataRecv = 306,

    /// <summary>The machine that the application runs on; subtypes are <see cref="ZylNativeFunctionKeys"/>.</summary>
    NativeFunctions = 500,
}
