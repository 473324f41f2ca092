using System.ComponentModel;
using System.Diagnostics;
using System.Net.NetworkInformation;
using System.Text;
using Wheelhouse.Frame;

namespace Wheelhouse;

/// <summary>The Wi-Fi of Linux desktops, through the program "nmcli". Where that or its service is missing there are no networks.</summary>
public sealed class NmcliWiFi(string program = "nmcli") : ISystemWiFi
{
    /// <summary>The exit code that says that the service doesn't run.</summary>
    const int NoService = 8;

    static readonly string[] listing = ["-t", "-f", "IN-USE,BSSID,SECURITY,SSID", "device", "wifi", "list"];

    int complaints;

    /// <summary>The time after which the program is ended: a little more than it waits for a network by itself.</summary>
    public TimeSpan Timeout { get; init; } = TimeSpan.FromSeconds(35);

    public IReadOnlyList<WiFiNetwork> List()
    {
        var saved = Table("-t", "-f", "NAME,TYPE", "connection", "show").Where(row => row is [_, "802-11-wireless" or "wifi"]);
        return Networks(Table(listing), [.. saved.Select(row => row[0])]);
    }

    public WiFiNetwork? Current() => Networks(Table([.. listing, "--rescan", "no"]), []).Find(network => network.IsCurrent);

    /// <summary>
    /// Joins a network by its address, so that no name is taken for an option. Arguments can be read by every user, the input can't.
    /// </summary>
    public bool Join(WiFiNetwork network, string? password) =>
        Run(password is null ? "" : password + "\n", "--ask", "--wait", "30", "device", "wifi", "connect", network.AccessPoint) is not null;

    public bool HasCable() => Table("-t", "-f", "TYPE,STATE", "device").Any(row => row is ["ethernet", "connected"]);

    public bool OpenSettings()
    {
        var settings = OperatingSystem.IsWindows()
            ? new ProcessStartInfo("ms-settings:network-wifi") { UseShellExecute = true }
            : new ProcessStartInfo("nm-connection-editor");
        try { Process.Start(settings)?.Dispose(); }
        catch (Win32Exception) { return false; }
        return true;
    }

    /// <summary>
    /// The networks that the program has listed. Of several access points with one name it is the one in use, else the strongest, which is
    /// listed first.
    /// </summary>
    static List<WiFiNetwork> Networks(IEnumerable<List<string>> rows, HashSet<string> saved) =>
    [
        .. rows.Where(row => row is [_, var address, _, not ""] && address.Length == 17 && PhysicalAddress.TryParse(address, out _))
            .Select(row => new WiFiNetwork(row[3], row[1], IsKnown: row[2] is "" or "--" || saved.Contains(row[3]), row[0] == "*"))
            .OrderByDescending(network => network.IsCurrent).DistinctBy(network => network.Name),
    ];

    IEnumerable<List<string>> Table(params string[] arguments) => (Run("", arguments) ?? "").Split('\n').Select(Fields);

    /// <summary>The fields of a line. Colons part them; a backslash makes the next character plain.</summary>
    static List<string> Fields(string line)
    {
        List<string> fields = [""];
        for (int i = 0; i < line.Length; i++)
        {
            if (line[i] == ':') fields.Add("");
            else fields[^1] += line[i] == '\\' && i + 1 < line.Length ? line[++i] : line[i];
        }
        return fields;
    }

    /// <summary>What the program printed; null when it failed.</summary>
    string? Run(string input, params string[] arguments)
    {
        try
        {
            using var process = Process.Start(new ProcessStartInfo(program, arguments)
            {
                RedirectStandardInput = true,
                RedirectStandardOutput = true,
                RedirectStandardError = true,
                StandardInputEncoding = new UTF8Encoding(),
                StandardOutputEncoding = Encoding.UTF8,
                Environment = { ["LC_ALL"] = "C.UTF-8" },
            })!;
            using var deadline = new CancellationTokenSource(Timeout);
            using var stop = deadline.Token.Register(() => process.Kill(entireProcessTree: true));
            process.BeginErrorReadLine();
            Feed(process, input);
            string output = process.StandardOutput.ReadToEnd();
            process.WaitForExit();
            if (process.ExitCode == NoService) Complain("its service doesn't run");
            return process.ExitCode == 0 ? output : null;
        }
        catch (Win32Exception)
        {
            Complain("it is not installed");
            return null;
        }
    }

    static void Feed(Process process, string input)
    {
        try
        {
            using var writer = process.StandardInput;
            writer.Write(input);
        }
        catch (IOException) { }   // it has ended without reading; its exit code tells how
    }

    void Complain(string reason)
    {
        if (Interlocked.Increment(ref complaints) == 1)
            Debuger.LogWarning($"The system's Wi-Fi networks are left out: nmcli lists them, and {reason}");
    }
}
