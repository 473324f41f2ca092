/*
 * Starts the built program as a real process and judges it from outside, by its exit code, its
 * console text and its log file. The command-line cases end by themselves: help goes to standard
 * output with code 0, complaints go to standard error with code 2. The signal cases use
 * RunningProgram, which brings the virtual screen and an empty data folder.
 */
using System.Diagnostics;
using Engine.Tests;
using Wheelhouse;

namespace App.Tests.Acts;

/// <summary>The built program as a terminal meets it: its command line, and the signals that end it.</summary>
public sealed class ProcessTests
{
    [LinuxTheory]
    [InlineData(0, "by default /new/user/.local/share/Wheelhouse", "--help")]   // a home in which that folder is yet to be made
    [InlineData(2, "--data needs a value", "--data")]
    [InlineData(2, "--data needs a value", "--data", "")]
    [InlineData(2, "A size looks like", "--size", "99999x99999")]
    [InlineData(2, "There is no language", "--language", "xx")]
    [InlineData(2, "There is no file mistyped.dsp", "mistyped.dsp")]
    public async Task The_command_line_is_answered(int exitCode, string answer, params string[] arguments)
    {
        using var process = Process.Start(new ProcessStartInfo(RunningProgram.File, arguments)
        {
            Environment = { ["HOME"] = "/new/user", ["XDG_DATA_HOME"] = null, ["DISPLAY"] = null, ["WAYLAND_DISPLAY"] = null },
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        // Read to the end before the wait, since a process that blocks on a full pipe would never
        // exit.
        Assert.Contains(answer, await (exitCode == 0 ? process.StandardOutput : process.StandardError).ReadToEndAsync());
        await process.WaitForExitAsync();
        Assert.Equal(exitCode, process.ExitCode);
    }

    [LinuxTheory, InlineData("INT"), InlineData("TERM"), InlineData("HUP")]
    public void A_signal_closes_it_as_its_close_button_does(string signal)
    {
        using var program = new RunningProgram();
        program.Await(() => program.Log.Any(line => line.EndsWith(Program.FirstPictureLine)), "the first picture");
        program.Signal(signal);
        program.Await(() => program.ExitCode is not null, "the program's end");
        Assert.Equal(0, program.ExitCode);
        // Code 0 alone wouldn't show that the systems were stopped in order; this line in the log
        // does.
        Assert.Contains(program.Log, line => line.Contains("StopSystem") && line.Contains("SystemSetting"));
    }
}
