namespace Wheelhouse.Workbench;

/// <summary>What one frame of a page costs.</summary>
/// <param name="CpuMs">The time of all cores together, which depends less on what else the machine does.</param>
/// <param name="Allocated">The mean of the bytes allocated on the main thread.</param>
/// <param name="Ratio">Its time divided by that of a bare window.</param>
sealed record FrameCost(string Name, double Ms, double CpuMs, double Allocated, double Ratio = 1)
{
    /// <summary>What the process holds while it shows the page.</summary>
    public double Megabytes { get; init; }
}
