/*
 * Runs the battle over real UDP sockets: once between two separate Workbench processes, and once
 * between a listening and a connecting line inside the test itself. Drive starts a process, gives
 * it a script on standard input, and the test follows it by the lines it prints. The two processes
 * agree on ports through a configuration file that Drive writes into a data folder for each.
 * Dispose ends the processes before it deletes those folders.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Wheelhouse.Battle;
using Wheelhouse.Frame;

namespace App.Tests.Battle;

/// <summary>Two programs on this machine's real ports. It takes real time: half a minute, nearly all of it asleep.</summary>
public sealed class RealUdpTests : IDisposable
{
    /// <summary>
    /// xunit makes a new instance for each test, so folder, process list and ports aren't shared
    /// between the two tests.
    /// </summary>
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("wheelhouse-");
    readonly List<Process> programs = [];
    readonly int roomPort = FreePort(), battlePort = FreePort();

    public void Dispose()
    {
        foreach (var program in programs)
        {
            // Kill does nothing to a process that has already ended, as the host has by then.
            // Waiting for the exit comes before the deletion because a living process may still
            // hold files in the folder.
            program.Kill();
            program.WaitForExit();
            program.Dispose();
        }
        folder.Delete(recursive: true);
    }

    [Fact]
    public async Task Two_programs_get_as_far_as_a_hit_and_the_guest_outlives_its_host()
    {
        // The long wait at the end keeps the host alive until the test kills it, so the guest
        // loses it without a farewell.
        var host = Drive("""
            battle create
            await EventID_EnterRoom
            battle ready 2
            await EventID_JudgeStateChange 5
            robot place -1.5 -5 90
            pad RightTrigger 1
            await EventID_RobotAttackSuccess
            seconds 100
            """);
        var guest = Drive("""
            battle join
            battle ready
            await EventID_JudgeStateChange 5
            robot place 1.5 -5 -90
            await EventID_Disconnect
            await EventID_EnterLobby
            text InfoShowNode/Card/Short/ContentText
            battle create
            bus
            """);
        Assert.Equal("EventID_EnterRoom", await host.StandardOutput.ReadLineAsync());
        using (var stranger = new UdpClient())
        {
            foreach (int port in new[] { roomPort, battlePort })
            {
                // Sends datagrams that belong to no program: every possible first byte, with 0 to
                // 39 zero bytes behind it, to both ports. The match has to go on regardless, which
                // the next lines read from the host prove.
                for (int first = 0; first < 256; first++)
                    stranger.Send([(byte)first, .. new byte[first % 40]], new IPEndPoint(IPAddress.Loopback, port));
            }
        }
        Assert.Equal("EventID_JudgeStateChange 5", await host.StandardOutput.ReadLineAsync());
        Assert.Equal("EventID_RobotAttackSuccess 0 100", await host.StandardOutput.ReadLineAsync());
        host.Kill();

        // The guest closes its output when its script is through, which ends this read; the exit
        // code can be asked for after the exit.
        string[] lines = (await guest.StandardOutput.ReadToEndAsync()).Split('\n');
        await guest.WaitForExitAsync();
        Assert.True(guest.ExitCode == 0, string.Join('\n', lines));
        Assert.Equal(2, lines.Count(line => line == "EventID_Disconnect"));   // as it was awaited, and in the list of all events
        Assert.Contains(lines, line => line.StartsWith("The host can no longer be reached", StringComparison.Ordinal));
        // Once for the host's room, and once for the room the guest opens itself after losing the
        // host.
        Assert.Equal(2, lines.Count(line => line == "EventID_EnterRoom"));
    }

    [Fact]
    public async Task A_guest_that_gets_no_connection_hears_that_it_was_refused()
    {
        var network = new UdpNetwork();
        using var host = network.Listen("127.0.0.1", battlePort)!;
        using var guest = network.Connect("127.0.0.1", battlePort)!;
        using var pace = new PeriodicTimer(TimeSpan.FromMilliseconds(10));
        var (full, told) = (new Listener(), new Listener());
        // Neither end moves unless it is polled, so both take turns here. The loop gives up after
        // 500 turns of 10 ms, about five seconds.
        for (int i = 0; i < 500 && told.Refused is null; i++)
        {
            host.Poll(full);
            guest.Poll(told);
            await pace.WaitForNextTickAsync();
        }
        Assert.True(told.Refused);
    }

    /// <summary>A host that is full, or a guest.</summary>
    sealed class Listener : IRoomLine.IListener
    {
        /// <summary>
        /// Null until the line has ended, so the final check fails both when nothing was heard and
        /// when the end wasn't a refusal.
        /// </summary>
        public bool? Refused { get; private set; }

        bool IRoomLine.IListener.Admits(RoomMachine machine) => !machine.IsOwn;
        void IRoomLine.IListener.Connected(int peer, RoomMachine machine) { }
        void IRoomLine.IListener.Received(int peer, ReadOnlySpan<byte> packet, bool reliable) { }
        void IRoomLine.IListener.Disconnected(int peer, bool refused) => Refused = refused;
    }

    /// <summary>
    /// The folder takes its name from the number of processes started so far, so the process must
    /// be added to the list before the next call. Closing the input tells the program that no more
    /// commands follow.
    /// </summary>
    Process Drive(string script)
    {
        string data = folder.CreateSubdirectory($"{programs.Count}").FullName;
        File.WriteAllText(Path.Combine(data, "configuration.json"),
            $$"""{"RoomPort":{{roomPort}},"BattlePort":{{battlePort}},"BattleAddress":"127.0.0.1"}""");
        string workbench = Path.Combine(AppContext.BaseDirectory, "Workbench.dll");
        string[] arguments = [workbench, "drive", "--live", "--language", "en", "--data", data];
        var program = Process.Start(
            new ProcessStartInfo("dotnet", arguments) { RedirectStandardInput = true, RedirectStandardOutput = true })!;
        programs.Add(program);
        program.StandardInput.Write($"menu\nbattle lobby\n{script}");
        program.StandardInput.Close();
        return program;
    }

    static int FreePort()
    {
        // Port 0 has the system pick an unused port; disposing the probe gives it back for the
        // program that is to use it.
        using var probe = new UdpClient(0);
        return ((IPEndPoint)probe.Client.LocalEndPoint!).Port;
    }
}
