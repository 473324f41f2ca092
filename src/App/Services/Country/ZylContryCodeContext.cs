/*
 * Holds one country code and the rank of the source that gave it. The constructor takes the cached
 * code first, then asks the network, starts the wait for a place and reads the SIM card. Answers
 * may come in any order, since all pass through UpdateCountryCode, which drops those of a lower
 * rank than the present one.
 */
using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Services.ZylCountryCodeSource;

namespace Wheelhouse.Services;

/// <summary>Asks every source for <see cref="ZylCountryCodeManager"/>, and keeps the answer of the most trustworthy one.</summary>
sealed class ZylContryCodeContext
{
    const string kCountryCodeCacheKey = "kCountryCodeCacheKey";

    /// <summary>Seconds for which a place is waited for.</summary>
    const float Patience = 20;

    readonly CoroutineTool mCoroutineTool = CoroutineTool.CreateCoroutineTool(nameof(ZylContryCodeContext));
    readonly ZylAreaCodeGetter mAreaCodeGetter = new();

    public event Action<string>? OnCountryCodeChanged;

    public string CountryCode { get; private set; } = "US";
    public ZylCountryCodeSource Source { get; private set; } = Unknown;

    public ZylContryCodeContext()
    {
        // With nothing cached this passes the default "US", which raises Source to LocalCache but
        // is neither stored nor announced.
        UpdateCountryCode(ZylPlayerPrefs.GetString(kCountryCodeCacheKey, CountryCode), LocalCache);
        var network = ZylNetworkManager.DefaultManager;
        network.OnReachabilityChanged += OnReachabilityChanged;
        OnReachabilityChanged(network.InternetReachable);
        mCoroutineTool.Run(Locate());
        Debuger.Log("[VTL] Get Country Code By SIM Card...");
        UpdateCountryCode(ZylControllerManager.Instance.GetNativeController().GetCountryCodeFromSIM(), SIMCard);
    }

    public void LookUp(ZylGPSLocation location)
    {
        if (!location.IsValid) return;
        Debuger.Log("[VTL] Get Country Code By GPS...");
        Debuger.Log(FormattableString.Invariant($"[VTL] Get Location: {{{location.Latitude}, {location.Longitude}}}"));
        mCoroutineTool.RunWork(() => mAreaCodeGetter.getAreaCodeByGPS(location.Latitude, location.Longitude),
            found => UpdateCountryCode(found.Result?.ac, GPS));
    }

    /// <summary>
    /// A lower enum value ranks higher, and an equal one may replace its own answer: after SIMCard
    /// (2), Network (3) is dropped but GPS (1) is taken.
    /// </summary>
    public void UpdateCountryCode(string? code, ZylCountryCodeSource source)
    {
        if (string.IsNullOrEmpty(code) || source > Source) return;
        if (code.Length != 2 || !code.All(char.IsAsciiLetter))
        {
            Debuger.LogWarning($"[VTL] {source} gives no country code but \"{code}\"");
            return;
        }
        Debuger.Log($"[VTL] Country Code Updated By {source}: CountryCode = {code}");
        // Set even if the code stays the same, so that a better source confirming "US" shuts out a
        // later, weaker answer.
        Source = source;
        if (code == CountryCode) return;
        CountryCode = code;
        ZylPlayerPrefs.SetString(kCountryCodeCacheKey, code);
        OnCountryCodeChanged?.Invoke(code);
    }

    void OnReachabilityChanged(bool reachable)
    {
        // Asks only while Source is LocalCache or Unknown. A failed request leaves it so, and the
        // next return of the network asks again.
        if (!reachable || Source < LocalCache) return;
        Debuger.Log("[VTL] Get Country Code By Network...");
        string? address = ZylServerURLManager.defaultManager.GetURLString(ZylServerURL.CountryCode, debug: false);
        ZylHttpService.Send(new(HttpMethod.Get, address), seconds: 5, reply =>
        {
            if (reply is { Error: null, Result: { Succeeded: true, Text: var text } }) UpdateCountryCode(Read(text), Network);
        });
    }

    static string? Read(string reply)
    {
        // A missing path throws a JsonException, and an object or array in its place an
        // ArgumentException from the cast; a JSON null comes back as null, which UpdateCountryCode
        // ignores.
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
        if (!UserSettings.GPS.Value || Outside.Current.Location is not { } location) yield break;
        location.Start();
        // Looks every half second, at most 40 times, and ends early once there is a place.
        for (float left = Patience; left > 0 && location.Place is null; left -= 0.5f) yield return Wait.Seconds(0.5f);
        if (location.Place is var (latitude, longitude)) LookUp(new(latitude, longitude));
        location.Stop();
    }
}
