namespace Wheelhouse.Bridge;

/// <summary>Times as services give them.</summary>
public static class ZylHelper
{
    public static ulong UTCTimeFrom1970InSeconds => (ulong)Application.Current.Scene.Now.ToUnixTimeSeconds();
    public static ulong UTCTimeFrom1970InMilliseconds => (ulong)Application.Current.Scene.Now.ToUnixTimeMilliseconds();

    /// <summary>The time on this machine's clock so many seconds after 1970 began in Greenwich.</summary>
    public static DateTime DateTimeFromUTCTime(ulong seconds) => TimeZoneInfo.ConvertTime(
        DateTimeOffset.FromUnixTimeSeconds((long)seconds), Application.Current.Scene.Platform.Clock.LocalTimeZone).DateTime;
}
