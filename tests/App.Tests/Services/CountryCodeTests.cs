/*
 * Tests how the user's country is found and how coordinates are turned into a country code. Begin
 * starts the application with a chosen network answer and SIM card, and Country then reads the
 * code together with its source. Calling Begin again acts as a restart that keeps the last
 * country. The area tests use ZylAreaCodeGetter directly, on the packaged files or on damaged
 * copies in the test's folder.
 */
using System.Net;
using System.Text;
using App.Tests.Bridge;
using Wheelhouse;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Wheelhouse.Services;

namespace App.Tests.Services;

public sealed class CountryCodeTests : BridgeTest
{
    /// <summary>A web that gives every question the same answer.</summary>
    sealed class Web(string reply) : HttpMessageHandler
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop) =>
            Task.FromResult(new HttpResponseMessage(HttpStatusCode.OK) { Content = new StringContent(reply) });
    }

    /// <summary>Needs some time to find a place.</summary>
    sealed class Location(Func<double> time) : ILocationSensor
    {
        public bool On { get; private set; }
        /// <summary>
        /// Gives a place only while switched on and once the time has passed 3 seconds; until then
        /// null means that nothing is found yet. The place is the one that the table below gives to
        /// LU.
        /// </summary>
        public (float, float)? Place => On && time() > 3 ? (49.74f, 5.82f) : null;
        public void Start() => On = true;
        public void Stop() => On = false;
    }

    static string Packaged => Path.Combine(Common.GetStreamingAssetsPath, "CountryCode");

    static ZylCountryCodeManager Manager => ZylCountryCodeManager.defaultManager;

    static (string, ZylCountryCodeSource) Country => (Manager.CountryCode, Manager.Source);

    void Begin(string reply = "", string sim = "")
    {
        Start();
        Outside.Current.Device = Library;
        Outside.Current.Web = new Web(reply);
        // An empty reply also means being offline, so Begin() alone leaves neither the network nor
        // a SIM card to ask.
        Outside.Current.IsOnline = () => reply != "";
        var question = new ZylBridgeEvent(ZylBridgeEventType.NativeFunctions, (uint)ZylNativeFunctionKeys.CountryCodeFromSIM);
        Library.Known[question.GetCode()] = Encoding.UTF8.GetBytes(sim);
        Root.Add<ZylDeviceBridge>();
        Root.Add<ZylControllerManager>();
    }

    [Fact]
    public void The_best_source_wins_and_the_last_country_is_remembered()
    {
        Begin();
        // No source has answered, so the code counts as remembered.
        Assert.Equal(("US", ZylCountryCodeSource.LocalCache), Country);
        Headless.Seconds(2);

        Begin("""{"result":{"country_code":"FR"}}""");
        List<string> changes = [];
        Manager.OnCountryCodeChanged += changes.Add;
        Headless.Seconds(2);
        Assert.Equal(("FR", ZylCountryCodeSource.Network), Country);
        Assert.Equal(["FR"], changes);

        Begin("""{"result":{"country_code":"DE"}}""", sim: "CN");
        // Reads the scene's time at each question, so the sensor follows the application that was
        // just started.
        var location = new Location(() => Scene.Time);
        Outside.Current.Location = location;
        // The SIM card is known at once. The network's DE, which arrives within the next two
        // seconds, must not replace it.
        Assert.Equal(("CN", ZylCountryCodeSource.SIMCard), Country);
        Headless.Seconds(2);
        Assert.True(location.On);
        Assert.Equal(("CN", ZylCountryCodeSource.SIMCard), Country);
        // Now four seconds have passed and the sensor has its place. GPS outranks the SIM card,
        // and the sensor is switched off once it has served.
        Headless.Seconds(2);
        Assert.False(location.On);
        Assert.Equal(("LU", ZylCountryCodeSource.GPS), Country);

        Manager.ForceUpdateWithString("");
        Manager.ForceUpdateWithString("JP");
        // A country set by hand outranks even a place, so LU must not replace JP. It also outlasts
        // the restart below, but then as a remembered one.
        Manager.ForceUpdateWithLocation(49.74f, 5.82f);
        Headless.Run(2);
        Assert.Equal(("JP", ZylCountryCodeSource.Custom), Country);
        Begin();
        Assert.Equal(("JP", ZylCountryCodeSource.LocalCache), Country);
    }

    [Theory]
    [InlineData("<html>Welcome to our Wi-Fi</html>")]
    [InlineData("""{"result":"busy"}""")]
    [InlineData("""{"result":{"country_code":{}}}""")]
    [InlineData("""{"result":{"country_code":"nowhere"}}""")]
    public void Rubbish_changes_nothing_and_is_logged(string reply)
    {
        // "nowhere" is well-formed JSON and fails only as a country, so it doesn't cause the
        // network error that the other answers do.
        if (!reply.Contains("nowhere")) ExpectErrors("Get Country Code By Network Error");
        Begin(reply);
        // Touches the manager before the log is cleared, so that what its first use writes isn't
        // counted below.
        _ = Country;
        Log.Clear();
        Headless.Seconds(2);
        Assert.Equal(("US", ZylCountryCodeSource.LocalCache), Country);
        Assert.Single(Log, line => line.StartsWith("Error") || line.StartsWith("Warning"));
    }

    /// <summary>
    /// The rows for Schengen and Perl differ by only 0.003 degrees of latitude and 0.024 of
    /// longitude, so a search by the nearest large town would not be enough.
    /// </summary>
    [Theory]
    [InlineData(49.61f, 6.13f, "LU")]
    [InlineData(49.74f, 5.82f, "LU")]     // near Arlon, across the border
    [InlineData(49.47f, 6.363f, "LU")]    // Schengen, on the river's bank
    [InlineData(49.473f, 6.387f, "DE")]   // Perl, on the other one
    [InlineData(49.473f, 5.957f, "FR")]
    [InlineData(49.684f, 5.816f, "BE")]
    public void Towns_near_a_border_are_told_apart(float latitude, float longitude, string country) =>
        Assert.Equal(country, new ZylAreaCodeGetter(Packaged).getAreaCodeByGPS(latitude, longitude)?.ac);

    [Fact]
    public void Damaged_area_files_count_as_empty()
    {
        Directory.CreateDirectory(PathOf("ac"));
        // The folder holds no area files at all, which must give null and not throw.
        Assert.Null(new ZylAreaCodeGetter(Folder).getAreaCodeByGPS(49.74f, 5.82f));
        File.Copy(Path.Combine(Packaged, "city_list_w.txt"), PathOf("city_list_w.txt"));
        // Cuts 100 bytes off the end of Luxembourg's file. The point that gives LU with the whole
        // file must then fall back to the nearest city, which is in BE, with one warning.
        File.WriteAllBytes(PathOf("ac/lu_w.txt"), File.ReadAllBytes(Path.Combine(Packaged, "ac/lu_w.txt"))[..^100]);
        Log.Clear();
        Assert.Equal(new(AreaCodeGetterResult.RESULT_TYPE_NEAR_CITY, "BE"), new ZylAreaCodeGetter(Folder).getAreaCodeByGPS(49.74f, 5.82f));
        Assert.Single(Log, line => line.StartsWith("Warning: CountryCode:ac/lu_w.txt"));
    }

    [Fact]
    public void A_search_in_the_background_tells_only_who_still_waits()
    {
        List<string?> told = [];
        var getter = new ZylAreaCodeGetter(Packaged);
        getter.AddFirmwareUpgradeCfgCallback(found => told.Add(found?.ac));
        getter.GetAreaCodeByGPSAysn(49.61f, 6.13f);
        Headless.Run(2);
        getter.GetAreaCodeByGPSAysn(49.473f, 6.387f);
        // Removed before a frame has run, so the second search may finish but its DE has nobody
        // left to tell.
        getter.RemoveFirmwareUpgradeCfgCallback();
        Headless.Run(2);
        Assert.Equal(["LU"], told);
    }
}
