namespace Wheelhouse.Virtual;

/// <summary>Failures that a test or a script has ordered, each for the next run of its procedure.</summary>
public sealed class MishapsModule : RobotModule
{
    readonly HashSet<Mishap> ordered = [];

    public void Order(Mishap mishap) => ordered.Add(mishap);

    /// <summary>Whether this run is to fail; the next one then succeeds again.</summary>
    internal bool Take(Mishap mishap) => ordered.Remove(mishap);
}
