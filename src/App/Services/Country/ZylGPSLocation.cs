namespace Wheelhouse.Services;

/// <summary>A place as a location sensor gives it, in degrees.</summary>
readonly record struct ZylGPSLocation(float Latitude, float Longitude)
{
    /// <summary>Whether the place is known. A sensor that knows nothing says 0 and 0.</summary>
    public bool IsValid => Math.Abs(Latitude) >= 1e-6 || Math.Abs(Longitude) >= 1e-6;
}
