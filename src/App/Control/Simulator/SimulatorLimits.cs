using Wheelhouse.Frame;

namespace Wheelhouse.Control;

/// <summary>What a simulated robot lacks: video, speaker, vision and programs of its own.</summary>
public static class SimulatorLimits
{
    /// <summary>The key of the text that tells the user what the simulated robot can't do.</summary>
    public const string Reason = "simulator_unable";

    /// <summary>Tells the user that the simulated robot can't do what was asked; false if a page drives a real one.</summary>
    /// <param name="driven">The page's own controller: <see cref="ControllerFactory.Current"/> may be that of the next cockpit.</param>
    public static bool Refuses(IControl driven)
    {
        bool isSimulated = driven is UnRealController;
        if (isSimulated) Toast.Tell(Reason, ToastSheme.Warning);
        return isSimulated;
    }
}
