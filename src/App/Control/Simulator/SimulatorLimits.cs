using Wheelhouse.Frame;

namespace Wheelhouse.Control;

/// <summary>What a simulated robot lacks: video, speaker, vision and programs of its own.</summary>
public static class SimulatorLimits
{
    /// <summary>The key of the text that tells the user what the simulated robot can't do.</summary>
    public const string Reason = "simulator_unable";

    /// <summary>Tells the user that the simulated robot can't do what was asked; false while a real one is driven.</summary>
    public static bool Refuses()
    {
        if (GlobeValue.IsSimulator) Toast.Tell(Reason, ToastSheme.Warning);
        return GlobeValue.IsSimulator;
    }
}
