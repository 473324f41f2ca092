using Wheelhouse.Frame;
using static Wheelhouse.Services.AreaCodeGetterResult;

namespace Wheelhouse.Services;

/// <summary>
/// Tells the country from a place, without the network: by the borders of the countries whose towns are near, else by the nearest town.
/// </summary>
public sealed class ZylAreaCodeGetter
{
    /// <summary>How many towns say which countries come into question, and how many of these at most.</summary>
    const int INT_NUM_OF_NEAR_CITY = 100, INT_NUM_OF_AREA = 30;

    readonly string mStreamingAssetsPath = Common.GetStreamingAssetsPath, mPersistentDataPath = Common.GetPersistentDataPath;
    readonly string mFolder;
    readonly Lock mGate = new();

    /// <summary>The towns. They are searched once or twice a run, so a plain list does as well as a tree.</summary>
    ZylACCityModel[]? mKDTreeRef;

    /// <summary>The border that held the last place.</summary>
    ZylACBorderLineModel? mBorderLineRef;

    Action<AreaCodeGetterResult?>? mGPSCountryCodeCallback;

    /// <param name="folder">Where the area files are, if not with the program's data.</param>
    public ZylAreaCodeGetter(string? folder = null)
    {
        Debuger.Log($"CountryCode: mStreamingAssetsPath:{mStreamingAssetsPath}");
        Debuger.Log($"CountryCode: mPersistentDataPath:{mPersistentDataPath}");
        mFolder = folder ?? Path.Combine(DataPath, "CountryCode");
    }

    /// <summary>A phone's packaged data are no files that could be opened.</summary>
    string DataPath => ZylPlatform.Android || ZylPlatform.IOS ? mPersistentDataPath : mStreamingAssetsPath;

    /// <summary>Sets the one callback of <see cref="GetAreaCodeByGPSAysn"/>.</summary>
    public void AddFirmwareUpgradeCfgCallback(Action<AreaCodeGetterResult?> callback) => mGPSCountryCodeCallback = callback;

    public void RemoveFirmwareUpgradeCfgCallback() => mGPSCountryCodeCallback = null;

    /// <summary>Searches beside the main thread, and calls back on it.</summary>
    public void GetAreaCodeByGPSAysn(float latitude, float longitude) =>
        Application.Current.Scene.Work(() => getAreaCodeByGPS(latitude, longitude), found => mGPSCountryCodeCallback?.Invoke(found.Result));

    /// <summary>
    /// The country of a place; null when nothing is known. It takes its time reading files: use it beside the main thread.
    /// </summary>
    public AreaCodeGetterResult? getAreaCodeByGPS(float latitude, float longitude)
    {
        Debuger.Log("CountryCode:异步获取GPS国家码");
        var place = new ZylACLatLngPair(ZylACUtil.transGPS(latitude), ZylACUtil.transGPS(longitude));
        lock (mGate)
        {
            if (getIsInByGPSAndBorderLine(place, mBorderLineRef)) return new(RESULT_TYPE_POLYGON, mBorderLineRef!.ac);
            mKDTreeRef ??= readCityFileKD();
            var near = mKDTreeRef.OrderBy(town => ZylACUtil.Distance(town, place)).Take(INT_NUM_OF_NEAR_CITY);
            string[] areas = [.. near.Select(town => town.ac.ToUpperInvariant()).Distinct().Take(INT_NUM_OF_AREA)];
            if (Array.Find(areas, area => getIsInByGPSAndAc(place, area)) is { } inside) return new(RESULT_TYPE_POLYGON, inside);
            return areas is [var nearest, ..] ? new(RESULT_TYPE_NEAR_CITY, nearest) : null;
        }
    }

    ZylACCityModel[] readCityFileKD()
    {
        if (Read("city_list_w.txt", AreaFile.ReadTowns) is not { } towns) return [];
        Debuger.Log($"CountryCode:{towns.CityList.Length}");
        return [.. towns.CityList.DistinctBy(town => (town.lat, town.lng))];
    }

    bool getIsInByGPSAndAc(ZylACLatLngPair place, string area)
    {
        var border = Read($"ac/{area.ToLowerInvariant()}_w.txt", path => AreaFile.ReadBorder(path, area));
        if (border is not null) Debuger.Log($"CountryCode:{border.polygonList.Length}");
        return getIsInByGPSAndBorderLine(place, border);
    }

    bool getIsInByGPSAndBorderLine(ZylACLatLngPair place, ZylACBorderLineModel? border)
    {
        if (border is null || !Array.Exists(border.polygonList, ring => ZylACUtil.pointInPolygon(place, ring.pointList))) return false;
        mBorderLineRef = border;
        return true;
    }

    /// <summary>Reads one of the area files. Not every country has a border here; a damaged file counts as none.</summary>
    T? Read<T>(string file, Func<string, T> read) where T : class
    {
        try { return read(Path.Combine(mFolder, file)); }
        catch (Exception error) when (error is FileNotFoundException or DirectoryNotFoundException)
        {
            Debuger.Log($"CountryCode:{error.Message}");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            Debuger.LogWarning($"CountryCode:{file}: {error.Message}");
        }
        return null;
    }
}
