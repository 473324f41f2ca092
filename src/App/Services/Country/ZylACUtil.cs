namespace Wheelhouse.Services;

/// <summary>Geometry on a map where all degrees are equally long.</summary>
static class ZylACUtil
{
    /// <summary>Turns degrees into the millionths of the area files.</summary>
    public static int transGPS(float degrees) => (int)(degrees * 1_000_000);

    /// <summary>The square of the distance of two places, which is enough to sort by.</summary>
    public static long Distance(ZylACCityModel city, ZylACLatLngPair place)
    {
        long north = (long)city.lat - place.lat, east = (long)city.lng - place.lng;
        return north * north + east * east;
    }

    /// <summary>Whether a ring of corners goes round the place: a way due south crosses its edges an odd number of times.</summary>
    public static bool pointInPolygon(ZylACLatLngPair place, ZylACLatLngPair[] ring)
    {
        bool inside = false;
        for (int i = 0, last = ring.Length - 1; i < ring.Length; last = i++)
        {
            var (a, b) = (ring[last], ring[i]);
            if (a.lng < place.lng == b.lng < place.lng) continue;
            double slope = ((double)a.lat - b.lat) / ((double)a.lng - b.lng);
            inside ^= b.lat + ((double)place.lng - b.lng) * slope < place.lat;
        }
        return inside;
    }
}
