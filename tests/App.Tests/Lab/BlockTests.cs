/*
 * Checks the Python that the pages generate from blocks. Generate starts Node with a mode, such as
 * "toolbox" or "lessons", and reads the programs it prints as JSON. The tests then run that code
 * on the virtual robot through RunTest and look at its output, errors and reports.
 */
using System.Diagnostics;
using Engine.Tests;
using Newtonsoft.Json;
using Wheelhouse.Lab.Store;
using Wheelhouse.Lab.Web;
using Wheelhouse.World;

namespace App.Tests.Lab;

/// <summary>The Python that the pages make of blocks, run on the robot. Node runs their generator, with the kit that pages get.</summary>
public class BlockTests : RunTest
{
    /// <summary>
    /// Blocks holds the block of each line of Code, counted from 0, or null.
    /// </summary>
    sealed record Generated(string Name, string Code, bool Passes, bool PassesUnchanged, string?[] Blocks);

    static Generated[] Generate(params string[] command)
    {
        // The script is given the path of the kit, so the kit must be written first.
        PageKit.Write();
        string script = Path.Combine(Repository.Folder, "src", "Pages", "tests", "run.js");
        var start = new ProcessStartInfo("node", [script, PageKit.FilePath, .. command]) { RedirectStandardOutput = true };
        using var node = Process.Start(start)!;
        // Read to the end before waiting: with a full pipe, Node would never exit.
        string json = node.StandardOutput.ReadToEnd();
        node.WaitForExit();
        Assert.Equal(0, node.ExitCode);
        return JsonConvert.DeserializeObject<Generated[]>(json)!;
    }

    [Fact]
    public void Every_block_runs_also_with_empty_inputs_and_every_call_has_one()
    {
        var programs = Generate("toolbox");
        Assert.All(RobotCall.All, call => Assert.Contains(programs, program => program.Code.Contains($"robot.{call.Name}(")));

        // One Python process for all. The endless loop need only compile.
        string calls = string.Concat(programs.Select(program => program.Name == "forever"
            ? $"compile({JsonConvert.ToString(program.Code)}, 'forever', 'exec')\n"
            : $"print('{program.Name}'); exec({JsonConvert.ToString(program.Code)}, {{'robot': robot}})\n"));
        // Each program gets globals of its own with only robot in them, so no name leaks into the
        // next. Its name is printed before it runs, so after an error the last printed line tells
        // which one failed.
        string[] printed = Run(calls);
        Assert.True(Error is null, $"{printed[^1]}: {Error}");
    }

    [Fact]
    public void Each_step_of_the_course_is_passed_by_its_solution_which_ends_on_the_robot_and_not_by_its_start()
    {
        int shots = 0;
        foreach (var step in Generate("lessons"))
        {
            Assert.True(step.Passes && !step.PassesUnchanged, $"{step.Name}:\n{step.Code}");
            // Each solution starts from the same place, not from where the last one left the
            // robot, and gets half a second before it runs.
            Robot.Body.PlaceAt(ArenaPlan.Alone);
            Headless.Seconds(0.5f);
            // Shots are counted as printed lines, so a solution that printed anything else would
            // raise the count.
            shots += Run(step.Code.Replace("robot.fire()", "print('fired')")).Length;
            Assert.Null(Error);
        }
        Assert.Equal(2, shots);   // the last lesson does find its marker
    }

    [Fact]
    public void Names_of_any_script_stay_apart_and_an_error_leads_to_its_block()
    {
        var generated = Assert.Single(Generate("names", "速度", "a b", "a-b", "ａ_ｂ", "class"));
        var program = Begin(generated.Code);
        Assert.Empty(Finish());

        // The index of a reported variable points into VariableList, which is sorted; the order
        // below is therefore not that of the arguments. Their values are: 速度 is 1 and class is 5.
        // "a b", "a-b" and the full-width "ａ_ｂ" would all become a_b, since Python normalizes
        // identifiers, so two of them get a number.
        var values = Reports[^2].Report.variables!.Select(variable => (program.VariableList[variable.index], (int)variable.value));
        Assert.Equal([("variable_a_b", 2), ("variable_a_b_2", 3), ("variable_a_b_3", 4), ("variable_by", 0), ("variable_class", 5),
            ("variable_速度", 1)], values);
        Assert.StartsWith("ZeroDivisionError", Error!.Value.Message);
        // Python counts lines from 1, Blocks from 0.
        Assert.Equal(("failing", "failing"), (generated.Blocks[Error.Value.Line - 1], Reports[^2].Report.blockId));
    }

    [Fact]
    public void The_examples_of_blocks_hold_the_Python_of_their_blocks_and_run_to_their_end()
    {
        var examples = ZylLabManager.Instance.BlockProjects.ToArray();
        Assert.Equal(2, examples.Length);
        // The examples store both blocks and Python, so a change to the generator's output means
        // storing their Python anew.
        Assert.Equal(examples.Select(example => example.PythonCode),
            Generate(["python", .. examples.Select(example => example.ScratchDescription)]).Select(generated => generated.Code));
        foreach (var example in examples)
        {
            Run(example.PythonCode);
            Assert.Null(Error);
        }
    }
}
