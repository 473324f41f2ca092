using Newtonsoft.Json;
using Wheelhouse.Bridge;
using Wheelhouse.Lab.Store;

namespace Wheelhouse.Virtual;

/// <summary>
/// One run of a program: gives it a turn in each frame in which no call waits, and hands what it says to pilot and reports.
/// </summary>
sealed class ProgramRun : IDisposable
{
    readonly PythonProcess process;
    readonly ProgramPilot pilot;
    readonly ProgramSenses senses;
    readonly ProgramReports reports;
    bool awaitsAnswer = true, isOver;
    int line;

    public ProgramRun(RobotCore robot, PythonSetup python, string guid, ZylScratchProject program, ZylScratchState state)
    {
        (Guid, State) = (guid, state);
        senses = new(robot);
        pilot = new(robot, senses, obeysSwitches: state == ZylScratchState.CustomSkillRunning);
        reports = new(robot, guid, state);
        process = new(robot.AppScene, python, OnTurn);
        process.Send(JsonConvert.SerializeObject(new
        {
            code = program.PythonCode,
            variables = program.VariableList.Take(ProgramValues.MostNames),
            lists = program.ArrayList.Take(ProgramValues.MostNames),
            reportsAll = program.CodeType == DspCodeType.Python,   // blocks announce all that their user has named
            calls = RobotCall.All.Where(static call => call.Kind != RobotCallKind.Sense).Select(Describe),
            seed = robot.AppScene.Random.Next(),
            senses = senses.Read(result: null),
        }));
    }

    public string Guid { get; }
    public ZylScratchState State { get; }
    public int? ProcessId => process.Id;

    /// <summary>Whether the program has come to its end and its last light or speed has been seen, or to an error.</summary>
    public bool HasEnded => isOver && (reports.Error is not null || !pilot.IsShowing);

    public void Step()
    {
        if (HasEnded) return;
        pilot.Step();
        reports.Step();
        if (isOver || awaitsAnswer || pilot.IsWaiting) return;
        awaitsAnswer = true;
        process.Send(JsonConvert.SerializeObject(senses.Read(pilot.Result)));
    }

    public void Dispose()
    {
        process.Dispose();
        pilot.Dispose();
        senses.Dispose();
        reports.End();
    }

    public void OnTurn(ProgramTurn turn)
    {
        awaitsAnswer = false;
        isOver = turn.Ended;
        if (turn.Line > 0) line = turn.Line;
        foreach (var order in turn.Orders) pilot.Obey(order);
        reports.Take(turn);
        if (turn.Error is var (errorLine, message)) reports.Error = (errorLine > 0 ? errorLine : line, message);
    }

    static object Describe(RobotCall call) => new
    {
        name = call.Name,
        waits = call.Kind == RobotCallKind.Waits,
        parameters = call.Parameters.Select(static parameter => parameter.Describe()),
    };
}
