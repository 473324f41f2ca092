namespace Wheelhouse.Virtual;

/// <summary>What runs the programs.</summary>
/// <param name="Interpreter">The full path of the system's Python.</param>
public sealed record PythonSetup(string Interpreter)
{
    /// <summary>
    /// The script that locks the process in and then runs the program. It lies beside the application, out of a program's reach.
    /// </summary>
    public string Runner { get; init; } = Path.Combine(AppContext.BaseDirectory, "Python", "runner.py");

    /// <summary>How long Python may take to start, in real time. From a cold disk that is many seconds.</summary>
    public TimeSpan StartLimit { get; init; } = TimeSpan.FromMinutes(1);

    /// <summary>How long one turn may take, in real time.</summary>
    public TimeSpan TurnLimit { get; init; } = TimeSpan.FromSeconds(5);

    /// <summary>Told each turn as the program wrote it, beside the main thread; for tools.</summary>
    public Action<string>? Heard { get; init; }
}
