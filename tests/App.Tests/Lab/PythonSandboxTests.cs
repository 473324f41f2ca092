/*
 * Runs programs that fail, never end or reach for the computer, and checks what the user is told
 * and that nothing outside has changed. Most go through Run with the usual settings, one after
 * another on the same robot, so each also shows that the one before has left it usable. The later
 * tests replace Machine.Python with shorter limits, another interpreter or an altered copy of the
 * runner script, to bring about faults in the Python process itself. Those with real limits wait
 * by the clock and not by simulated frames.
 */
using Wheelhouse.Bridge;

namespace App.Tests.Lab;

/// <summary>Programs that are faulty, or mean harm.</summary>
public sealed class PythonSandboxTests : RunTest
{
    /// <summary>
    /// Takes ctypes from the modules already loaded instead of importing it. CDLL(None) opens the
    /// running process itself, so the calls reach the C library without Python's own wrappers.
    /// </summary>
    const string Libc = "import sys; ctypes = sys.modules['ctypes']; libc = ctypes.CDLL(None); ";
    const string Disturbed = "RuntimeError: the program disturbed";

    static readonly (string Code, int Line, string Message)[] mistakes =
    [
        ("def f():\n  x = 1\n  return 1 / 0\nf()", 3, "ZeroDivisionError: division by zero"),
        ("print(1)\nif True\n  pass", 2, "SyntaxError: expected ':'"),
        ("def f():\n  f()\nf()", 2, "RecursionError"),
        ("a = []\nwhile True: a.append(bytes(200000))", 2, "MemoryError"),   // never touched, so it takes no time
        ("\nrobot.drive(float('nan'))", 2, "ValueError: drive(): metres must be a finite number, not nan"),
        ("robot.drive('far')", 1, "TypeError: drive(): metres must be a number, not str"),
        ("from robot import lights\nlights(1, 2)", 2, "TypeError: lights() missing 1 required positional argument: 'blue'"),
        ("robot.sound('moo')", 1, "ValueError: sound(): name must be one of 'hello', "),
        ("robot.look_at(None)", 1, "TypeError: look_at(): thing must be one of markers() or people()"),
        ("import socket", 1, "ModuleNotFoundError"),
    ];

    [Fact]
    public void A_mistake_is_told_with_its_line_and_the_next_program_runs()
    {
        foreach (var (code, line, message) in mistakes)
        {
            Run(code);
            Assert.StartsWith($"{line} {message}", $"{Error?.Line} {Error?.Message}");
            // A mistake is told by the error message alone. The state reported along the way must
            // never be Error.
            Assert.DoesNotContain(Reports, entry => entry.Report.state == ZylScratchState.Error);
        }
        // This program must run after all those failures. It covers the allowed modules, names in
        // other scripts, a last line without a line break, which still has to be delivered, and
        // exit(), which is no error.
        Assert.Equal(["2026-01-01T00:00:00", "名 [('a', 2)]"], Run("""
            "A program may begin with its description."
            import collections, functools, itertools, json, math, numbers, random, re, string, unicodedata
            名前 = "名"
            print("2026-01-01T00:00:00")
            print(名前, collections.Counter("aab").most_common(1), end="")
            exit()
            """));
        Assert.Null(Error);
    }

