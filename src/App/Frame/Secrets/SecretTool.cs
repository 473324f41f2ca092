/*
 * Each call runs the command-line tool once and turns its exit code and error text into a result
 * or an IOException. Read, Write and Delete find an entry by the same attributes, application and
 * name, so these must stay alike in all three. Run starts the process and collects what it says.
 */
using System.Diagnostics;

namespace Wheelhouse;

/// <summary>The keyring of Linux desktops, through the program "secret-tool". Where one of the two is missing it fails.</summary>
public sealed class SecretTool : ISecretStore
{
    const string Program = "secret-tool";

    public string? Read(string name)
    {
        var (code, secret, error) = Run("", "lookup", "application", "wheelhouse", "name", name);
        // Error text throws whatever the code is; a non-zero code without any counts as nothing
        // kept and gives null.
        if (error != "") throw new IOException($"{Program}: {error}");
        return code == 0 ? secret : null;
    }

    public void Write(string name, string secret)
    {
        var (code, _, error) = Run(secret, "store", $"--label=Wheelhouse: {name}", "application", "wheelhouse", "name", name);
        if (code != 0) throw new IOException($"{Program}: {error}");
    }

    public void Delete(string name)
    {
        var (_, _, error) = Run("", "clear", "application", "wheelhouse", "name", name);
        if (error != "") throw new IOException($"{Program}: {error}");
    }

    static (int Code, string Output, string Error) Run(string input, params string[] arguments)
    {
        using var program = Process.Start(new ProcessStartInfo(Program, arguments)
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        program.StandardInput.Write(input);
        // Closing the input marks the end of the secret for the tool.
        program.StandardInput.Close();
        string output = program.StandardOutput.ReadToEnd(), error = program.StandardError.ReadToEnd();
        program.WaitForExit();
        return (program.ExitCode, output, error.Trim());
    }
}
