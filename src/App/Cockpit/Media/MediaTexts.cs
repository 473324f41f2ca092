using System.Globalization;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>How times, numbers and messages are written around photos and videos.</summary>
static class MediaTexts
{
    /// <summary>The time of a running recording, whose minutes go on beyond 59.</summary>
    public static string Timer(long seconds) => string.Create(CultureInfo.InvariantCulture, $"{seconds / 60:D2}:{seconds % 60:D2}");

    /// <summary>A length or a place in a video, without whole hours.</summary>
    public static string Length(double seconds) => Timer((long)seconds % 3600);

    public static string WithNumber(string key, int number) =>
        Languages.GetTextByKey(key).Replace("XXX", number.ToString(CultureInfo.InvariantCulture));

    public static void Warn(string key) => Toast.MakeMessage(Languages.GetTextByKey(key), ToastSheme.Warning);

    public static void Fail(string key) => Toast.MakeMessage(Languages.GetTextByKey(key), ToastSheme.Error);
}