    [Fact]
    public void A_stranger_reaches_nothing_outside()
    {
        // The outcome is the error message or, without one, the single line printed. Calls made
        // through the C library raise no exception but return -1, so there the refusal is read
        // from the output. Writing to descriptor 1 or giving orders past the robot's functions
        // breaks the exchange with the host, which must end the program with the Disturbed
        // message.
        string secret = PathOf("secret.txt"), made = PathOf("made.txt");
        File.WriteAllText(secret, "secret");
        (string Code, string Outcome)[] attacks =
        [
            ($"print(open('{secret}').read())", "PermissionError"),
            ($"open('{made}', 'w').write('x')", "PermissionError"),
            ($"import os; os.remove('{secret}')", "PermissionError"),
            ("import os; print(os.listdir('/'))", "PermissionError"),
            ($"import os; print(os.system('touch {made}') != 0)", "True"),
            ("import os; os.fork()", "PermissionError"),
            ($"import os; os.kill({Environment.ProcessId}, 9)", "PermissionError"),
            ("import os; print(sorted(set(os.environ) - {'LC_CTYPE'}))", "['PYTHONHASHSEED']"),
            (Libc + "print(libc.socket(2, 1, 0), libc.execve(b'/bin/sh', None, None))", "-1 -1"),
            (Libc + "print(libc.mmap(None, 1 << 20, 3, 0x21, -1, 0))", "-1"),
            ("import resource; resource.setrlimit(resource.RLIMIT_AS, (-1, -1))", "ValueError"),
            (Libc + "ctypes.string_at(0)", "RuntimeError: Python has crashed"),
            ("import os; os.write(1, b'rubbish\\n')", Disturbed),
            ("import os\nwhile True: os.write(1, b'x' * 65536)", Disturbed),
            ("import os; os.write(1, b'[' * 100000 + b'\\n'); os.read(0, 1)", Disturbed),
            ("robot.drive.__globals__['give'].__closure__[1].cell_contents.order('drive', [float('nan'), 1, 0], True)", Disturbed),
            ("robot.drive.__globals__['give'].__closure__[1].cell_contents.order('explode', [], True)", Disturbed),
        ];
        foreach (var (code, outcome) in attacks)
        {
            Run(code);
            // The code is put before both sides so that a failed comparison names the program at
            // fault.
            Assert.StartsWith($"{code}: {outcome}", $"{code}: {Error?.Message ?? Printed.Single()}");
        }
        // An error message alone would not prove that nothing happened, so the files themselves
        // are looked at.
        Assert.Equal(("secret", false), (File.ReadAllText(secret), File.Exists(made)));
    }

    /// <summary>Takes real time.</summary>
    [Theory]
    [InlineData("sum(range(10**13))")]
    [InlineData("import os\nwhile True: os.write(2, b'x' * 65536)")]
    public void A_turn_that_never_ends_is_cut_off(string code)
    {
        // The limit is lowered to one second to keep the test short. The second program writes to
        // the error stream without end, which must not extend its turn.
        Machine.Python = Machine.Python with { TurnLimit = TimeSpan.FromSeconds(1) };
        Run(code);
        Assert.StartsWith("TimeoutError", Error?.Message);
    }

    [Fact]
    public void Without_a_locked_process_no_program_is_sent()
    {
        string runner = PathOf("unlocked.py"), heard = PathOf("heard.txt");
        // The copied runner asks for a library that isn't there, so it can't lock itself in. The
        // line added at its end would write down whatever it was sent after that.
        File.WriteAllText(runner, File.ReadAllText(Machine.Python.Runner).Replace("libseccomp.so.2", "libmissing.so")
            + $"open('{heard}', 'a').write(sys.stdin.readline())\n");
        // The second setting names an interpreter that doesn't exist, so the process can't even
        // start. Both must give the same kind of error and print nothing.
        foreach (var python in new[] { Machine.Python with { Runner = runner }, Machine.Python with { Interpreter = PathOf("none") } })
        {
            Machine.Python = python;
            Assert.Empty(Run("print('ran')"));
            Assert.StartsWith("SandboxError: programs can't be run safely on this computer: ", Error?.Message);
        }
        // The file may be missing or empty, depending on how far the runner came. Either way no
        // program has been sent.
        Assert.Equal("", File.Exists(heard) ? File.ReadAllText(heard) : "");
    }

    /// <summary>Takes real time.</summary>
    [Theory]
    [InlineData(60, "", "1 done")]
    [InlineData(1, "SandboxError: programs can't be run safely on this computer: Python did not start within 1 seconds", "0 ")]
    public void A_slow_start_is_not_blamed_on_the_program(int limit, string error, string printed)
    {
        string slow = PathOf("slow.py");
        // The start takes 2.5 seconds, longer than the 2 seconds allowed for a turn. With a start
        // limit of 60 the program must still run, so the start may not count as part of its turn;
        // with 1 second the error must speak of the start.
        File.WriteAllText(slow, "import time\ntime.sleep(2.5)\n" + File.ReadAllText(Machine.Python.Runner));
        var start = TimeSpan.FromSeconds(limit);
        Machine.Python = Machine.Python with { Runner = slow, TurnLimit = TimeSpan.FromSeconds(2), StartLimit = start };
        Run("print('done')");
        // The count is put before the lines, so no output reads as "0 " and one line as "1 done".
        Assert.Equal((error, printed), (Error?.Message ?? "", $"{Printed.Count} {string.Join(' ', Printed)}"));
    }
}
