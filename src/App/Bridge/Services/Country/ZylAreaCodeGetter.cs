using Wheelhouse.Frame;

namespace Wheelhouse.Bridge;

/// <summary>
/// Tells the country from a place, without the network: by the borders of the countries whose towns are near, else by the nearest town.
/// It takes its time reading files: use it beside the main thread.
/// </summary>
public sealed class ZylAreaCodeGetter(string folder)
{
    /// <summary>How many towns say which countries come into question, and how many of these at most.</summary>
    const int NearTowns = 100, MostAreas = 30;

    readonly Lock gate = new();
    (string Area, MapPoint Place)[]? towns;
    (string Area, MapPoint[][] Border) last = ("", []);

    /// <summary>The country's code in capitals, as in "LU"; null when nothing is known.</summary>
    public string? getAreaCodeByGPS(float latitude, float longitude)
    {
        var place = new MapPoint((int)(latitude * 1_000_000), (int)(longitude * 1_000_000));
        lock (gate)
        {
            if (Contains(last.Border, place)) return last.Area;
            towns ??= Read("city_list_w.txt", AreaFile.ReadTowns);
            var near = towns.OrderBy(town => town.Place.Distance(place)).Take(NearTowns);
            string[] areas = [.. near.Select(town => town.Area).Distinct().Take(MostAreas)];
            foreach (string area in areas)
            {
                var border = Read($"ac/{area.ToLowerInvariant()}_w.txt", AreaFile.ReadBorder);
                if (!Contains(border, place)) continue;
                last = (area.ToUpperInvariant(), border);
                return last.Area;
            }
            return areas.FirstOrDefault()?.ToUpperInvariant();
        }
    }

    static bool Contains(MapPoint[][] border, MapPoint place) => Array.Exists(border, place.IsInside);

    /// <summary>Not every country has a border here; a damaged file counts as none.</summary>
    T[] Read<T>(string file, Func<string, T[]> read)
    {
        string path = Path.Combine(folder, file);
        try { return File.Exists(path) ? read(path) : []; }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            Debuger.LogWarning($"CountryCode:{file}: {error.Message}");
            return [];
        }
    }
}
