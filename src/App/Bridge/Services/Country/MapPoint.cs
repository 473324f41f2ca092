namespace Wheelhouse.Bridge;

/// <summary>A place on earth, in millionths of a degree.</summary>
readonly record struct MapPoint(int Latitude, int Longitude)
{
    /// <summary>To sort by: the square of the way, on a map where all degrees are equally long.</summary>
    public long Distance(MapPoint other)
    {
        long north = (long)Latitude - other.Latitude, east = (long)Longitude - other.Longitude;
        return north * north + east * east;
    }

    /// <summary>Whether a ring of corners goes round the place: a way due south crosses its edges an odd number of times.</summary>
    public bool IsInside(MapPoint[] ring)
    {
        bool inside = false;
        for (int i = 0, last = ring.Length - 1; i < ring.Length; last = i++)
        {
            var (a, b) = (ring[last], ring[i]);
            if (a.Longitude < Longitude == b.Longitude < Longitude) continue;
            double slope = ((double)a.Latitude - b.Latitude) / ((double)a.Longitude - b.Longitude);
            inside ^= b.Latitude + ((double)Longitude - b.Longitude) * slope < Latitude;
        }
        return inside;
    }
}
