/*
 * Checks what the network manager knows of the Wi-Fi network and of the internet. Names come from
 * the library as events, while reachability comes from a web request that goes to a replaceable
 * handler. Both end in events that the constructor's listeners write to one list, which Heard
 * returns and empties. The list therefore shows the order of changes as well as the changes.
 */
using System.Net;
using Wheelhouse;
using Wheelhouse.Bridge;
using Wheelhouse.Services;

namespace App.Tests.Bridge;

public sealed class NetworkManagerTests : BridgeTest
{
    /// <summary>An internet that can be cut.</summary>
    sealed class Internet : HttpMessageHandler
    {
        public List<string> Requests { get; } = [];
        /// <summary>
        /// Null stands for a cut connection: the request then throws instead of giving a status.
        /// </summary>
        public HttpStatusCode? Reply { get; set; } = HttpStatusCode.OK;

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop)
        {
            Requests.Add($"{request.Method} {request.RequestUri}");
            return Reply is { } status ? Task.FromResult(new HttpResponseMessage(status)) : throw new HttpRequestException("cut");
        }
    }

    readonly Internet internet = new();
    readonly List<string> heard = [];
    readonly ZylNetworkManager network;
    bool online;

    public NetworkManagerTests()
    {
        Outside.Current.Web = internet;
        // The function reads the field at each call, so a test can go online or offline at any
        // moment.
        Outside.Current.IsOnline = () => online;
        Root.Add<ZylDeviceBridge>();
        // Emptied before the manager is first used, so that the two questions it sends are still
        // in the record for the test of the names.
        Library.Sent();
        network = ZylNetworkManager.DefaultManager;
        network.OnSSIDChanged += ssid => heard.Add($"{ssid ?? "none"} at {network.BSSID ?? "none"}");
        network.OnReachabilityChanged += reachable => heard.Add($"reachable {reachable}");
    }

    void Tell(ZylNativeFunctionKeys function, string text) => Library.Tell(new(ZylBridgeEventType.NativeFunctions, (uint)function), text);

    string[] Heard()
    {
        string[] events = [.. heard];
        heard.Clear();
        return events;
    }

    [Fact]
    public void The_networks_name_is_asked_for_and_its_changes_are_told()
    {
        Assert.Equal(["NativeFunctions 0 #0", "NativeFunctions 1 #0"], Library.Sent());
        // The repeated name is no change, and an empty one is told as null.
        foreach (string ssid in new[] { "Home", "Home", "" }) Tell(ZylNativeFunctionKeys.WiFiSSID, ssid);
        // Both separators are accepted, and each part becomes two small hexadecimal digits. This
        // address comes last, but both changes of the name already see it.
        Tell(ZylNativeFunctionKeys.WiFiBSSID, "0:1A:2b-3-4:5");
        Arrive();
        Assert.Equal(["Home at 00:1a:2b:03:04:05", "none at 00:1a:2b:03:04:05"], Heard());
        // Too few parts, a part that isn't hexadecimal, one above FF and an empty text all give
        // null instead of keeping the last good address.
        foreach (string bssid in new[] { "1:2:3:4:5", "1:2:3:4:5:x", "1:2:3:4:5:100", "" })
        {
            Tell(ZylNativeFunctionKeys.WiFiBSSID, bssid);
            Arrive();
            Assert.Null(network.BSSID);
        }
    }

    [Fact]
    public void The_internet_is_tested_whenever_the_network_may_have_changed()
    {
        online = true;
        Tell(ZylNativeFunctionKeys.WiFiSSID, "Home");
        Arrive();
        Headless.Run();
        Assert.Equal(["Home at none", "reachable True"], Heard());
        Assert.Equal(["GET https://location.invalid/api/v2/geocoder_service/geoip"], internet.Requests);
        Assert.False(network.NetworkTesting);

        // The name stays the same, but each event tests the internet again. Beginning from
        // reachable, the first reply changes nothing, the cut gives False, OK gives True, and
        // BadGateway counts as unreachable.
        foreach (var reply in new HttpStatusCode?[] { HttpStatusCode.OK, null, HttpStatusCode.OK, HttpStatusCode.BadGateway })
        {
            internet.Reply = reply;
            Tell(ZylNativeFunctionKeys.WiFiSSID, "Home");
            Arrive();
            Headless.Run();
        }
        Assert.Equal(["reachable False", "reachable True", "reachable False"], Heard());
    }

    [Fact]
    public void Services_on_this_machine_will_do()
    {
        Outside.Current.Web = new LocalServices(new CountryService("US"));
        online = true;
        // No network event is sent here: the manager finds out by itself as time passes.
        Headless.Seconds(1.1f);
        Assert.Equal(["reachable True"], Heard());
    }

    [Fact]
    public void Going_offline_or_to_the_background_ends_it()
    {
        online = true;
        // The name was already missing, so no change of it is told, but the internet is tested all
        // the same.
        Tell(ZylNativeFunctionKeys.WiFiSSID, "");   // there is a cable
        Arrive();
        Headless.Run();
        Assert.Equal(["reachable True"], Heard());
        online = false;
        Headless.Seconds(1);
        Assert.Equal(["reachable False"], Heard());
        online = true;
        Headless.Seconds(1.1f);
        Library.Tell(new(ZylBridgeEventType.NativeFunctions, (uint)ZylNativeFunctionKeys.APPStatus), [0, 0, 0, 0]);
        Arrive();
        Assert.Equal(["reachable True", "reachable False"], Heard());
        // Going to the background takes back the reachable state and leaves the manager marked as
        // testing.
        Assert.True(network.NetworkTesting);
    }
}
