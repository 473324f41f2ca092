using System.Globalization;

namespace Wheelhouse.Frame;

/// <summary>How durations are written.</summary>
public static class TimeTexts
{
    /// <summary>Minutes and seconds, as in "03:07". The minutes go on beyond 59.</summary>
    public static string Clock(long seconds) => string.Create(CultureInfo.InvariantCulture, $"{seconds / 60:D2}:{seconds % 60:D2}");
}
