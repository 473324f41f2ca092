using System.Buffers.Binary;
using System.Diagnostics;

namespace Engine.Tests.Desktop;

/// <summary>A screen that nobody sees, with a mouse and a keyboard that are moved by xdotool.</summary>
sealed class VirtualScreen : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory().FullName;
    readonly Process server;

    public VirtualScreen(int width, int height)
    {
        server = Process.Start(new ProcessStartInfo("Xvfb",
            ["-displayfd", "1", "-screen", "0", $"{width}x{height}x24", "-fbdir", folder, "-nolisten", "tcp"])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        Name = ":" + server.StandardOutput.ReadLine();
    }

    /// <summary>What the variable DISPLAY calls it.</summary>
    public string Name { get; }

    /// <summary>Does what a person would: "mousemove 10 20 click 1", "type Hello".</summary>
    public void Do(string commands)
    {
        using var tool = Process.Start(new ProcessStartInfo("xdotool", commands.Split(' ')) { Environment = { ["DISPLAY"] = Name } })!;
        tool.WaitForExit();
        Assert.Equal(0, tool.ExitCode);
    }

    /// <summary>The colour that the screen shows at a place counted from the upper left corner.</summary>
    public Color this[int x, int y] => ColorsAt([(x, y)])[0];

    /// <summary>The same for several places of one picture.</summary>
    public Color[] ColorsAt(IEnumerable<(int X, int Y)> places)
    {
        // The server keeps the picture in a file:
        // a header of big-endian numbers, a table of colours, then blue, green, red and nothing.
        byte[] file = File.ReadAllBytes(Path.Combine(folder, "Xvfb_screen0"));
        int Number(int place) => BinaryPrimitives.ReadInt32BigEndian(file.AsSpan(4 * place));
        int headerSize = Number(0), lineSize = Number(12), colors = Number(19);
        return
        [
            .. places.Select(place => headerSize + 12 * colors + place.Y * lineSize + place.X * 4)
                .Select(pixel => new Color(file[pixel + 2], file[pixel + 1], file[pixel])),
        ];
    }

    public void Dispose()
    {
        server.Kill();
        server.WaitForExit();
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
