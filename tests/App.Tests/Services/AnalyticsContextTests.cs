/*
 * Checks which calls the analytics context makes to its library over a whole life, from Initialize
 * to Uninitialize. A proxy takes the library's place and writes each call down as text; the test
 * then changes one thing at a time, lets time pass and compares the text. The cases build on each
 * other, so their order is part of the test.
 */
using System.Reflection;
using App.Tests.Frame;
using Wheelhouse;
using Wheelhouse.Accounts;
using Wheelhouse.Frame;
using Wheelhouse.Services;
using Wheelhouse.Usage;

namespace App.Tests.Services;

public sealed class AnalyticsContextTests : FrameTest
{
    /// <summary>Writes down each call to the library as its name and its arguments.</summary>
    public class Recorder : DispatchProxy
    {
        public List<string> Calls { get; } = [];

        protected override object? Invoke(MethodInfo? method, object?[]? args)
        {
            // Cuts the nine letters of "Analytics" off the method's name and appends the
            // arguments, so AnalyticsStopUpload becomes "StopUpload". A method whose name is
            // shorter than that would throw here.
            Calls.Add(string.Join(' ', [method!.Name["Analytics".Length..], .. args!]));
            return null;
        }
    }

    readonly IAnalyticsLibrary library = DispatchProxy.Create<IAnalyticsLibrary, Recorder>();

    /// <summary>
    /// The cast holds because DispatchProxy.Create returns an object that derives from Recorder as
    /// well as implementing the interface.
    /// </summary>
    List<string> Calls => ((Recorder)library).Calls;

    [Fact]
    public void The_library_is_kept_informed_from_its_start_to_its_end_and_the_token_is_never_logged()
    {
        Start(Wired.Whole);
        Headless.Seconds(4);
        var context = new ZurAzeraruduContext(library);
        string token = AccountManager.Instance.GetCurrentToken()!;
        context.Initialize();
        Assert.StartsWith("Initialize", Calls[0]);
        Assert.Contains($"SetUserToken {token}", Calls);
        Assert.True(context.mCommonInfo.Valid);

        var countries = ZylCountryCodeManager.defaultManager;
        void Count() => context.AddAnalytics("photo", new Dictionary<string, string> { ["size"] = "4" }, ZurAzeraruduType.Statistics);
        (Action Change, string Told)[] cases =
        [
            (context.Initialize, ""),
            (() => Outside.Current.IsOnline = () => true, "StartUploadWithTimeInterval 20 20"),
            (() => Outside.Current.IsOnline = () => false, "StopUpload"),
            (() => countries.ForceUpdateWithString("QQ"), "SetCountryInfo Unknown QQ"),
            (() => Languages.SetCurrentLanguageType(ZylLanguageType.de), "SetAppLanguage de"),
            (Count, """Add photo {"size":"4"} Statistics"""),
            (context.Uninitialize, "Uninitialize"),
            (Count, ""),
            (() => countries.ForceUpdateWithString("FR"), ""),
            (() => Outside.Current.IsOnline = () => true, ""),
        ];
        // An empty text means that no call may be made: a second Initialize is silent, and so is
        // everything after Uninitialize, even a new country or a return to the network.
        foreach (var (change, told) in cases)
        {
            Calls.Clear();
            change();
            // The context needs time to notice a change such as the network coming back, so the
            // calls are read only after this wait.
            Headless.Seconds(1.2f);
            Assert.Equal(told, string.Join('|', Calls));
        }
        Assert.DoesNotContain(Log, line => line.Contains(token));
    }
}
