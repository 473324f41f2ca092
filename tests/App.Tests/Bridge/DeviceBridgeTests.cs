/*
 * Runs the device bridge against the recording library and checks its lifetime, the way events
 * reach registered handlers, and values that are read at once. Library.Tell only queues an event
 * for the library's own thread, so a test calls Library.Settle before it looks at what the
 * handlers did. Library.Sent returns the record of calls and empties it, so each look shows only
 * what is new.
 */
using System.Text;
using Wheelhouse;
using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.ZylBridgeEventType;

namespace App.Tests.Bridge;

public sealed class DeviceBridgeTests : BridgeTest
{
    sealed class Handler(List<string> calls, string name) : ZylEventHandler
    {
        public void OnEventCallback(ZylBridgeEvent e, ReadOnlySpan<byte> data, ulong tag)
        {
            // The text is taken out of the span here because the recording library overwrites that
            // memory with 0xFF once the callback returns. The lock is needed because this runs on
            // the library's thread, not on the test's.
            lock (calls) calls.Add($"{name} {e.Type} {e.SubType} {Encoding.UTF8.GetString(data)} {tag}");
            _ = Application.Current;   // the library's thread belongs to the application
            if (name == "broken") throw new InvalidOperationException(name);
        }
    }

    [Fact]
    public void The_library_lives_as_long_as_the_bridge()
    {
        var bridge = Root.Add<ZylDeviceBridge>();
        Assert.Equal(["create Vyrmek False", "initialize with 19 callbacks"], Library.Sent());
        Scene.Close();
        // After the scene is closed, a send leaves no trace in the library and a read gives an
        // empty text. The callbacks are taken back before the library is uninitialized, hence the
        // 0.
        bridge.SendEvent(new(StopVideo));
        Assert.Equal("", bridge.GetStringValueWithEvent(new(Security)));
        Assert.Equal(["uninitialize with 0 callbacks", "destroy"], Library.Sent());
        Assert.DoesNotContain(Log, line => line.StartsWith("Error"));
    }

    [Fact]
    public void A_library_that_cant_start_is_an_error_in_the_log()
    {
        ExpectErrors("Device bridge could not be initialized");
        // This must be set before the bridge is added, because adding it initializes the library
        // at once.
        Library.Starts = false;
        Root.Add<ZylDeviceBridge>();
        Assert.StartsWith("Error", Assert.Single(Log));
    }

    [Fact]
    public void Events_reach_the_handlers_of_their_type_in_order_and_none_stops_another()
    {
        ExpectErrors("No event callback found for SetValue");
        var bridge = Root.Add<ZylDeviceBridge>();
        Log.Clear();
        List<string> calls = [];
        Handler broken = new(calls, "broken"), other = new(calls, "other");
        // The broken handler is registered twice for GetValue but is expected only once in the
        // calls below.
        foreach (var handler in new[] { broken, other, broken }) bridge.RegisterEventHandler(handler, GetValue);
        bridge.RegisterEventHandler(other, LocalAblum);
        Library.Tell(new(GetValue, 7), "a"u8.ToArray(), 9);
        Library.Tell(new(LocalAblum, 8), "b"u8.ToArray());
        Library.Tell(new(StartVideo), "nobody minds"u8.ToArray());
        // Without a handler, StartVideo passes silently, but SetValue leaves an error with the
        // key's number in hexadecimal.
        Library.Tell(new(SetValue, 0x05000001), "nobody waits"u8.ToArray());
        Library.Settle();
        Assert.Equal(["broken GetValue 7 a 9", "other GetValue 7 a 9", "other LocalAblum 8 b 0"], calls);
        Assert.Equal("broken", Assert.Single(Errors).Message);
        Errors.Clear();
        string line = Assert.Single(Log);
        Assert.Matches("^Error.*SetValue.*5000001", line);

        calls.Clear();
        // No type is named, and the other handler keeps its registration for GetValue.
        bridge.UnregisterEventHandler(broken);
        Library.Tell(new(GetValue, 7), "c"u8.ToArray());
        Library.Settle();
        Assert.Equal(["other GetValue 7 c 0"], calls);
    }

    [Fact]
    public void An_unanswered_read_never_gives_an_earlier_answer()
    {
        var bridge = Root.Add<ZylDeviceBridge>();
        Library.Known[new ZylBridgeEvent(Security, (uint)ZylKeyChainIndex.ZylDspEncryptKey).GetCode()] = "secret ü\0more"u8.ToArray();
        // The bytes are read with the lowest first: 44 + 1 * 256 = 300.
        Library.Known[new ZylBridgeEvent(NativeFunctions, (uint)ZylNativeFunctionKeys.NotchHeight).GetCode()] = [44, 1, 0, 0];
        Assert.Equal("secret ü", ZylRoboSecurity.GetSecurityKeyByKeyChainIndex(ZylKeyChainIndex.ZylDspEncryptKey));
        // The library writes nothing for an unknown code and returns length 0, so text left from
        // the read before would show up here.
        Assert.Equal("", ZylRoboSecurity.GetSecurityKeyByKeyChainIndex(ZylKeyChainIndex.ZylDspEncryptVector));
        Assert.Equal(300, bridge.GetIntValueWithEvent(new(NativeFunctions, (uint)ZylNativeFunctionKeys.NotchHeight)));
        Assert.Equal(0, bridge.GetIntValueWithEvent(new(NativeFunctions, (uint)ZylNativeFunctionKeys.GetBrightness)));
    }
}
