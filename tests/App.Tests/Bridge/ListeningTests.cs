/*
 * Puts the path from the library's thread to the listeners under load: many keys get a rising
 * number each round, while one more listener comes and goes. Each listener checks the order as it
 * hears a value, and the counts at the end show whether one was lost.
 */
using Wheelhouse.Bridge;

namespace App.Tests.Bridge;

public sealed class ListeningTests : BridgeTest
{
    /// <summary>
    /// Link is 50, so rounds 50, 100 and so on up to 500 are silent: 10 of them, which leaves 490
    /// values for each key.
    /// </summary>
    const int Keys = 80, Rounds = 500, Link = Rounds / 10;

    /// <summary>Hears one key and minds the order.</summary>
    sealed class Listener
    {
        public long Last { get; private set; }
        public int Count { get; private set; }

        public void Hear(ZylResult result)
        {
            // Last begins at 0 and rounds at 1, so a repeated or older value fails here. A gap
            // doesn't; only the final count shows it.
            Assert.True(result.Value!.LongValue > Last, $"{result.Key}: {result.Value} after {Last}");
            Last = result.Value.LongValue;
            Count = Count + 1;
        }
    }

    [Fact]
    public void Nothing_is_lost_or_out_of_order_while_listeners_come_and_go_and_the_link_drops()
    {
        Root.Add<ZylDeviceBridge>();
        var service = Root.Add<ZylCommandController>();
        ZylKeys[] keys = [.. Enum.GetValues<ZylKeys>().Where(key => ZylKeyHelper.HasAccessType(key, KeyAccessType.AccessType_Read)
            && ZylKeyHelper.GetKeyProperty(key)!.DataType == typeof(ZylLongParamValue)).Take(Keys)];
        Listener[] listeners = [.. keys.Select(_ => new Listener())];
        for (int i = 0; i < keys.Length; i++) service.StartListeningOnKey(keys[i], listeners[i], listeners[i].Hear);

        var passing = new Listener();
        for (int round = 1; round <= Rounds; round++)
        {
            if (round % Link == 0) continue;   // the link is down
            foreach (var key in keys)
            {
                uint value = ZylKeyHelper.GetKeyValueByKey(key);
                Library.Tell(new(ZylBridgeEventType.StartListening, value), ResultTests.Reply(value, $$"""{"value":{{round}}}"""));
            }
            if (round % 3 == 0) service.StartListeningOnKey(keys[0], passing, passing.Hear);
            // The passing listener starts in round 3, for example, and stops in round 5, so it can
            // hear round 4.
            if (round % 3 == 2) service.StopListening(passing);
            if (round % 3 != 0) Library.Settle();   // so that it surely hears some values, and misses some
            Headless.Run();
        }
        Arrive();
        Assert.All(listeners, listener => Assert.Equal(Rounds - 10, listener.Count));
        Assert.InRange(passing.Count, 1, listeners[0].Count - 1);
    }
}
