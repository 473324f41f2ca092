/*
 * Follows a program file that the application was opened with through the receiving controller to
 * the lab's callback. Begin connects the callback, the event and the toast before the controller
 * is added, and events then holds the program followed by the kind of toast. Later files are
 * handed to the controller directly.
 */
using App.Tests.Frame;
using Wheelhouse;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;

namespace App.Tests.Bridge;

public sealed class ProgramIntakeTests : FrameTest
{
    readonly List<string> events = [];

    void Begin(string file, Func<string, ZylScratchProject?> store)
    {
        Start();
        // The controller takes this file up on its own once it runs, so it must be set before
        // that.
        Outside.Current.OpenedFile = file;
        ZylLabManager.Instance.OnReceivedDspFile = store;
        EventMachine.Register(DspReceiverEvent.GetDspPath, OnProgram);
        Toast.ToastAction = (text, sheme) => events.Add($"{sheme}");
        Scene.Root.Add<ZylDspReceiveController>();
        Headless.Run();
    }

    void OnProgram(object?[] args) => events.Add($"{args[0]}");

    [Fact]
    public void The_lab_gets_a_copy_and_the_user_keeps_the_file()
    {
        ExpectErrors("lab-receive-dsp-sucess-toast", "missing.dsp can't be taken in");
        string file = PathOf("my robot.dsp");
        File.WriteAllText(file, "program");
        List<string> seen = [];
        Begin(file, path =>
        {
            seen.Add(File.ReadAllText(path));
            Assert.NotEqual(file, path);
            // Only the first program is valid. The second is read too, but adds no event and no
            // toast.
            return new(seen.Count == 1);
        });
        Assert.Equal(["ZylScratchProject { IsValid = True }", "Sucess"], events);

        var intake = Scene.All<ZylDspReceiveController>().Single();
        intake.RecerveDspCallBack(file);
        intake.RecerveDspCallBack(PathOf("picture.png"));
        intake.RecerveDspCallBack(PathOf("missing.dsp"));
        Assert.Equal(["program", "program"], seen);
        Assert.Equal(2, events.Count);
        Assert.Single(Log, line => line.StartsWith("Error"));
        Assert.Equal("program", File.ReadAllText(file));
        // No copy may stay behind, not even that of the refused program. GetFiles throws if the
        // directory is missing, so it must exist.
        Assert.Empty(Directory.GetFiles(PathOf("Inbox")));
    }
}
