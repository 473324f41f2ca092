using System.Globalization;

namespace Wheelhouse.Lab.Views;

/// <summary>How the status panel writes its numbers.</summary>
public static class StatusTexts
{
    /// <summary>A number in tenths, cut off towards zero.</summary>
    public static int Tenths(float value) => (int)(value * 10);

    public static string OfTenths(int tenths, string unit) => (tenths / 10m).ToString("0.0", CultureInfo.InvariantCulture) + unit;

    /// <summary>Writes a value with at most six decimals and seven digits.</summary>
    public static string OfValue(float value) =>
        (float.Parse(value.ToString("F6", CultureInfo.InvariantCulture), CultureInfo.InvariantCulture) + 0f)
            .ToString("G7", CultureInfo.InvariantCulture);

    /// <summary>A name in the program without its prefix, "variable_" or "list_".</summary>
    public static string WithoutPrefix(string name, string prefix) => name[Math.Min(prefix.Length, name.Length)..];
}
