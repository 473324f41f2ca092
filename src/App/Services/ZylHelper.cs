namespace Wheelhouse.Services;

/// <summary>Times as services give them.</summary>
public static class ZylHelper
{
    public static ulong UTCTimeFrom1970InSeconds => (ulong)Application.Current.Scene.Now.ToUnixTimeSeconds();
    public static ulong UTCTimeFrom1970InMilliseconds => (ulong)Application.Current.Scene.Now.ToUnixTimeMilliseconds();

    /// <summary>The time on this machine's clock for a Unix time in seconds.</summary>
    public static DateTime DateTimeFromUTCTime(ulong seconds) => TimeZoneInfo.ConvertTime(
        DateTimeOffset.FromUnixTimeSeconds((long)seconds), Application.Current.Scene.Platform.Clock.LocalTimeZone).DateTime;
}
