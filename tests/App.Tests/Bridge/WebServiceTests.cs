/*
 * Checks two helpers that depend on the running application: the conversion of UTC seconds to
 * local time, which uses the application's clock, and the table of web addresses, whose hosts can
 * be set in configuration.json.
 */
using App.Tests.Frame;
using Wheelhouse;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylServerURL;
using static Wheelhouse.Frame.ZylLanguageType;

namespace App.Tests.Bridge;

public sealed class WebServiceTests : FrameTest
{
    sealed class BerlinClock : TimeProvider
    {
        /// <summary>
        /// Berlin is one hour ahead of UTC in winter and two in summer, so a fixed offset would
        /// fail one of the two dates.
        /// </summary>
        public override TimeZoneInfo LocalTimeZone { get; } = TimeZoneInfo.FindSystemTimeZoneById("Europe/Berlin");
    }

    [Fact]
    public void A_time_is_right_in_summer_and_in_winter()
    {
        // DateTimeFromUTCTime is given no clock, so the application must exist first. Both numbers
        // are noon UTC, expected as 13:00 and 14:00.
        _ = new Application(new(new() { Fonts = Scene.Platform.Fonts, Clock = new BerlinClock() }), Folder);
        Assert.Equal(new(2026, 1, 15, 13, 0, 0), ZylHelper.DateTimeFromUTCTime(1768478400));
        Assert.Equal(new(2026, 7, 15, 14, 0, 0), ZylHelper.DateTimeFromUTCTime(1784116800));
    }

    [Fact]
    public void Every_address_is_one_and_its_host_is_configuration()
    {
        File.WriteAllText(PathOf("configuration.json"), """{"Hosts":{"repair":"repair.example"}}""");
        Start();
        foreach (var url in Enum.GetValues<ZylServerURL>())
        {
            string? address = ZylServerURLManager.GetURLString(url), page = ZylServerURLManager.GetURLStringWithLanguage(url, en);
            // Exactly one of the two calls may answer for a value; the check below relies on this
            // when it takes whichever is not null.
            Assert.True(address is null ^ page is null, $"{url}");
            Assert.StartsWith("https://", new Uri(address ?? page!).AbsoluteUri);
            Assert.Null(ZylServerURLManager.GetURLStringWithLanguage(url, de));
        }
        // Chinese is asked for as zh but written as "cn" in the address.
        Assert.Equal("https://repair.example/repair/index/?lang=cn", ZylServerURLManager.GetURLStringWithLanguage(AfterSaleFixSupport, zh));
        Assert.Equal("https://agreement.invalid/agreement/vyrmek/app-term-of-use-en.html",
            ZylServerURLManager.GetURLStringWithLanguage(UserCenterTermOfUse, ja));
    }
}
