/*
 * Starts the application with its screens on the recording library, then sends it events that
 * carry fewer bytes than their type needs. Each must end in a single warning that names the type,
 * with no message on the screen. The constructor does the start, and xUnit runs it anew for every
 * case.
 */
using Wheelhouse;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylBridgeEventType;

namespace App.Tests.Bridge;

/// <summary>What the started application makes of the bytes that the device library gives it.</summary>
public sealed class LibraryPayloadTests : BridgeTest
{
    public LibraryPayloadTests()
    {
        Start(Wired.Screens);
        Outside.Current.Device = Library;
        // The answer must be known before time runs on, because the application asks for it while
        // starting.
        Library.Known[new ZylBridgeEvent(NativeFunctions, (uint)ZylNativeFunctionKeys.NotchHeight).GetCode()] = BitConverter.GetBytes(44);
        Headless.Seconds(2);
    }

    [Theory]
    [InlineData(NativeFunctions, (uint)ZylNativeFunctionKeys.APPStatus, 0)]
    [InlineData(NativeFunctions, (uint)ZylNativeFunctionKeys.APPStatus, 3)]
    [InlineData(NativeFunctions, (uint)ZylNativeFunctionKeys.OpenFileDialog, 0)]
    [InlineData(AudioDataRecv, 0, 0)]
    [InlineData(VideoTransferSpeed, 0, 4)]
    [InlineData(GetValue, 0x05000001, 7)]
    public void What_is_too_short_is_dropped_with_a_warning(ZylBridgeEventType type, uint subType, int length)
    {
        Log.Clear();
        // The highest byte of the tag holds the data type, hence the shift by 56 bits.
        Library.Tell(new(type, subType), new byte[length], tag: (ulong)ZylBridgeDataType.Number << 56);
        Arrive();
        Headless.Run(2);
        Assert.StartsWith($"Warning: [VTL] {type}", Assert.Single(Log));
        Assert.Null(Toast.GetCurrentResidentMessage);
    }

    [Fact]
    public void The_start_asks_for_the_notch() => Assert.Equal(44, GlobeValue.NotchHeight);
}
