/*
 * Holds one country code, which the saved value, the SIM card, the network, the location and the
 * user all offer through Update. Update compares ranks, so answers that arrive late and in any
 * order can't displace a better source. An accepted code that differs is saved for the next start
 * and announced.
 */
using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylCountryCodeSource;

namespace Wheelhouse.Bridge;

/// <summary>Knows the country that this machine is in, from the most trustworthy source that has spoken.</summary>
public sealed class ZylCountryCodeManager
{
    const string CacheKey = "kCountryCodeCacheKey";

    /// <summary>Seconds for which a place is waited for.</summary>
    const float Patience = 20;

    readonly Scene scene = Application.Current.Scene;
    readonly ZylAreaCodeGetter areas = new(Path.Combine(Common.GetStreamingAssetsPath, "CountryCode"));

    public static ZylCountryCodeManager defaultManager => Application.Current.Part<ZylCountryCodeManager>();

    /// <summary>Told of the new code, on the main thread.</summary>
    public event Action<string>? OnCountryCodeChanged;

    /// <summary>Two letters, as in "CN".</summary>
    public string CountryCode { get; private set; } = "US";

    public ZylCountryCodeSource Source { get; private set; } = Unknown;

    public ZylCountryCodeManager()
    {
        // Nobody can have subscribed to the event yet, so a code found during construction is seen
        // only by reading CountryCode.
        Update(ZylPlayerPrefs.GetString(CacheKey, CountryCode), LocalCache);
        var network = ZylNetworkManager.DefaultManager;
        network.OnReachabilityChanged += OnReachabilityChanged;
        OnReachabilityChanged(network.InternetReachable);
        scene.Tasks.Run(Locate());
        Debuger.Log("[VTL] Get Country Code By SIM Card...");
        Update(ZylControllerManager.Instance.GetNativeController().GetCountryCodeFromSIM(), SIMCard);
    }

    /// <summary>The user's own choice, which nothing else changes any more.</summary>
    public void ForceUpdateWithString(string code) => Update(code, Custom);

    /// <summary>Finds out in which country a place lies, given in degrees. Where both are 0 there is no place.</summary>
    public void ForceUpdateWithLocation(float latitude, float longitude)
    {
        if (Math.Abs(latitude) < 1e-6 && Math.Abs(longitude) < 1e-6) return;
        Debuger.Log("[VTL] Get Country Code By GPS...");
        // A null, when no country is found, is dropped by Update.
        scene.Work(() => areas.getAreaCodeByGPS(latitude, longitude), found => Update(found.Result, GPS));
    }

    void Update(string? code, ZylCountryCodeSource source)
    {
        // A lower enum value ranks higher. An equal one passes, so a second GPS place replaces the
        // first.
        if (string.IsNullOrEmpty(code) || source > Source) return;
        if (code.Length != 2 || !code.All(char.IsAsciiLetter))
        {
            Debuger.LogWarning($"[VTL] {source} gives no country code but \"{code}\"");
            return;
        }
        Debuger.Log($"[VTL] Country Code Updated By {source}: CountryCode = {code}");
        // Set before the comparison: when the SIM card confirms a cached "US", the rank rises
        // though nothing is saved or announced.
        Source = source;
        if (code == CountryCode) return;
        CountryCode = code;
        ZylPlayerPrefs.SetString(CacheKey, code);
        OnCountryCodeChanged?.Invoke(code);
    }

    void OnReachabilityChanged(bool reachable)
    {
        // Asks again each time the network returns, until a source ranking above the cache has
        // been accepted.
        if (!reachable || Source < LocalCache) return;
        Debuger.Log("[VTL] Get Country Code By Network...");
        var request = new HttpRequestMessage(HttpMethod.Get, ZylServerURLManager.GetURLString(ZylServerURL.CountryCode));
        ZylHttpService.Send(request, seconds: 5, reply =>
        {
            if (reply is { Error: null, Result: { Succeeded: true, Text: var text } }) Update(Read(text), Network);
        });
    }

    static string? Read(string reply)
    {
        // A missing path throws JsonException and a value that can't become a string
        // ArgumentException; both end as null, which leaves the code as it was.
        try { return (string?)JToken.Parse(reply).SelectToken("result.country_code", errorWhenNoMatch: true); }
        catch (Exception error) when (error is JsonException or ArgumentException)
        {
            Debuger.LogError($"[VTL] Get Country Code By Network Error: {error.Message}");
            return null;
        }
    }

    IEnumerator<Wait> Locate()
    {
        yield return Wait.EndOfFrame;   // by then the settings are read
        if (!SettingManager.GetValue<bool>("System", "GPS") || Outside.Current.Location is not { } location) yield break;
        location.Start();
        // Looks every half second, at most 40 times (20 / 0.5), and stops early once there is a
        // place.
        for (float left = Patience; left > 0 && location.Place is null; left -= 0.5f) yield return Wait.Seconds(0.5f);
        if (location.Place is var (latitude, longitude)) ForceUpdateWithLocation(latitude, longitude);
        location.Stop();
    }
}
