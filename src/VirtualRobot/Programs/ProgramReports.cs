using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>Tells the application how a run goes: its block, its values, what it prints, and how it ends.</summary>
sealed class ProgramReports
{
    /// <summary>Seconds between two reports that only tell of new values.</summary>
    const float ValueInterval = 0.1f;

    readonly RobotCore robot;
    readonly ZylScratchStateParamValue report;
    double reportedAt;
    bool valuesChanged;

    public ProgramReports(RobotCore robot, string guid, ZylScratchState state)
    {
        this.robot = robot;
        report = new() { key = guid, state = state, blockId = "", variables = [], lists = [] };
        Report();
    }

    public (int Line, string Message)? Error { get; set; }

    public void Take(ProgramTurn turn)
    {
        if (turn.Values is var (variables, lists))
        {
            report.variables = variables;
            report.lists = lists;
            valuesChanged = true;
        }
        if (turn.Block is { } block)
        {
            report.blockId = block;
            Report();
        }
        foreach (string text in turn.Printed)
        {
            robot.Keys.Push(ZylVyrmekSystemScratchOutputInfo, new ZylScratchOutputInfoParamValue
            {
                infoType = ZylScratchInfoType.UserOutput,
                infoLevel = ZylScratchInfoLevel.Info,
                infoContent = text,
            });
        }
    }

    public void Step()
    {
        if (valuesChanged && robot.World.Scene.Time >= reportedAt + ValueInterval) Report();
    }

    /// <summary>An error is no state of its own: the pages wait for <see cref="ZylScratchState.Idle"/>.</summary>
    public void End()
    {
        Report();
        if (Error is var (line, message))
        {
            robot.Keys.Push(ZylVyrmekSystemScratchErrorInfo,
                new ZylScratchErrorInfoParamValue { key = report.key, errorLine = line, errorMsg = message });
        }
        report.state = ZylScratchState.Idle;
        report.blockId = "";
        report.variables = [];
        report.lists = [];
        Report();
    }

    void Report()
    {
        reportedAt = robot.World.Scene.Time;
        valuesChanged = false;
        robot.Keys.Push(ZylVyrmekSystemScratchState, report);
    }
}
