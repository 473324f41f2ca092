/*
 * Gives the tests a way to start Python programs and gather their output, errors and state reports
 * in three properties. Listen fills them from the robot's messages, Begin empties them before it
 * uploads and starts a program, and Finish steps frames until the last report says Idle. A test
 * that links the robot anew must call Listen again.
 */
using App.Tests.Connection;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;
using Wheelhouse.Virtual;
using static Wheelhouse.Bridge.ZylKeys;

namespace App.Tests.Lab;

/// <summary>Runs real Python on the virtual robot, and hears of it what the lab's pages would.</summary>
public abstract class RunTest : LinkedTest
{
    protected List<string> Printed { get; } = [];
    protected List<(long Frame, ZylScratchStateParamValue Report)> Reports { get; } = [];
    protected (int Line, string Message)? Error { get; private set; }

    protected static IControl Control => ControllerFactory.Current;
    protected ProgramsModule Machine => Robot.Get<ProgramsModule>();
    /// <summary>
    /// Needs at least one report, so it can be read only after Begin has let some frames pass.
    /// </summary>
    protected ZylScratchState State => Reports[^1].Report.state;

    protected RunTest() => Listen();

    protected void Listen()
    {
        Control.AddListener(ZylVyrmekSystemScratchOutputInfo, (int type, int level, string line) => Printed.Add(line));
        Control.AddListener(ZylVyrmekSystemScratchErrorInfo, (string guid, int line, string message) => Error = (line, message));
        ZylCommandController.Instance.StartListeningOnKey(ZylVyrmekSystemScratchState, this,
            result => Reports.Add((Scene.Frame, (ZylScratchStateParamValue)result.Value!)));
    }

    /// <summary>Uploads and starts a program; two frames later its first turn has been heard.</summary>
    protected ZylScratchProject Begin(string code, DspCodeType type = DspCodeType.Scratch)
    {
        Printed.Clear();
        Reports.Clear();
        Error = null;
        var program = new ZylScratchProject { PythonCode = code, CodeType = type };
        EventMachine.SendEvent(LABEventID.Event_UploadScratchWithProject, program, null);
        // The script is started by guid and sign, so the upload has to come first.
        Control.SendRunScript(program.GuidNum, program.Sign, start: true);
        Headless.Run(3);
        return program;
    }

    /// <summary>Runs a program to its end, and gives what it printed.</summary>
    protected string[] Run(string code)
    {
        Begin(code);
        return Finish();
    }

    protected string[] Finish()
    {
        // 3600 frames are one minute of simulated time. A program that takes longer fails the test
        // instead of hanging it.
        for (int frame = 0; State != ZylScratchState.Idle; frame++)
        {
            Assert.True(frame < 3600, "The program doesn't end");
            Headless.Run();
        }
        return [.. Printed];
    }
}
