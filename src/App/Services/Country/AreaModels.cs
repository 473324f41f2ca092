namespace Wheelhouse.Services;

/// <summary>A place on earth, in millionths of a degree.</summary>
readonly record struct ZylACLatLngPair(int lat, int lng);

/// <summary>A town, and the code of the country that it lies in.</summary>
readonly record struct ZylACCityModel(string ac, int lat, int lng);

/// <summary>All towns that are known.</summary>
sealed record ZylACCityListModel(ZylACCityModel[] CityList);

/// <summary>A ring of corners; the last is joined to the first.</summary>
sealed record ZylACPolygonList(ZylACLatLngPair[] pointList);

/// <summary>A country's border: islands have rings of their own.</summary>
sealed record ZylACBorderLineModel(string ac, ZylACPolygonList[] polygonList);
