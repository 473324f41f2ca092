/*
 * Starts the application with one configured host and walks through the values of ZylServerURL,
 * asking for the plain address and the one by language.
 */
using App.Tests.Frame;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylServerURL;
using static Wheelhouse.Frame.ZylLanguageType;

namespace App.Tests.Bridge;

public sealed class ServerURLTests : FrameTest
{
    [Fact]
    public void Every_address_is_one_and_its_host_is_configuration()
    {
        File.WriteAllText(PathOf("configuration.json"), """{"Hosts":{"repair":"repair.example"}}""");
        Start();
        foreach (var url in Enum.GetValues<ZylServerURL>())
        {
            string? address = ZylServerURLManager.GetURLString(url), page = ZylServerURLManager.GetURLStringWithLanguage(url, en);
            // Exclusive or: a value has either a plain address or a page by language, so exactly
            // one of the two calls may give null.
            Assert.True(address is null ^ page is null, $"{url}");
            Assert.StartsWith("https://", new Uri(address ?? page!).AbsoluteUri);
            Assert.Null(ZylServerURLManager.GetURLStringWithLanguage(url, de));
        }
        Assert.Equal("https://repair.example/repair/index/?lang=cn", ZylServerURLManager.GetURLStringWithLanguage(AfterSaleFixSupport, zh));
        // Japanese gets the English page, whereas German gave null above. The host keeps its
        // .invalid name because the configuration names only "repair".
        Assert.Equal("https://agreement.invalid/agreement/vyrmek/app-term-of-use-en.html",
            ZylServerURLManager.GetURLStringWithLanguage(UserCenterTermOfUse, ja));
    }
}
