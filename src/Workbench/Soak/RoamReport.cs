namespace Wheelhouse.Workbench;

/// <summary>What one <see cref="Roam"/> has reached and found.</summary>
public sealed class RoamReport
{
    /// <summary>How long it roamed, in the engine's time.</summary>
    public double Seconds { get; set; }

    /// <summary>The most megabytes that the heap had gained at a visit of the menu, without its largest single rise.</summary>
    public double HeapGrowth { get; set; }

    /// <summary>The templates that were shown.</summary>
    public HashSet<string> Views { get; } = [];

    /// <summary>The paths of the controls that were pressed.</summary>
    public HashSet<string> Controls { get; } = [];

    public Dictionary<Milestone, int> Milestones { get; } = [];

    /// <summary>Each with its time and the steps before it.</summary>
    public List<string> Faults { get; } = [];
}
