using System.Diagnostics;
using Newtonsoft.Json;

namespace Wheelhouse.Workbench;

/// <summary>Measures in a process of its own, so that nothing measured before has warmed it up or filled its memory.</summary>
static class Child
{
    /// <summary>What the tools print as JSON for these arguments; null if they fail.</summary>
    public static T? Answer<T>(params string[] arguments) where T : class
    {
        using var process = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, arguments) { RedirectStandardOutput = true })!;
        string answer = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return process.ExitCode == 0 ? JsonConvert.DeserializeObject<T>(answer) : null;
    }
}
