using System.Globalization;

namespace Wheelhouse.Maintenance;

/// <summary>Rules about firmware that need no robot.</summary>
public static class FirmwareUtils
{
    /// <summary>1 when the first is newer, -1 when it is older. Only the parts that both have count; an empty one equals any.</summary>
    public static int CompareVersion(string? a, string? b) => string.IsNullOrEmpty(a) || string.IsNullOrEmpty(b) ? 0
        : a.Split('.').Zip(b.Split('.'), static (x, y) => Number(x).CompareTo(Number(y))).FirstOrDefault(static order => order != 0);

    static int Number(string part) => int.TryParse(part, CultureInfo.InvariantCulture, out int number) ? number : 0;
}
