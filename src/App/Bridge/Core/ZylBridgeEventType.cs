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
    /// <summary>From then on each new value arrives as an event of this type.</summary>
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
    /// <summary>Asks for the texture that shows the camera. It is told again whenever it changes.</summary>
    GetNativeTexture = 303,
    /// <summary>The bytes of video that arrive in a second.</summary>
    VideoTransferSpeed = 304,
    AudioDataRecv = 305,
    VideoDataRecv = 306,

    /// <summary>The machine that the application runs on; subtypes are <see cref="ZylNativeFunctionKeys"/>.</summary>
    NativeFunctions = 500,
}
