namespace Wheelhouse.Play;

/// <summary>A duel of reactions that has no rules yet: it gets ready and then waits.</summary>
public sealed class JudgeQuickDraw : PrototypeJudge
{
    /// <summary>A target of the duel.</summary>
    public readonly record struct Marker(int Id);
}
