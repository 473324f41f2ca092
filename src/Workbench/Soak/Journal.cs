using System.Globalization;
using Wheelhouse.Frame;

namespace Wheelhouse.Workbench;

/// <summary>Writes a roam's report: the faults, each with the steps that led to it, and the milestones.</summary>
sealed class Journal(RoamReport report, Func<double> seconds, TextWriter? output)
{
    const int StepsKept = 8;

    /// <summary>Seconds after a lost link in which commands still run into their timeout.</summary>
    const int LinkAftermath = 10;

    /// <summary>How the errors begin that buttons of the developers' tools log on purpose, or for a text that is no number.</summary>
    static readonly string[] ofTools =
    [
        "System.InvalidOperationException: The exception test was pressed", "--------->SendFire : 1", "PlayRecord EffectID not value",
        "Exception:The input string", "Exception:Value was either too large or too small",
    ];

    /// <summary>Parts of the errors that tell of a command which a lost link has swallowed.</summary>
    static readonly string[] ofLostLink = ["下发LAB配置表失败"];

    readonly Queue<string> steps = [];
    readonly HashSet<string> known = [];
    double linkLostAt = double.NegativeInfinity;

    public RoamReport Report => report;

    string Time => TimeSpan.FromSeconds(seconds()).ToString(@"mm\:ss\.ff", CultureInfo.InvariantCulture);

    public void Step(string step)
    {
        lock (steps)
        {
            steps.Enqueue($"{Time} {step}");
            if (steps.Count > StepsKept) steps.Dequeue();
            output?.WriteLine($"{Time} {step}");
        }
    }

    public void Do(string step, Action act)
    {
        Step(step);
        act();
    }

    public void Reach(Milestone milestone)
    {
        report.Milestones[milestone] = report.Milestones.GetValueOrDefault(milestone) + 1;
        if (milestone == Milestone.LinkLost) linkLostAt = seconds();
        output?.WriteLine($"{Time} ({milestone})");
    }

    /// <summary>Notes a fault, from any thread. One that comes again is told once.</summary>
    public void Fail(string fault)
    {
        lock (steps)
        {
            if (!known.Add(fault)) return;
            report.Faults.Add(string.Join("\n      ", steps.Prepend($"  {Time} {fault}")));
            output?.WriteLine($"{Time} FAULT {fault}");
        }
    }

    /// <summary>Listens to an application's log, on any thread.</summary>
    public void OnWritten(LogType type, string message)
    {
        if (!LogFaults.IsFault(type, message)) return;
        if (ofTools.Any(start => message.StartsWith(start, StringComparison.Ordinal))) return;
        if (seconds() < linkLostAt + LinkAftermath && ofLostLink.Any(message.Contains)) return;
        Fail($"{type}: {message}");
    }
}
