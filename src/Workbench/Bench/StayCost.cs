namespace Wheelhouse.Workbench;

/// <summary>What a <see cref="Stay"/> costs.</summary>
/// <param name="CpuMs">The time of all cores together for one frame, once the place has opened.</param>
/// <param name="LongestGap">The longest time in ms for which no new picture could be shown, on the way there or in the place.</param>
/// <param name="Bytes">What the median frame allocates on the main thread, once the place has opened.</param>
sealed record StayCost(string Place, double CpuMs, double LongestGap, double Bytes);
