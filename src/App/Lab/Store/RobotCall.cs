namespace Wheelhouse.Lab.Store;

/// <summary>Something that a program can say to its <c>robot</c>. Metres, seconds and degrees; right and up are positive.</summary>
public sealed record RobotCall(string Name, RobotCallKind Kind, params RobotParameter[] Parameters)
{
    const float Far = 10, TopSpeed = 2.5f, TopTurn = 290;

    /// <summary>The robot's sounds by the names that programs use, each with the recipe that it plays.</summary>
    public static IReadOnlyList<(string Name, string Recipe)> Sounds { get; } =
        [("hello", "ready"), ("ding", "lap"), ("alarm", "heat_warning"), ("win", "win"), ("lose", "lose")];

    /// <summary>The one table that the Python machine, the editor's completion and the reference are made from.</summary>
    public static IReadOnlyList<RobotCall> All { get; } =
    [
        Waits("drive", Number("metres", -Far, Far), Number("speed", 0.05f, TopSpeed, 0.5f), Number("direction", -360, 360, 0)),
        Waits("turn", Number("degrees", -3600, 3600), Number("speed", 10, TopTurn, 90)),
        Order("roll", Number("forward", -TopSpeed, TopSpeed), Number("right", -TopSpeed, TopSpeed, 0),
            Number("turn", -TopTurn, TopTurn, 0)),
        Order("halt"),
        Order("lead", Word("who", ["nobody", "gimbal", "chassis"])),
        Waits("look", Number("yaw", -190, 190), Number("pitch", -25, 35)),
        Waits("look_at", new RobotParameter("thing", RobotParameterKind.Thing)),
        Waits("fire", Number("shots", 0, 100, 1)),
        Order("lights", Number("red", 0, 255), Number("green", 0, 255), Number("blue", 0, 255),
            Word("where", ["all", "front", "back", "left", "right", "head"], "all"), new("blink", RobotParameterKind.Flag, false)),
        Waits("note", Number("pitch", 0, 24), Number("seconds", 0, 10, 0.5f)),
        Order("sound", Word("name", [.. Sounds.Select(static sound => sound.Name)])),
        Waits("wait", Number("seconds", 0, 86_400)),
        Sense("clock"), Sense("hit"), Sense("markers"), Sense("people"),
        Sense("position"), Sense("heading"), Sense("gimbal"), Sense("health"),
    ];

    /// <summary>The key of the line that describes the call.</summary>
    public string DescriptionKey => $"program_call_{Name}";

    static RobotCall Order(string name, params RobotParameter[] parameters) => new(name, RobotCallKind.Order, parameters);
    static RobotCall Waits(string name, params RobotParameter[] parameters) => new(name, RobotCallKind.Waits, parameters);
    static RobotCall Sense(string name) => new(name, RobotCallKind.Sense);

    static RobotParameter Number(string name, float min, float max, float? usual = null) =>
        new(name, RobotParameterKind.Number, usual) { Min = min, Max = max };

    static RobotParameter Word(string name, string[] choices, string? usual = null) =>
        new(name, RobotParameterKind.Word, usual) { Choices = choices };
}

/// <summary>Whether a call gives an order and goes on, waits until it is carried out, or reads a sensor.</summary>
public enum RobotCallKind { Order, Waits, Sense }
