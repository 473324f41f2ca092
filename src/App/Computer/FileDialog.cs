using System.Diagnostics;
using Wheelhouse.Frame;

namespace Wheelhouse.Computer;

/// <summary>The system's own dialog for choosing files, shown by a program that comes with the desktop.</summary>
static class FileDialog
{
    const string Script = """
        Add-Type -AssemblyName System.Windows.Forms
        $dialog = New-Object System.Windows.Forms.OpenFileDialog -Property @{ Multiselect = $true; InitialDirectory = $env:FOLDER }
        [Console]::OutputEncoding = [Text.Encoding]::UTF8
        if ($dialog.ShowDialog() -eq 'OK') { $dialog.FileNames }
        """;

    /// <param name="folder">Where the dialog opens, if it is there.</param>
    /// <returns>The files; none when the user cancels.</returns>
    public static string[] Choose(string folder)
    {
        string title = Languages.GetTextByKey("page_import");
        var program = OperatingSystem.IsWindows()
            ? new ProcessStartInfo("powershell", ["-NoProfile", "-STA", "-Command", Script])
            : new ProcessStartInfo("zenity", ["--file-selection", "--multiple", "--separator=\n", $"--title={title}"]);
        if (OperatingSystem.IsWindows()) program.Environment["FOLDER"] = folder;
        else program.ArgumentList.Add($"--filename={folder}/");
        program.RedirectStandardOutput = true;
        using var dialog = Process.Start(program)!;
        EventHandler end = (_, _) => dialog.Kill();   // or it would stay on the screen when Wheelhouse has closed
        AppDomain.CurrentDomain.ProcessExit += end;
        try { return dialog.StandardOutput.ReadToEnd().Split(['\r', '\n'], StringSplitOptions.RemoveEmptyEntries); }
        finally { AppDomain.CurrentDomain.ProcessExit -= end; }
    }
}
