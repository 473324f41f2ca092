namespace Wheelhouse.Lab.Store;

/// <summary>One parameter of a <see cref="RobotCall"/>. A number beyond its limits counts as the limit.</summary>
/// <param name="Default">Null when it must be given.</param>
public sealed record RobotParameter(string Name, RobotParameterKind Kind, object? Default = null)
{
    public float Min { get; init; }
    public float Max { get; init; }
    public string[] Choices { get; init; } = [];

    /// <summary>The parameter as the Python runner and the lab's pages read it, once it is JSON.</summary>
    public object Describe() => new { name = Name, kind = $"{Kind}", @default = Default, min = Min, max = Max, choices = Choices };
}

/// <summary>What a parameter takes: a number, one of some words, true or false, or something that the robot has seen.</summary>
public enum RobotParameterKind { Number, Word, Flag, Thing }
