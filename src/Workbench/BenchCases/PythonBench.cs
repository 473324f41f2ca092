/*
 * Measures a Python program on the virtual robot in one session without a window: its start, what
 * it adds to a frame, and the memory of its process. The order matters, since the idle frames must
 * be timed before the endless loop starts, and the loop must still run when its process is looked
 * up.
 */
using System.Diagnostics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Virtual;

namespace Wheelhouse.Workbench;

/// <summary>What a program on the virtual robot costs.</summary>
sealed class PythonBench : IBenchCaseList
{
    public IEnumerable<BenchCase> Cases => [new("python", "start, frame and memory of a running program", Run)];

    static Figure[] Run(ToolOptions options) => Session.WithoutWindow<Figure[]>(options, use =>
    {
        use.ToMenu();
        var programs = Steps.Robot.Get<ProgramsModule>();
        bool printed = false;
        ControllerFactory.Current.AddListener(ZylKeys.ZylVyrmekSystemScratchOutputInfo, () => printed = true);
        double start = Measure.MedianMs(7, () =>
        {
            // The flag is cleared before each start, or the last run's output would end the wait.
            // Waiting for the idle state too keeps the next start from meeting a program that
            // still runs.
            printed = false;
            ProgramWords.Start(new() { PythonCode = "print(1)" });
            while (!printed || programs.State != ZylScratchState.Idle) use.Run();
        });

        // The driver waits for each turn, which a window never does: this is the most that a frame can lose
        double idle = FrameMs(use);
        ProgramWords.Start(new() { PythonCode = "while True: garbage = [str(i) for i in range(2)]" });
        double busy = FrameMs(use);
        use.Seconds(60);
        using var child = Process.GetProcessById(programs.ProcessId!.Value);
        return
        [
            new("python: from start to the first line, ms", start, 200),
            new("python: an endless loop adds to a frame, ms", busy - idle, 1),
            new("python: the child after a minute of garbage, MB", child.WorkingSet64 / 1e6, 20),
        ];
    });

    /// <summary>
    /// The median of nine batches of 100 frames, divided by 100: a batch of 150 ms gives 1.5 ms a
    /// frame.
    /// </summary>
    static double FrameMs(Headless use) => Measure.MedianMs(9, () => use.Run(100)) / 100;
}
