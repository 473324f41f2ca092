namespace Wheelhouse.Bridge;

/// <summary>Times as services give them.</summary>
public static class ZylHelper
{
    /// <summary>The time on this machine's clock so many seconds after 1970 began in Greenwich.</summary>
    public static DateTime DateTimeFromUTCTime(ulong seconds) => TimeZoneInfo.ConvertTime(
        DateTimeOffset.FromUnixTimeSeconds((long)seconds), Application.Current.Scene.Platform.Clock.LocalTimeZone).DateTime;
}
