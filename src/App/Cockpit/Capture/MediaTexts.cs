using System.Globalization;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>How times, numbers and messages are written around photos and videos.</summary>
static class MediaTexts
{
    /// <summary>A length or a place in a video.</summary>
    public static string Length(double seconds) => TimeTexts.Clock((long)seconds);

    public static string WithNumber(string key, int number) =>
        Languages.GetTextByKey(key).Replace("XXX", number.ToString(CultureInfo.InvariantCulture));

    public static void Warn(string key) => Toast.Tell(key, ToastSheme.Warning);

    public static void Fail(string key) => Toast.Tell(key, ToastSheme.Error);
}
