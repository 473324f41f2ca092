namespace App.Tests;

/// <summary>How much of the program a test's application has.</summary>
public enum Wired
{
    /// <summary>Bus, stores and an empty scene.</summary>
    Bare,

    /// <summary>The same with the virtual robot as its device library.</summary>
    BareWithRobot,

    /// <summary>All systems and screens, but no robot and no services.</summary>
    Screens,

    /// <summary>Everything, as the program starts it.</summary>
    Whole,
}
