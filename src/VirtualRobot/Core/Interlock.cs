namespace Wheelhouse.Virtual;

/// <summary>The conditions that modules have added to block something, such as driving or firing. One is enough.</summary>
sealed class Interlock
{
    readonly List<Func<bool>> conditions = [];

    public bool IsBlocked => conditions.Exists(static holds => holds());

    public void BlockWhile(Func<bool> condition) => conditions.Add(condition);
}
