using System.Globalization;
using Wheelhouse.Frame;

namespace Wheelhouse;

/// <summary>What was asked for on the command line.</summary>
public sealed record Options
{
    /// <summary>Graphics drivers crash on a window that is larger than their textures.</summary>
    const int LargestSide = 8192;

    public static string Help => $"""
        Wheelhouse [options] [program.dsp]

          --data DIR        the folder for everything that is saved; by default {new Options().Data}
          --size 1600x900   the size of the window; F11 switches to the full screen and back
          --language de     one of {string.Join(", ", Enum.GetNames<ZylLanguageType>())}
          --help            this list
        """;

    /// <summary>The folder for everything that the program writes.</summary>
    public string Data { get; init; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
        "Wheelhouse");

    /// <summary>Whether that folder was named: then nothing is kept elsewhere either.</summary>
    public bool HasData { get; init; }

    public int Width { get; init; } = 1280;
    public int Height { get; init; } = 720;

    /// <summary>Whether that size was asked for, whatever the screen.</summary>
    public bool HasSize { get; init; }

    /// <summary>A language in place of the system's.</summary>
    public string? Language { get; init; }

    /// <summary>A program for the lab that the user opened with this one.</summary>
    public string? File { get; init; }

    public static Options Read(string[] arguments)
    {
        var options = new Options();
        for (int i = 0; i < arguments.Length; i++)
        {
            string Next() => ++i < arguments.Length && arguments[i] != ""
                ? arguments[i] : throw new FormatException($"{arguments[i - 1]} needs a value");
            options = arguments[i] switch
            {
                "--data" => options with { Data = Path.GetFullPath(Next()), HasData = true },
                "--size" => options.Sized(Next()),
                "--language" => options with { Language = KnownLanguage(Next()) },
                var file when file.EndsWith(".dsp", StringComparison.OrdinalIgnoreCase) => options with { File = Existing(file) },
                var other => throw Unknown(other),
            };
        }
        return options;
    }

    static FormatException Unknown(string option) => new($"There is no option {option}; --help lists them");

    static string Existing(string file) =>
        System.IO.File.Exists(file) ? Path.GetFullPath(file) : throw new FormatException($"There is no file {file}");

    static string KnownLanguage(string name) => Enum.GetNames<ZylLanguageType>() is var all && all.Contains(name)
        ? name : throw new FormatException($"There is no language {name}, only {string.Join(", ", all)}");

    Options Sized(string text) =>
        text.Split('x') is [var width, var height] && int.TryParse(width, CultureInfo.InvariantCulture, out int w)
            && int.TryParse(height, CultureInfo.InvariantCulture, out int h)
            && w is >= 320 and <= LargestSide && h is >= 200 and <= LargestSide
            ? this with { Width = w, Height = h, HasSize = true } : throw new FormatException($"A size looks like 1600x900, not {text}");
}
