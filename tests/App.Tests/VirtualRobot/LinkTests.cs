/*
 * Checks how the link between application and robot comes up, breaks and returns, and what the
 * keys do meanwhile. Robot.Drop and Robot.Restore cut and mend it, and a second or two of running
 * lets the bridge notice. Values are heard in two ways: through Hear and Listen as lines of text,
 * and through Listener objects that only count. The class is itself an event handler, to catch the
 * firmware message that each new link brings.
 */
using System.Text;
using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.ZylKeys;

namespace App.Tests.Virtual;

/// <summary>
/// Tests of one collection don't run beside each other. That matters for the memory check, since
/// GC.GetTotalMemory counts the whole process.
/// </summary>
[Collection(nameof(Alone))]
public sealed class LinkTests : RobotTest, ZylEventHandler
{
    /// <summary>
    /// One drop in every 40 rounds, so ten in the 400.
    /// </summary>
    const int Rounds = 400, Drop = Rounds / 10;

    void ZylEventHandler.OnEventCallback(ZylBridgeEvent e, ReadOnlySpan<byte> data, ulong tag)
    {
        string text = Encoding.UTF8.GetString(data);
        // Only a text with the expected tag and a closing zero is shortened to "release". Anything
        // else enters Heard as it is and fails the comparison.
        lock (Heard) Heard.Add(text.Contains("<zyl>") && text.EndsWith('\0') ? "release" : text);
    }

    [Fact]
    public void A_new_link_tells_what_the_application_needs_in_the_right_order()
    {
        ZylDeviceBridge.Instance.RegisterEventHandler(this, ZylBridgeEventType.FirmwareUpgrade);
        ZylKeys[] any =
            [ZylCameraAntiFlicker, ZylVyrmekSystemCurrentHP, ZylVyrmekSystemTotalHP, ZylWiFiLinkMode, ZylVyrmekSystemConnection];
        // Registered in just the reverse of the order expected below, so that order can't come
        // from the registration. Before the link exists, only the connection itself has a value to
        // fetch.
        foreach (var key in any) Keys.StartListeningOnKey(key, this, Hear, fetch: true);
        Assert.Equal(["ZylVyrmekSystemConnection False"], Heard);
        Heard.Clear();
        string[] all =
        [
            "ZylVyrmekSystemConnection True", "ZylWiFiLinkMode 0", "ZylWiFiLinkMode 0",
            "ZylVyrmekSystemTotalHP 100", "ZylVyrmekSystemCurrentHP 100", "ZylCameraAntiFlicker 1",
        ];
        Headless.Seconds(1);
        Assert.Equal(["release", .. all], Heard);
        Assert.True(ZylConnectionController.Instance.IsDeviceConnected);

        Heard.Clear();
        Robot.Drop();
        Headless.Seconds(2);
        Assert.Equal(["ZylVyrmekSystemConnection False"], Listen());
        Robot.Restore();
        // The complete sequence has to come again, although no value has changed since the first
        // link.
        Assert.Equal(["release", .. all], Listen());
    }

    [Fact]
    public void Without_a_link_everything_is_answered_with_an_error()
    {
        Robot.Drop();
        Headless.Seconds(2);
        Keys.GetValueForKey(ZylVyrmekBatteryPowerPercent, Hear);
        Keys.SetValueForKey(ZylVyrmekSystemSpeakerVolumn, 35, Hear);
        Keys.performAction(ZylCameraStartShootPhoto, Hear);
        // The state of the connection is the one value that can still be read without a link; the
        // three calls before it are answered with error 1.
        Keys.GetValueForKey(ZylVyrmekSystemConnection, Hear);
        Assert.False(Keys.GetAvailableValueForKey(ZylVyrmekBatteryPowerPercent).Succeeded);
        Assert.Equal(
        [
            "ZylVyrmekBatteryPowerPercent 1", "ZylVyrmekSystemSpeakerVolumn 1", "ZylCameraStartShootPhoto 1",
            "ZylVyrmekSystemConnection False",
        ], Listen());
        Robot.Restore();
        // Still 60 and not 35: the refused setting was not kept for later.
        Assert.Equal(60, Keys.GetAvailableValueForKey(ZylVyrmekSystemSpeakerVolumn).Value!.LongValue);
    }

    [Fact]
    public void The_robot_is_only_at_its_own_address()
    {
        Headless.Seconds(1);
        void Send(ZylConnectionKeys word) => ZylDeviceBridge.Instance.SendEvent(new(ZylBridgeEventType.Connection, (uint)word));
        Send(ZylConnectionKeys.Close);
        Headless.Run();
        Assert.False(ZylConnectionController.Instance.IsDeviceConnected);
        ZylDeviceBridge.Instance.SendEvent(new(ZylBridgeEventType.Connection, (uint)ZylConnectionKeys.SetWiFiIP), "10.0.0.7", 0);
        Send(ZylConnectionKeys.Open);
        // Twice the time that a link usually gets here, so a connection that was merely slow would
        // be noticed.
        Headless.Seconds(2);
        Assert.False(ZylConnectionController.Instance.IsDeviceConnected);
    }

    /// <summary>Hears one key, minds the order and counts what is new.</summary>
    sealed class Listener
    {
        long last;

        public int Count { get; private set; }

        public void Hear(ZylResult result)
        {
            long now = result.Value!.LongValue;
            // An equal value may come again, for instance when a new link repeats it, but an older
            // one never may. Only a greater value raises Count.
            Assert.True(now >= last, $"{result.Key}: {now} after {last}");
            if (now > last) Count++;
            last = now;
        }
    }

    [Fact]
    public void Many_values_arrive_in_order_while_the_link_drops_and_nothing_is_left_behind()
    {
        Headless.Seconds(1);
        ZylKeys[] keys = [.. Enum.GetValues<ZylKeys>().Where(key => ZylKeyHelper.GetKeyProperty(key)?.DataType == typeof(ZylLongParamValue)
            && ZylKeyHelper.HasAccessType(key, KeyAccessType.AccessType_Read) && Keys.GetAvailableValueForKey(key).Succeeded)];
        Listener[] listeners = [.. keys.Select(_ => new Listener())];
        for (int i = 0; i < keys.Length; i++) Keys.StartListeningOnKey(keys[i], listeners[i], listeners[i].Hear);

        string ballast = new('x', 4000);
        long before = 0;
        for (int round = 1; round <= Rounds; round++)
        {
            // Cut before the push, so the first value of each block of 40 is lost. The second is
            // pushed while the link is still down and is told when it returns.
            if (round % Drop == 1) Robot.Drop();
            foreach (var key in keys) Robot.Push(key, $$"""{"value":{{round}},"more":"{{ballast}}"}""");
            // The second value since then is the first that is heard again
            if (round % Drop == 2) Robot.Restore();
            Headless.Run();
            // Measured after the first full block, when a drop and a return have already taken the
            // memory that they keep.
            if (round == Drop) before = GC.GetTotalMemory(forceFullCollection: true);
        }
        // One value is lost per drop: 400 - 400 / 40 = 390 are heard.
        Assert.All(listeners, listener => Assert.Equal(Rounds - Rounds / Drop, listener.Count));
        long all = Rounds * keys.Length * ballast.Length;
        // Memory may shrink by any amount but grow by only a tenth of the ballast's length in all
        // rounds. Keeping the pushed texts would go far beyond that.
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - before, long.MinValue, all / 10);
    }
}
