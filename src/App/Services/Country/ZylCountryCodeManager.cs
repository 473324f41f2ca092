using System.Globalization;

namespace Wheelhouse.Services;

/// <summary>Knows the country that this machine is in, from the most trustworthy source that has spoken.</summary>
public sealed class ZylCountryCodeManager
{
    readonly ZylContryCodeContext mContext = new();

    public static ZylCountryCodeManager defaultManager => Application.Current.Part<ZylCountryCodeManager>();

    /// <summary>Told of the new code, on the main thread.</summary>
    public event Action<string>? OnCountryCodeChanged
    {
        add => mContext.OnCountryCodeChanged += value;
        remove => mContext.OnCountryCodeChanged -= value;
    }

    /// <summary>Two letters, as in "CN".</summary>
    public string CountryCode => mContext.CountryCode;

    public ZylCountryCodeSource Source => mContext.Source;

    /// <summary>The user's own choice, which nothing else changes any more.</summary>
    public void ForceUpdateWithString(string code) => mContext.UpdateCountryCode(code, ZylCountryCodeSource.Custom);

    /// <summary>Finds out in which country a place lies, given in degrees. Where both are 0 there is no place.</summary>
    public void ForceUpdateWithLocation(float latitude, float longitude) => mContext.LookUp(new(latitude, longitude));

    /// <summary>The name of the country with a two-letter code; "Unknown" when there is none.</summary>
    public static string NameOf(string code)
    {
        try { return new RegionInfo(code).DisplayName; }
        catch (ArgumentException) { return "Unknown"; }
    }
}
