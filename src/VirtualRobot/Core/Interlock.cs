namespace Wheelhouse.Virtual;

/// <summary>The conditions that modules have added to block something, such as driving or firing. One is enough.</summary>
sealed class Interlock
{
    readonly List<Func<bool>> conditions = [], userConditions = [];

    public bool IsBlocked => BlocksPrograms || userConditions.Exists(static holds => holds());

    /// <summary>Whether it also holds for a program that runs by itself, not as a skill of the cockpit.</summary>
    public bool BlocksPrograms => conditions.Exists(static holds => holds());

    public void BlockWhile(Func<bool> condition) => conditions.Add(condition);

    /// <summary>
    /// Blocks what the user orders, but no program that runs by itself: for the switches that the application turns off with its
    /// controls. If programs obeyed them, none would move in the lab.
    /// </summary>
    public void BlockUserWhile(Func<bool> condition) => userConditions.Add(condition);
}
