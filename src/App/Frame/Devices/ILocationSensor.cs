namespace Wheelhouse;

/// <summary>Tells where this machine is.</summary>
public interface ILocationSensor
{
    void Start();

    /// <summary>Latitude and longitude in degrees; null until they are known.</summary>
    (float Latitude, float Longitude)? Place { get; }

    void Stop();
}
