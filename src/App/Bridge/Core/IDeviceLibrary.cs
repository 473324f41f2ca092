namespace Wheelhouse.Bridge;

/// <summary>
/// The library that speaks with the robot. Codes are those of <see cref="ZylBridgeEvent"/>, a tag comes back with the reply.
/// It answers on a thread of its own, in order, and never inside a call.
/// </summary>
public interface IDeviceLibrary
{
    /// <summary>Whether the robot's motors make a noise of their own, in the room and in its live sound.</summary>
    bool IsAudible => true;

    /// <summary>
    /// Sets up the markers of a game and puts the robot on its start; <see cref="MarkerLayout.Usual"/> leaves the robot where it is.
    /// With a real robot the user does that.
    /// </summary>
    /// <param name="count">How many markers a race has; the other layouts ignore it.</param>
    void SetUpMarkers(MarkerLayout layout, int count = 0) { }

    void CreateDeviceBridge(string name, bool debuggable);
    bool DeviceBridgeInitialize();
    void DeviceBridgeUninitialze();
    void DestroyDeviceBridge();

    /// <summary>Sets who is called for one type of events; null for nobody.</summary>
    void BridgeSetEventCallback(ulong code, BridgeEventCallback? callback);

    /// <param name="record">The payload; empty for none.</param>
    void BridgeSendEvent(ulong code, ReadOnlySpan<byte> record, ulong tag);
    void BridgeSendEventWithString(ulong code, string text, ulong tag);
    void BridgeSendEventWithNumber(ulong code, ulong number, ulong tag);

    /// <summary>Answers at once, with a text of at most 2,047 bytes and a NUL or with a number.</summary>
    /// <returns>The bytes written; 0 for no answer.</returns>
    int BridgeReadValue(ulong code, Span<byte> answer);

    /// <summary>Draws the newest frame of the camera into its texture. Called on the main thread.</summary>
    void Render(int eventId);

    /// <summary>Gives <see cref="Render"/> to whoever draws, to be kept and called there.</summary>
    Action<int> GetRenderEventFunc() => Render;
}

/// <summary>Takes one event. The data, sound included, is valid during the call only.</summary>
public delegate void BridgeEventCallback(ulong code, ReadOnlySpan<byte> data, ulong tag);
