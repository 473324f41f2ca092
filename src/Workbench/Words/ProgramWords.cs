/*
 * Lets a script keep, start, stop and assign Python programs without opening the lab's pages. Add
 * stores a program, Titled finds it again by its title, and Start uploads it and asks the robot to
 * run it. Output and errors come back through listeners that "program run" adds, so they print
 * only while later words let time pass.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;
using Wheelhouse.Virtual;

namespace Wheelhouse.Workbench;

/// <summary>Words for programs, without the lab's pages.</summary>
sealed class ProgramWords : IWordList
{
    static ZylLabManager Store => ZylLabManager.Instance;
    static IControl Control => ControllerFactory.GetControl(ConnectMode.Real)!;

    public IEnumerable<Word> Words(Script script)
    {
        // Prints only the last of the values that the listener is handed.
        void OnOutput(object?[] values) => script.Output.WriteLine(values[^1]);
        void OnError(string guid, int line, string message) => script.Output.WriteLine($"line {line}: {message}");
        return
        [
            new("program add FILE", "keeps a file of Python as a program, titled by its name",
                (string file) => { Add(Path.GetFileNameWithoutExtension(file), File.ReadAllText(file)); }),
            new("program run TITLE", "uploads and starts it; what it prints comes while time passes", (string title) =>
            {
                // Both listeners are added before the start, so that the first lines a program
                // prints are not missed.
                Control.AddListener(ZylKeys.ZylVyrmekSystemScratchOutputInfo, OnOutput);
                Control.AddListener(ZylKeys.ZylVyrmekSystemScratchErrorInfo, OnError);
                Start(Titled(title));
            }),
            new("program stop TITLE", "stops it",
                (string title) => Control.SendRunScript(Titled(title).GuidNum, Titled(title).Sign, false)),
            new("program slot TITLE N", "makes it the skill of slot 0 or 10", (string title, int slot) =>
            {
                // The slot is stored in the project first; the event then has the skill installed
                // under the same GuidNum and slot.
                Store.SetSkillProjectType(Titled(title), slot);
                EventMachine.SendEvent(LABEventID.Event_InstallSkill, Titled(title).GuidNum, slot, null);
            }),
            new("robot button", "presses the robot's own button, which starts and stops slot 10",
                () => Steps.Robot.Get<ProgramsModule>().PressButton()),
        ];
    }

    /// <summary>
    /// Takes the first program whose title is equal, case included. No match throws rather than
    /// giving null, so callers use the result unchecked.
    /// </summary>
    public static ZylScratchProject Titled(string title) =>
        Store.ScratchProjects.Find(program => program.Title == title) ?? throw new HeadlessException($"there is no program \"{title}\"");

    public static ZylScratchProject Add(string title, string code)
    {
        var program = Store.NewProject();
        // The title is settled against those in use, so it can differ from the one asked for; read
        // it from the returned program.
        program.Title = Store.GetUnusedTitle(title, program.GuidNum);
        program.CodeType = DspCodeType.Python;
        program.PythonCode = code;
        Store.SaveProject(program);
        return program;
    }

    public static void Start(ZylScratchProject program)
    {
        // The upload goes first, because the run request carries only the GuidNum and Sign, not
        // the code.
        EventMachine.SendEvent(LABEventID.Event_UploadScratchWithProject, program, null);
        Control.SendRunScript(program.GuidNum, program.Sign, start: true);
    }
}
